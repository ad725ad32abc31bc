#include "money/displays/CurrencyControllers.h"

#include "economy/CurrencyManager.h"
#include "engine/audio/Audio.h"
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
    vexa::WithPocket(
        _pocket.Get(), [this]<class T>(vexa::TCurrencyPocket<T>& own)
        { _listening.Add(own.SignalOnCurrencyDisplayValueChange, this, &ACurrencyController::OnChange<T>); });
}

void ACurrencyController::UpdateValue()
{
    vexa::WithPocket(_pocket.Get(), [this](const auto& own) { SetAmount(own.DisplayValue()); });
}

template <class T>
void ACurrencyController::OnChange(vexa::TCurrencyPocket<T>&,
                                   const typename vexa::TCurrencyPocket<T>::CurrencyChange& change)
{
    UpdateValue();
    if constexpr (std::is_same_v<T, double>)
        OnDoubleCurrencyChange.Dispatch(change);
    else
        OnIntCurrencyChange.Dispatch(change);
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
    LinkCurrencyPocket(vexa::ICurrencyManager::OwnPocket(CurrencyDefinition()));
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

// --- CurrencyControllerChangeSound ---

void CurrencyControllerChangeSound::Describe(engine::TypeDescription<CurrencyControllerChangeSound>& type)
{
    type.Field("SoundName", &CurrencyControllerChangeSound::SoundName);
}

void CurrencyControllerChangeSound::OnCreated()
{
    if (auto* controller = GetSceneObject().GetComponent<ACurrencyController>())
        controller->OnCurrencyChange.Add(this, &CurrencyControllerChangeSound::HandleCurrencyChange);
}

void CurrencyControllerChangeSound::HandleCurrencyChange(ACurrencyController&)
{
    engine::Audio::Get().Play(SoundName);
}

} // namespace skarn
