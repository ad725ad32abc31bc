#include "offers/HexSpecialOfferManager.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/Json.h"
#include "foundation/remote/RemoteConfigFetcher.h"
#include "progress/GlobalData.h"

#include <algorithm>

using vexa::ICurrencyManager;

namespace skarn
{
namespace
{

/// With less between two showings, the window would come back whenever it closes, and nobody could play.
constexpr float LeastShowDelayHours = 0.08f;

SpecialOffersSO& Saved()
{
    return GlobalData::ApplicationData().SpecialOffersSO;
}

void Save(vexa::DirtyFlag flag = vexa::DirtyFlag::OnEndOfFrame)
{
    GlobalData::ApplicationDS().SetDirty(flag);
}

engine::TimeSpan Hours(float count)
{
    return engine::TimeSpan::FromSeconds(count * 3600.0);
}

} // namespace

void HexSpecialOfferManager::Describe(engine::TypeDescription<HexSpecialOfferManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("SpecialOfferWindow", &HexSpecialOfferManager::SpecialOfferWindow);
    type.Field("SpecialOfferTimer", &HexSpecialOfferManager::SpecialOfferTimer);
    type.Field("SpecialOfferCooldownTimer", &HexSpecialOfferManager::SpecialOfferCooldownTimer);
    type.Field("FirstOfferAfterLevelCount", &HexSpecialOfferManager::FirstOfferAfterLevelCount);
    type.Field("Config", &HexSpecialOfferManager::Config);
    type.Field("FragmentCurrencies", &HexSpecialOfferManager::FragmentCurrencies);
}

void HexSpecialOfferManager::OnEnabled()
{
    if (SpecialOfferTimer)
        _timer.Add(SpecialOfferTimer->SignalOnTimerStateChange(), this, &HexSpecialOfferManager::OnTimerStateChange);
}

void HexSpecialOfferManager::OnStarted()
{
    const auto active = std::dynamic_pointer_cast<SpecialOfferRewardPack>(GetActiveOffer());
    if (active && !active->Price().CurrencyDefinition)
    {
        // Saved before bundles had prices of their own.
        if (const auto* known = TryGetOfferByID(active->OfferID()))
            active->SetPrice(known->Price);
        else
            EndOffer();
    }
    vexa::RemoteConfigFetcher::GetValue("special_offers", {this, &HexSpecialOfferManager::OnConfigReceived});
}

void HexSpecialOfferManager::OnConfigReceived(const vexa::RemoteConfigValue& value)
{
    if (!value.HasValue())
        return;
    SpecialOffersConfig received;
    engine::FromJson(value.StringValue(), received, {.DropUnknownElements = false});
    if (!received.IsSane())
        throw std::runtime_error("no such offers are possible");
    const bool hasOffers = !received.SpecialOffersGenerators.empty();
    for (const auto& each : received.SpecialOffersGenerators)
        if (const auto* known = TryGetOfferByID(each->OfferID); known && !each->HasPrice())
            each->Price = known->Price;
    std::erase_if(received.SpecialOffersGenerators,
                  [](const auto& each)
                  {
                      if (!each->HasPrice())
                          engine::LogWarning("The bundle {} has no price and is not offered", each->OfferID);
                      return !each->HasPrice();
                  });
    // Whoever wants no offers at all sends an empty list.
    if (hasOffers && received.SpecialOffersGenerators.empty())
        received.SpecialOffersGenerators = std::move(Config.SpecialOffersGenerators);
    Config = std::move(received);
}

// --- When ---

bool HexSpecialOfferManager::IsGlobalConditionMet() const
{
    const MainCampaignSO* campaign = GlobalData::MainCampaignData();
    return campaign && campaign->GetCompletedLevelsCount() >= FirstOfferAfterLevelCount;
}

engine::DateTime HexSpecialOfferManager::Now() const
{
    return SpecialOfferTimer ? SpecialOfferTimer->GetCurrentLocalDateTime() : engine::DateTime::LocalNow();
}

std::optional<engine::DateTime> HexSpecialOfferManager::Past(std::optional<engine::DateTime> time) const
{
    return time && *time <= Now() ? time : std::nullopt;
}

const SpecialOfferDefinition* HexSpecialOfferManager::TryGetOfferByID(const std::string& offerID) const
{
    const auto& offers = Config.SpecialOffersGenerators;
    const auto found = std::ranges::find(offers, offerID, [](const auto& each) { return each->OfferID; });
    return found == offers.end() ? nullptr : found->get();
}

engine::DateTime HexSpecialOfferManager::GetCooldownFinishTime(const SpecialOfferDefinition& offer) const
{
    const auto lastShown = Past(Saved().TryGetSpecialOfferLastShownTime(offer.OfferID));
    return lastShown ? *lastShown + Hours(offer.HourDelayIfExpired) : engine::DateTime();
}

engine::DateTime HexSpecialOfferManager::GetNextSpecialOfferTimeByMinDelay() const
{
    const auto lastShown = Past(Saved().LastShownSpecialOfferTime());
    return lastShown ? *lastShown + Hours(Config.SharedParameters.MinDelayHours) : engine::DateTime();
}

std::optional<engine::DateTime> HexSpecialOfferManager::GetNextSpecialOfferTime() const
{
    std::optional<engine::DateTime> earliest;
    for (const auto& each : Config.SpecialOffersGenerators)
        earliest = std::min(earliest.value_or(engine::DateTime{INT64_MAX}), GetCooldownFinishTime(*each));
    return earliest ? std::optional(std::max(*earliest, GetNextSpecialOfferTimeByMinDelay())) : std::nullopt;
}

// --- Start and show ---

const std::shared_ptr<ISpecialOfferRewardPack>& HexSpecialOfferManager::GetActiveOffer() const
{
    return Saved().ActiveRewardPack();
}

void HexSpecialOfferManager::RegisterSpecialOfferShown(const std::string& offerID)
{
    Saved().RegisterSpecialOfferShown(offerID, Now());
    Save();
}

bool HexSpecialOfferManager::ChooseNewActiveOffer()
{
    const engine::DateTime now = Now();
    const auto& offers = Config.SpecialOffersGenerators;
    const auto mayCome = [&](const auto& each)
    {
        // One that the player can't pay only nags.
        return each->IsAvailable() && ICurrencyManager::CanPay(each->Price) && GetCooldownFinishTime(*each) <= now;
    };
    const auto chosen = std::ranges::find_if(offers, mayCome);
    if (chosen == offers.end())
        return false;
    Saved().SetActiveRewardPack((*chosen)->CreateSpecialOfferPack());
    RegisterSpecialOfferShown((*chosen)->OfferID);
    if (SpecialOfferTimer)
        SpecialOfferTimer->StartTimer(Hours((*chosen)->HourDuration).TotalSeconds(), (*chosen)->OfferID);
    return true;
}

bool HexSpecialOfferManager::TryStartOffer()
{
    return IsGlobalConditionMet() && !IsOfferTimerRunning() && GetNextSpecialOfferTimeByMinDelay() <= Now() &&
           ChooseNewActiveOffer() && ShowActiveOffer();
}

bool HexSpecialOfferManager::TryStartOrShowOffer()
{
    if (_isPlayerBusy)
        return false;
    if (!IsOfferTimerRunning())
        return TryStartOffer();
    if (!GetActiveOffer())
    {
        EndOffer();
        return false;
    }
    const auto lastShown = Past(Saved().TryGetSpecialOfferLastShownTime(GetActiveOffer()->OfferID()));
    const float delay = std::max(Config.SharedParameters.MinShowDelayHours, LeastShowDelayHours);
    if ((lastShown && Now() < *lastShown + Hours(delay)) || !ICurrencyManager::CanPay(GetActiveOffer()->Price()))
        return false;
    return ShowActiveOffer();
}

bool HexSpecialOfferManager::ShowActiveOffer()
{
    auto* windows = vexa::AGame::Service<vexa::WindowManager>();
    return GetActiveOffer() && windows && windows->OpenWindowOnRoot(SpecialOfferWindow.Get());
}

// --- End ---

void HexSpecialOfferManager::EndOffer()
{
    if (SpecialOfferTimer)
        SpecialOfferTimer->ExpireTimer(true, false);
}

void HexSpecialOfferManager::ResetAll()
{
    Saved().WipeData();
    Save(vexa::DirtyFlag::Immediate);
    EndOffer();
    if (SpecialOfferCooldownTimer)
        SpecialOfferCooldownTimer->ExpireTimer(true, false);
}

void HexSpecialOfferManager::OnTimerStateChange(vexa::TimerState state)
{
    if (!SpecialOfferCooldownTimer)
        return;
    if (state == vexa::TimerState::Running && SpecialOfferCooldownTimer->IsRunning())
        SpecialOfferCooldownTimer->ExpireTimer(true, false);
    if (state != vexa::TimerState::Expired || !GetActiveOffer())
        return;
    // Its window is open: it rests from now on, not from when that came.
    const auto* windows = vexa::AGame::Service<vexa::WindowManager>();
    if (windows && windows->IsWindowOpened(SpecialOfferWindow.Get()))
        RegisterSpecialOfferShown(GetActiveOffer()->OfferID());
    Saved().SetActiveRewardPack(nullptr);
    if (const auto next = GetNextSpecialOfferTime())
        SpecialOfferCooldownTimer->StartTimer((*next - Now()).TotalSeconds());
    Save();
}

} // namespace skarn
