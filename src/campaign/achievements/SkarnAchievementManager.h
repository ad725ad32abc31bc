#pragma once

#include "campaign/achievements/AAchievementsManager.h"
#include "campaign/achievements/CurrencyStatisticsCounter.h"
#include "economy/CurrencyAmount.h"
#include "level/turns/SkarnGameStateController.h"

namespace skarn
{

/// The game's achievements: looks at them when something was counted, tells the player, and knows what they pay.
class SkarnAchievementManager : public AAchievementsManager, public ITurnEndedCheck
{
public:
    engine::Ref<skarn::AchievementDefinitions> AchievementDefinitions;
    engine::Ref<CurrencyStatisticsCounter> CurrencyChangesCounter;
    /// For the first step of an achievement, the second, and so on.
    std::vector<vexa::CurrencyAmountInt> PerAchievementLevelRewards;

    // What the player is told.
    std::string AchievementCompletedTerm;
    engine::Ref<engine::Sprite> AchievementIcon;
    engine::Color AchievementNotifColor = engine::Color::White();

    /// None for a step that pays nothing.
    std::optional<vexa::CurrencyAmountInt> TryGetCurrencyReward(std::size_t level) const;
    void DoOnTurnEndedCheck() override { CheckAchievements(AchievementGroup::TurnEnded); }

    static void Describe(engine::TypeDescription<SkarnAchievementManager>& type);

protected:
    void RegisterOnCreate() override;
    void UnregisterOnTeardown() override;
    void OnStarted() override;
    std::vector<LeveledAchievement> InitAchievements() const override { return AchievementDefinitions->Achievements; }

private:
    template <class Listeners>
    void CheckAfter(Listeners& event, const std::string& group);
    void OnUnlocked(const LeveledAchievement& achievement);
};

} // namespace skarn
