#include "ui/gifts/ClaimCurrencyWindowController.h"

#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/describe/TypeDescription.h"
#include "engine/ui/widgets/Button.h"

#include <stdexcept>

namespace skarn
{
namespace
{

constexpr float SecondsBetweenPayments = 0.5f;

} // namespace

void ClaimCurrencyWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    OverlayCurrencies.clear();
    WindowControllerExtended::PrepareToOpenWindow(context);
    ClaimCloseButton->SetInteractable(true);
    _payments.clear();
    _isClaimed = false;
    if (context.IsNone())
        return;
    const auto updated = context.Read<vexa::UpdatedCurrencies>();
    if (!updated)
        throw std::invalid_argument("The window for rewards was opened without payments");

    for (const Payment& payment : updated->Updates)
    {
        const auto* entry = dynamic_cast<const vexa::CurrencyPocketInt::CurrencyPocketChangeEntry*>(payment.get());
        if (!entry || !entry->IsValid() || _payments.size() == CurrencyDisplays.size())
        {
            if (payment)
                payment->ApplyToDisplayValue();
            continue;
        }
        CurrencyDisplay& display = *CurrencyDisplays[_payments.size()];
        display.SetAmount(
            vexa::CurrencyAmountInt(entry->CurrencyPocket->Definition(), entry->CurrencyChange.Difference()));
        OverlayCurrencies.emplace_back(entry->CurrencyPocket->BaseDefinition());
        _payments.push_back(payment);
    }
    for (std::size_t i = 0; i < CurrencyDisplays.size(); ++i)
        CurrencyDisplays[i]->GetSceneObject().SetActive(i < _payments.size());
}

void ClaimCurrencyWindowController::OnShow()
{
    WindowControllerExtended::OnShow();
    _clicks.Add(ClaimCloseButton->OnClick, this, &ClaimCurrencyWindowController::Claim);
}

void ClaimCurrencyWindowController::OnHide()
{
    _clicks.Clear();
    WindowControllerExtended::OnHide();
}

void ClaimCurrencyWindowController::Claim()
{
    if (_isClaimed)
        return;
    _isClaimed = true;
    ClaimCloseButton->SetInteractable(false);
    StartRoutine(FlyAll());
}

engine::Routine ClaimCurrencyWindowController::FlyAll()
{
    for (std::size_t i = 0; i < _payments.size(); ++i)
    {
        FlyIn(_payments[i], CurrencyDisplays[i]->CurrencyImage.Get());
        co_await engine::Seconds(SecondsBetweenPayments);
    }
    CloseWindow();
}

void ClaimCurrencyWindowController::Describe(engine::TypeDescription<ClaimCurrencyWindowController>& type)
{
    type.Extends<WindowControllerExtended>();
    type.Field("CurrencyDisplays", &ClaimCurrencyWindowController::CurrencyDisplays);
    type.Field("ClaimCloseButton", &ClaimCurrencyWindowController::ClaimCloseButton);
}

} // namespace skarn
