#include "money/exchange/VCExchangeButton.h"

#include "economy/CurrencyManager.h"
#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/describe/TypeDescription.h"
#include "money/exchange/ClaimReward.h"
#include "view/controls/RefusedTap.h"

namespace skarn
{
namespace
{

/// How much more the player needs; null for a currency that nobody holds.
template <class T>
std::shared_ptr<vexa::ICurrencyAmount> Missing(const vexa::ICurrencyAmount& price,
                                               const vexa::TCurrencyPocket<T>* pocket)
{
    const auto* amount = dynamic_cast<const vexa::TCurrencyAmount<T>*>(&price);
    if (!amount || !pocket)
        return nullptr;
    return std::make_shared<vexa::TCurrencyAmount<T>>(amount->CopySet(amount->Value - pocket->Value()));
}

} // namespace

void VCExchangeButton::Describe(engine::TypeDescription<VCExchangeButton>& type)
{
    type.Extends<VCExchangeDisplay>();
    type.Field("Button", &VCExchangeButton::Button);
    type.Field("OpenClaimWindow", &VCExchangeButton::OpenClaimWindow);
    type.Field("ClaimWindowDefinition", &VCExchangeButton::ClaimWindowDefinition);
}

void VCExchangeButton::OnCreated()
{
    VCExchangeDisplay::OnCreated();
    if (!Button)
        Button = GetSceneObject().GetComponent<engine::Button>();
}

void VCExchangeButton::OnShow()
{
    if (Button)
        Button->OnClick.Add(this, &VCExchangeButton::OnClick);
    VCExchangeDisplay::OnShow();
}

void VCExchangeButton::OnHide()
{
    if (Button)
        Button->OnClick.Remove(this, &VCExchangeButton::OnClick);
    VCExchangeDisplay::OnHide();
}

void VCExchangeButton::UpdateGraphic()
{
    VCExchangeDisplay::UpdateGraphic();
    if (Button)
        Button->SetInteractable(OfferDefinition() != nullptr);
}

void VCExchangeButton::OnClick()
{
    const auto* currencies = vexa::AGame::Service<vexa::ICurrencyManager>();
    if (!currencies || !Price())
        return;
    if (!currencies->HasEnoughCurrency(Price().get()))
        return HandleNotEnoughCurrency();
    if (!HandleExchange())
        return;
    const std::string taken = ExchangeOfferID();
    // The same offer may be taken again.
    OnStateChange();
    OnOfferConsumedEvent.Dispatch(*this, taken);
}

bool VCExchangeButton::HandleExchange()
{
    auto* currencies = vexa::AGame::Service<vexa::ICurrencyManager>();
    const auto* claimer = vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>();
    const vexa::RewardHandle reward = RewardInstance();
    if (!claimer || !reward || reward->IsClaimed() || !claimer->CanBeFullyClaimed(*reward))
        return false;
    currencies->SpendCurrency(*Price(), vexa::DirtyFlag::OnEndOfFrame);
    if (ClaimReward(reward, OpenClaimWindow ? ClaimWindowDefinition.Get() : nullptr,
                    RewardDisplay ? RewardDisplay.Get() : static_cast<Component*>(this)))
        return true;
    currencies->AddCurrency(*Price(), vexa::DirtyFlag::OnEndOfFrame);
    return false;
}

void VCExchangeButton::HandleNotEnoughCurrency()
{
    const vexa::Wallet& wallet = *vexa::AGame::Service<vexa::ICurrencyManager>()->GlobalWallet();
    auto missing = Missing(*Price(), wallet.GetIntCurrencyPocket(Price()->GetID()));
    if (!missing)
        missing = Missing(*Price(), wallet.GetDoubleCurrencyPocket(Price()->GetID()));
    auto* offers = vexa::AGame::Service<vexa::IOfferManager>();
    auto* refusal = GetSceneObject().GetComponent<vexa::RefusedTap>();
    if (offers && missing && !offers->DisplayOffer({missing}) && refusal)
        refusal->Refuse();
}

} // namespace skarn
