#pragma once

#include "money/windows/ExtendedControllers.h"

namespace engine
{
class Button;
}

namespace skarn
{

/// Asks the player for a few stars in the store. Closes with true when he goes there.
class RateAppWindowController : public WindowControllerExtended
{
public:
    engine::Ref<engine::Button> RateButton;
    engine::Ref<engine::Button> CloseButton;

    /// Once a day is enough.
    static bool ShouldDisplay();

    void PrepareToOpenWindow(const engine::Value& context) override;

    static void Describe(engine::TypeDescription<RateAppWindowController>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void Rate();
    void Close() { CloseWindow(false); }

    engine::Connections _clicks;
};

} // namespace skarn
