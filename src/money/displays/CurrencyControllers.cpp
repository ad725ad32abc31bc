#include "money/displays/CurrencyControllers.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/tweens/TweenExtensions.h"

#include <algorithm>
#include <cmath>

namespace skarn
{

// --- ACurrencyController ---

void ACurrencyController::OnShow()
{
    TPocketView::OnShow();
    if (AutoUpdate())
        UpdateValue();
}

void ACurrencyController::LinkCurrencyPocket(vexa::ACurrencyPocket* pocket)
{
    TPocketView::LinkCurrencyPocket(pocket);
    if (IsVisible())
        UpdateValue();
}

void ACurrencyController::ListenTo(vexa::ACurrencyPocket* pocket, engine::Connections& listening)
{
    vexa::WithPocket(pocket,
                     [&]<class T>(vexa::TCurrencyPocket<T>& own) {
                         listening.Add(own.SignalOnCurrencyDisplayValueChange, this, &ACurrencyController::OnChange<T>);
                     });
}

void ACurrencyController::UpdateValue()
{
    // Who spends a reward before it has flown in owes nothing.
    vexa::WithPocket(CurrencyPocket(), [this]<class T>(const vexa::TCurrencyPocket<T>& own)
                     { SetAmount(std::max(T{0}, own.DisplayValue())); });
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

void GlobalCurrencyController::OnHide()
{
    TOwnWalletView::OnHide();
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
    const float angle = glm::radians(PunchPositionAngle.RandomValue());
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
