#pragma once

#include "money/displays/CurrencyDisplay.h"
#include "money/windows/ExtendedControllers.h"
#include "ui/gifts/Payout.h"

namespace engine
{
class Button;
}

namespace skarn
{

/// Shows what the player got, and lets it fly into the wallet. Its context is the list of payments.
class ClaimCurrencyWindowController : public WindowControllerExtended
{
public:
    /// One for each kind; what comes without one is in the wallet at once.
    std::vector<engine::Ref<CurrencyDisplay>> CurrencyDisplays;
    engine::Ref<engine::Button> ClaimCloseButton;

    void PrepareToOpenWindow(const engine::Value& context) override;
    void HandleBackKeyPress() override { Claim(); }

    static void Describe(engine::TypeDescription<ClaimCurrencyWindowController>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void Claim();
    engine::Routine FlyAll();

    /// In the order of the displays.
    std::vector<Payment> _payments;
    bool _isClaimed = false;
    engine::Connections _clicks;
};

} // namespace skarn
