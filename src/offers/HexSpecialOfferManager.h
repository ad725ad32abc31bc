#pragma once

#include "offers/SpecialOffersConfig.h"
#include "services/timers/BaseTimerController.h"
#include "view/windows/WindowManager.h"

namespace vexa
{
class RemoteConfigValue;
}

namespace skarn
{

/// Decides when a special offer comes, which one, and when the player sees it again. One timer runs while an offer is
/// on, another one until the next may come.
class HexSpecialOfferManager : public vexa::AServiceManager<HexSpecialOfferManager>
{
public:
    engine::Ref<vexa::WindowDefinition> SpecialOfferWindow;
    engine::Ref<vexa::BaseTimerController> SpecialOfferTimer;
    engine::Ref<vexa::BaseTimerController> SpecialOfferCooldownTimer;
    /// Levels of the first world that must be won before the first offer.
    std::int32_t FirstOfferAfterLevelCount = 15;
    /// The remote value "special_offers" takes its place as a whole.
    SpecialOffersConfig Config;
    /// By which a pack shows its hero. An empty list means the pieces of all heroes.
    std::vector<engine::Ref<vexa::CurrencyDefinitionInt>> FragmentCurrencies;

    /// So much has come by itself since the last level, such as a gift, that no offer comes before the next one has
    /// ended.
    void SetPlayerBusy(bool busy) { _isPlayerBusy = busy; }

    // True when a window opens.

    bool TryStartOrShowOffer();
    bool TryStartOffer();
    bool ShowActiveOffer();

    /// Null when none is on.
    const std::shared_ptr<ISpecialOfferRewardPack>& GetActiveOffer() const;
    bool IsOfferActive() const { return GetActiveOffer() != nullptr; }
    bool IsOfferTimerRunning() const { return SpecialOfferTimer && SpecialOfferTimer->IsRunning(); }
    void RegisterSpecialOfferShown(const std::string& offerID);
    /// The player has it, or nobody wants it any more.
    void EndOffer();
    /// As if there had never been an offer.
    void ResetAll();

    /// None without offers.
    std::optional<engine::DateTime> GetNextSpecialOfferTime() const;

    static void Describe(engine::TypeDescription<HexSpecialOfferManager>& type);

private:
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override { _timer.Clear(); }
    void OnConfigReceived(const vexa::RemoteConfigValue& value);
    void OnTimerStateChange(vexa::TimerState state);

    bool IsGlobalConditionMet() const;
    /// By the clock of the timers.
    engine::DateTime Now() const;
    /// None for a time that lies ahead: the clock was put back since.
    std::optional<engine::DateTime> Past(std::optional<engine::DateTime> time) const;
    const SpecialOfferDefinition* TryGetOfferByID(const std::string& offerID) const;
    /// The first day of all for one that was never shown.
    engine::DateTime GetCooldownFinishTime(const SpecialOfferDefinition& offer) const;
    engine::DateTime GetNextSpecialOfferTimeByMinDelay() const;
    bool ChooseNewActiveOffer();

    bool _isPlayerBusy = false;
    engine::Connections _timer;
};

} // namespace skarn
