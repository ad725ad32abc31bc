#pragma once

#include "campaign/achievements/AAchievementsManager.h"
#include "campaign/achievements/CurrencyStatisticsCounter.h"
#include "economy/CurrencyAmount.h"
#include "level/turns/SkarnGameStateController.h"

namespace vexa
{
class AInGameNotification;
}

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
    /// Gets the parameter "count".
    std::string AchievementCompletedTerm;
    engine::Ref<engine::Sprite> AchievementIcon;
    engine::Color AchievementNotifColor = engine::Color::White();
    /// Anywhere else, and over windows, he is busy: it waits.
    std::vector<std::string> ScreensToTellOn;
    /// Then he sees it there: toasts would only cover what it pays.
    bool IsListOpen = false;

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
    bool IsCalm() const;
    /// As soon as there is something and the moment is calm: all that came since the last one, in one toast.
    void TellLater();
    engine::Routine Tell();
    std::shared_ptr<vexa::AInGameNotification> MakeToast(const std::vector<NewStep>& steps) const;

    bool _isWaitingToTell = false;
};

} // namespace skarn
