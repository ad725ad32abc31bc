#include "campaign/achievements/SkarnAchievementManager.h"

#include "engine/audio/Audio.h"
#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/Languages.h"
#include "foundation/loading/IScreens.h"
#include "level/heroes/SkarnHeroManager.h"
#include "progress/GlobalData.h"
#include "services/adverts/AdsManager.h"
#include "services/analytics/IAnalytics.h"
#include "view/toasts/InGameNotificationManager.h"
#include "view/windows/WindowManager.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

using vexa::AGame;

namespace skarn
{
namespace
{

constexpr float ToastDelay = 1;
/// With its wait while the game starts.
constexpr float ToastSeconds = 5;
constexpr float ReadingSeconds = 2;
/// As many fit into one toast.
constexpr std::size_t NamedAtOnce = 2;

class AchievementToast : public vexa::InGameNotification
{
public:
    using InGameNotification::InGameNotification;
    void Apply(vexa::InGameNotificationView& view) const override
    {
        InGameNotification::Apply(view);
        engine::Audio::Get().Play("UI_Achievement");
    }
};

} // namespace

void SkarnAchievementManager::Describe(engine::TypeDescription<SkarnAchievementManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("AchievementDefinitions", &SkarnAchievementManager::AchievementDefinitions);
    type.Field("CurrencyChangesCounter", &SkarnAchievementManager::CurrencyChangesCounter);
    type.Field("PerAchievementLevelRewards", &SkarnAchievementManager::PerAchievementLevelRewards);
    type.Field("AchievementCompletedTerm", &SkarnAchievementManager::AchievementCompletedTerm);
    type.Field("AchievementIcon", &SkarnAchievementManager::AchievementIcon);
    type.Field("AchievementNotifColor", &SkarnAchievementManager::AchievementNotifColor);
    type.Field("ScreensToTellOn", &SkarnAchievementManager::ScreensToTellOn);
}

void SkarnAchievementManager::RegisterOnCreate()
{
    AAchievementsManager::RegisterOnCreate();
    AGame::RegisterService<ITurnEndedCheck>(this);
}

void SkarnAchievementManager::UnregisterOnTeardown()
{
    AGame::UnregisterService<ITurnEndedCheck>(this);
    AAchievementsManager::UnregisterOnTeardown();
}

template <class Listeners>
void SkarnAchievementManager::CheckAfter(Listeners& event, const std::string& group)
{
    event.Add(this, [this, &group](auto&&...) { CheckAchievements(group); });
}

void SkarnAchievementManager::OnStarted()
{
    AAchievementsManager::OnStarted();
    OnAchievementUnlockedSignal.Add(this, &SkarnAchievementManager::OnUnlocked);

    if (auto* heroes = AGame::Service<SkarnHeroManager>())
    {
        CheckAfter(heroes->OnHeroUnlocked, AchievementGroup::HeroUnlockUpgrade);
        CheckAfter(heroes->OnHeroUpgraded, AchievementGroup::HeroUnlockUpgrade);
    }
    if (CurrencyChangesCounter)
    {
        CheckAfter(CurrencyChangesCounter->OnCoinsCollected, AchievementGroup::CoinsCollected);
        CheckAfter(CurrencyChangesCounter->OnFragmentCollected, AchievementGroup::FragmentsCollected);
        CheckAfter(CurrencyChangesCounter->OnCoinsSpent, AchievementGroup::CoinsSpent);
        CheckAfter(CurrencyChangesCounter->OnGemsSpent, AchievementGroup::GemsSpent);
        CheckAfter(CurrencyChangesCounter->OnManaPotionUsed, AchievementGroup::ManaPotionUsed);
    }
    CheckAfter(GlobalData::StatisticsData().OnGiftOpenedCountIncreased, AchievementGroup::GiftsOpened);
    if (auto* ads = dynamic_cast<AdsManager*>(AGame::Service<vexa::IAds>()))
        CheckAfter(ads->OnVideosCompletedChanged, AchievementGroup::VideosWatched);
    CheckAchievements();
    // What the last run had no calm moment for.
    TellLater();
}

std::optional<vexa::CurrencyAmountInt> SkarnAchievementManager::TryGetCurrencyReward(std::size_t level) const
{
    return level < PerAchievementLevelRewards.size() ? std::optional(PerAchievementLevelRewards[level]) : std::nullopt;
}

void SkarnAchievementManager::OnUnlocked(const LeveledAchievement& achievement)
{
    TellLater();
    if (auto* analytics = AGame::Service<vexa::IAnalytics>())
        analytics->LogEvent("ach_unlocked", "id", achievement.ID());
}

bool SkarnAchievementManager::IsCalm() const
{
    const auto* screens = AGame::Service<vexa::IScreens>();
    const auto* windows = AGame::Service<vexa::WindowManager>();
    return screens && !screens->IsChanging() && std::ranges::count(ScreensToTellOn, screens->CurrentScreenID()) > 0 &&
           !(windows && !windows->OpenedWindows().empty());
}

void SkarnAchievementManager::TellLater()
{
    if (!UntoldSteps().empty() && !std::exchange(_isWaitingToTell, true))
        StartRoutine(Tell());
}

engine::Routine SkarnAchievementManager::Tell()
{
    while (!UntoldSteps().empty())
    {
        co_await engine::Seconds(ToastDelay);
        auto* toasts = AGame::Service<vexa::IInGameNotificationManager>();
        const std::vector<NewStep> steps = UntoldSteps();
        if (IsListOpen || !toasts)
            SetTold(steps);
        if (IsListOpen || !toasts || steps.empty() || !IsCalm())
            continue;
        toasts->ShowNotification(MakeToast(steps));

        // It goes when the player does.
        const double start = engine::Clock::Get().ScaledTime();
        const auto seconds = [start] { return engine::Clock::Get().ScaledTime() - start; };
        co_await engine::Until([this, seconds] { return !IsCalm() || seconds() >= ToastSeconds; });
        if (seconds() < ToastSeconds)
            toasts->DismissNotifications();
        // Else once more, where there is time to read it.
        if (seconds() >= ReadingSeconds)
            SetTold(steps);
    }
    _isWaitingToTell = false;
}

std::shared_ptr<vexa::AInGameNotification> SkarnAchievementManager::MakeToast(const std::vector<NewStep>& steps) const
{
    const engine::Languages& texts = engine::Languages::Get();
    std::string names = texts.Translate(steps[0].TitleTerm);
    for (std::size_t i = 1; i < std::min(steps.size(), NamedAtOnce); ++i)
        names += ", " + texts.Translate(steps[i].TitleTerm);
    if (steps.size() > NamedAtOnce)
        names += fmt::format(" +{}", steps.size() - NamedAtOnce);
    engine::TextParameter count("count", std::to_string(steps.size()));
    const std::string title = engine::FillIn(texts.Translate(AchievementCompletedTerm), {&count});
    return std::make_shared<AchievementToast>(title, names, AchievementNotifColor, AchievementIcon);
}

} // namespace skarn
