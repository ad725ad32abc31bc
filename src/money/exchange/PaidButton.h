#pragma once

#include "engine/ui/widgets/Button.h"
#include "money/displays/CurrencyDisplay.h"

namespace skarn
{

/// Beside a button that costs something. It is dull, and what is missing red, while the player can't pay; it can be
/// tapped all the same, for whoever listens may offer what is missing. Two quick taps pay once.
class PaidButton : public engine::Component
{
public:
    std::vector<engine::Ref<CurrencyDisplay>> Prices;
    engine::Ref<engine::Sprite> DullSprite;
    engine::Color MissingColor{0.8f, 0.1f, 0.23f, 1};

    static void Describe(engine::TypeDescription<PaidButton>& type);

private:
    void OnCreated() override;
    void OnFrame() override;

    engine::Ref<engine::Button> _button;
    engine::Ref<engine::Image> _image;

    // How it looks when the player can pay.

    engine::Ref<engine::Sprite> _sprite;
    engine::Ref<engine::Sprite> _pressedSprite;
    std::vector<engine::Color> _colors;
    std::vector<bool> _missing;
    bool _dull = false;
};

} // namespace skarn
