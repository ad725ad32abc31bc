#pragma once

#include "engine/ui/widgets/Button.h"
#include "money/displays/CurrencyDisplay.h"

namespace engine
{
class CanvasGroup;
}

namespace vexa
{
class BaseWindowController;
}

namespace skarn
{

/// Beside a button that costs something. It is dull, and what is missing red, while the player can't pay; it can be
/// tapped all the same, for whoever listens may offer what is missing.
///
/// Thumbs tap on in rhythm where the last window had its button. So it takes no tap until its window has stood for a
/// moment and the thumb has paused, and none for as long after each tap.
class PaidButton : public engine::Component, public engine::IPointerPressHandler
{
public:
    std::vector<engine::Ref<CurrencyDisplay>> Prices;
    engine::Ref<engine::Sprite> DullSprite;
    engine::Color MissingColor{0.8f, 0.1f, 0.23f, 1};

    /// Seconds. The rhythm is about 0.4.
    static constexpr float Rest = 0.7f, Pause = 0.5f;

    void OnPointerDown(const engine::PointerEvent& pointer) override;
    void OnPointerUp(const engine::PointerEvent& pointer, bool inside) override {}

    static void Describe(engine::TypeDescription<PaidButton>& type);

private:
    void OnCreated() override;
    void OnEnabled() override { BeginRest(); }
    void OnFrame() override;
    void BeginRest();
    void ShowWhetherAffordable();

    engine::Ref<engine::Button> _button;
    engine::Ref<engine::Image> _image;
    engine::Ref<engine::CanvasGroup> _group;
    engine::Ref<vexa::BaseWindowController> _window;
    float _restLeft = 0;

    // How it looks when the player can pay.

    engine::Ref<engine::Sprite> _sprite;
    engine::Ref<engine::Sprite> _pressedSprite;
    std::vector<engine::Color> _colors;
    std::vector<bool> _missing;
    bool _dull = false;
};

} // namespace skarn
