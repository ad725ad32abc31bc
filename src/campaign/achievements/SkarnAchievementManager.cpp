#include "campaign/achievements/SkarnAchievementManager.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Sprite.h"
#include "level/heroes/SkarnHeroManager.h"
#include "progress/GlobalData.h"
#include "services/adverts/AdsManager.h"
#include "services/analytics/IAnalytics.h"
#include "view/toasts/InGameNotificationManager.h"

using vexa::AGame;

namespace skarn
{
namespace
{

class AchievementToast : public vexa::LocalizedInGameNotification
{
public:
    using LocalizedInGameNotification::LocalizedInGameNotification;
    void Apply(vexa::InGameNotificationView& view) const override
    {
        LocalizedInGameNotification::Apply(view);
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
}

std::optional<vexa::CurrencyAmountInt> SkarnAchievementManager::TryGetCurrencyReward(std::size_t level) const
{
    return level < PerAchievementLevelRewards.size() ? std::optional(PerAchievementLevelRewards[level]) : std::nullopt;
}

void SkarnAchievementManager::OnUnlocked(const LeveledAchievement& achievement)
{
    if (auto* toasts = AGame::Service<vexa::IInGameNotificationManager>())
        toasts->ShowNotification(std::make_shared<AchievementToast>(AchievementCompletedTerm, achievement.TitleTerm,
                                                                    AchievementNotifColor, AchievementIcon));
    if (auto* analytics = AGame::Service<vexa::IAnalytics>())
        analytics->LogEvent("ach_unlocked", "id", achievement.ID());
}

} // namespace skarn
