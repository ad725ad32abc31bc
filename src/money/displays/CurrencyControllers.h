#pragma once

#include "foundation/values/ValueTypes.h"
#include "money/displays/CurrencyDisplay.h"
#include "money/displays/PocketViews.h"

namespace skarn
{

/// Shows how much is in a pocket, and follows it while it is shown. A reward that is still flying in is not counted
/// yet.
class ACurrencyController : public TPocketView<CurrencyDisplay>
{
public:
    /// None shows what it showed before.
    void LinkCurrencyPocket(vexa::ACurrencyPocket* pocket) override;
    void UpdateValue();

    /// The shown amount has changed, by so much in a pocket of whole numbers.
    engine::Event<ACurrencyController&> OnCurrencyChange;
    engine::Event<const vexa::CurrencyPocketInt::CurrencyChange&> OnIntCurrencyChange;
    engine::Event<const vexa::CurrencyPocketDouble::CurrencyChange&> OnDoubleCurrencyChange;

protected:
    void OnShow() override;

private:
    void ListenTo(vexa::ACurrencyPocket* pocket, engine::Connections& listening) override;
    template <class T>
    void OnChange(vexa::TCurrencyPocket<T>& pocket, const typename vexa::TCurrencyPocket<T>::CurrencyChange& change);
};

/// A pocket of a wallet that somebody hands over: a level's.
class CurrencyController : public TWalletView<ACurrencyController>
{
};

/// A pocket of the player's own wallet.
class GlobalCurrencyController : public TOwnWalletView<ACurrencyController>
{
protected:
    void OnHide() override;
};

/// Shakes what shows an amount whenever that changes. Stands beside its controller.
class CurrencyDisplayPunch : public engine::Component
{
public:
    engine::Ref<engine::Transform> AnimatedTransform;
    float PunchRotationDuration = 0.3f;
    glm::vec3 PunchRotationAngle{0, 0, 3};
    std::int32_t PunchRotationVibrato = 10;
    float PunchRotationElasticity = 1;
    float PunchPositionDuration = 0.2f;
    float PunchPositionStrength = 0.1f;
    std::int32_t PunchPositionVibrato = 10;
    float PunchPositionElasticity = 1;
    /// Degrees from straight up.
    vexa::MinMaxPair PunchPositionAngle{-45, -10};

    static void Describe(engine::TypeDescription<CurrencyDisplayPunch>& type);

private:
    void OnCreated() override;
    void Punch(ACurrencyController& controller);
};

/// Plays a sound whenever the amount beside it changes.
class CurrencyControllerChangeSound : public engine::Component
{
public:
    std::string SoundName;

    static void Describe(engine::TypeDescription<CurrencyControllerChangeSound>& type);

private:
    void OnCreated() override;
    void HandleCurrencyChange(ACurrencyController& controller);
};

} // namespace skarn
