#include "money/displays/CurrencyControllers.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/tweens/TweenExtensions.h"

#include <cmath>

namespace skarn
{

// --- ACurrencyController ---

void ACurrencyController::Describe(engine::TypeDescription<ACurrencyController>& type)
{
    type.Extends<CurrencyDisplay>();
    type.Property("AutoUpdate", &ACurrencyController::AutoUpdate, &ACurrencyController::SetAutoUpdate);
}

void ACurrencyController::OnShow()
{
    CurrencyDisplay::OnShow();
    Listen();
    if (_autoUpdate)
        UpdateValue();
}

void ACurrencyController::OnHide()
{
    CurrencyDisplay::OnHide();
    _listening.Clear();
}

void ACurrencyController::SetAutoUpdate(bool autoUpdate)
{
    _autoUpdate = autoUpdate;
    Listen();
}

void ACurrencyController::LinkCurrencyPocket(vexa::ACurrencyPocket* pocket)
{
    _pocket = pocket;
    Listen();
    if (IsVisible())
        UpdateValue();
}

void ACurrencyController::Listen()
{
    _listening.Clear();
    if (!_autoUpdate || !IsVisible())
        return;
    if (auto* whole = dynamic_cast<vexa::CurrencyPocketInt*>(_pocket.Get()))
        _listening.Add(whole->SignalOnCurrencyDisplayValueChange, this, &ACurrencyController::OnIntChange);
    else if (auto* real = dynamic_cast<vexa::CurrencyPocketDouble*>(_pocket.Get()))
        _listening.Add(real->SignalOnCurrencyDisplayValueChange, this, &ACurrencyController::OnDoubleChange);
}

void ACurrencyController::UpdateValue()
{
    if (const auto* whole = dynamic_cast<const vexa::CurrencyPocketInt*>(_pocket.Get()))
        SetAmount(whole->DisplayValue());
    else if (const auto* real = dynamic_cast<const vexa::CurrencyPocketDouble*>(_pocket.Get()))
        SetAmount(real->DisplayValue());
}

void ACurrencyController::OnIntChange(vexa::CurrencyPocketInt&, const vexa::CurrencyPocketInt::CurrencyChange& change)
{
    UpdateValue();
    OnIntCurrencyChange.Dispatch(change);
    OnCurrencyChange.Dispatch(*this);
}

void ACurrencyController::OnDoubleChange(vexa::CurrencyPocketDouble&,
                                         const vexa::CurrencyPocketDouble::CurrencyChange& change)
{
    UpdateValue();
    OnDoubleCurrencyChange.Dispatch(change);
    OnCurrencyChange.Dispatch(*this);
}

// --- CurrencyController ---

void CurrencyController::SetWalletAndCurrency(vexa::Wallet* wallet, const vexa::ABaseCurrencyDefinition* definition)
{
    _wallet = wallet;
    SetCurrencyDefinition(definition);
}

void CurrencyController::SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition)
{
    ACurrencyController::SetCurrencyDefinition(definition);
    LinkCurrencyPocket(_wallet ? _wallet->GetCurrencyPocket(definition) : nullptr);
}

// --- GlobalCurrencyController ---

void GlobalCurrencyController::SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition)
{
    ACurrencyController::SetCurrencyDefinition(definition);
    LinkOwnPocket();
}

void GlobalCurrencyController::LinkOwnPocket()
{
    const auto* currencies = vexa::AGame::Service<vexa::ICurrencyManager>();
    const vexa::Wallet* wallet = currencies ? currencies->GlobalWallet() : nullptr;
    LinkCurrencyPocket(wallet ? wallet->GetCurrencyPocket(CurrencyDefinition()) : nullptr);
}

void GlobalCurrencyController::OnShow()
{
    LinkOwnPocket();
    ACurrencyController::OnShow();
}

void GlobalCurrencyController::OnHide()
{
    ACurrencyController::OnHide();
    LinkCurrencyPocket(nullptr);
}

// --- CurrencyDisplayPunch ---

void CurrencyDisplayPunch::Describe(engine::TypeDescription<CurrencyDisplayPunch>& type)
{
    type.Field("AnimatedTransform", &CurrencyDisplayPunch::AnimatedTransform);
    type.Field("PunchRotationDuration", &CurrencyDisplayPunch::PunchRotationDuration);
    type.Field("PunchRotationAngle", &CurrencyDisplayPunch::PunchRotationAngle);
    type.Field("PunchRotationVibrato", &CurrencyDisplayPunch::PunchRotationVibrato);
    type.Field("PunchRotationElasticity", &CurrencyDisplayPunch::PunchRotationElasticity);
    type.Field("PunchPositionDuration", &CurrencyDisplayPunch::PunchPositionDuration);
    type.Field("PunchPositionStrength", &CurrencyDisplayPunch::PunchPositionStrength);
    type.Field("PunchPositionVibrato", &CurrencyDisplayPunch::PunchPositionVibrato);
    type.Field("PunchPositionElasticity", &CurrencyDisplayPunch::PunchPositionElasticity);
    type.Field("PunchPositionAngle", &CurrencyDisplayPunch::PunchPositionAngle);
}

void CurrencyDisplayPunch::OnCreated()
{
    if (auto* controller = GetSceneObject().GetComponent<ACurrencyController>())
        controller->OnCurrencyChange.Add(this, &CurrencyDisplayPunch::Punch);
}

void CurrencyDisplayPunch::Punch(ACurrencyController&)
{
    if (!AnimatedTransform)
        return;
    engine::TweenPunchRotation(*AnimatedTransform, PunchRotationAngle, PunchRotationDuration, PunchRotationVibrato,
                               PunchRotationElasticity);
    const float angle = -glm::radians(PunchPositionAngle.RandomValue());
    const glm::vec3 punch = glm::vec3(-std::sin(angle), std::cos(angle), 0) * PunchPositionStrength;
    vexa::DOBlendablePunchPosition(*AnimatedTransform, punch, PunchPositionDuration, PunchPositionVibrato,
                                   PunchPositionElasticity);
}

} // namespace skarn
