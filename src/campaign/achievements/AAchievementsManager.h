#pragma once

#include "campaign/achievements/LeveledAchievement.h"
#include "core/AServiceManager.h"
#include "foundation/saving/JsonDataStorage.h"

namespace skarn
{

struct AchievementState
{
    std::string ID;
    bool Unlocked = false;
    bool Claimed = false;

    static void Describe(engine::TypeDescription<AchievementState>& type);
};

/// The steps that the player has reached.
class AchievementStatesSO : public vexa::AJsonSaveObjectDirty
{
public:
    std::vector<AchievementState> States;

    static void Describe(engine::TypeDescription<AchievementStatesSO>& type);
};

/// Knows what the player can achieve and what is achieved. Every change is written at the end of its frame, together
/// with what it pays.
class AAchievementsManager : public vexa::AServiceManager<AAchievementsManager>
{
public:
    /// In the order in which they are shown.
    const std::vector<LeveledAchievement>& Achievements() const { return _achievements; }
    /// By the id of its current step; null when there is none.
    const LeveledAchievement* GetAchievement(const std::string& id) const;
    // By what a platform calls its current step.
    const LeveledAchievement* GetAchWithAndroidID(const std::string& id) const
    {
        return GetAchievement(&SubAchievement::AndroidID, id);
    }
    const LeveledAchievement* GetAchWithAmazonID(const std::string& id) const
    {
        return GetAchievement(&SubAchievement::AmazonID, id);
    }
    const LeveledAchievement* GetAchWithIosID(const std::string& id) const
    {
        return GetAchievement(&SubAchievement::IosID, id);
    }
    const LeveledAchievement* GetAchWithWebID(const std::string& id) const
    {
        return GetAchievement(&SubAchievement::WebID, id);
    }
    bool GetAchievementClaimedState(const std::string& id) const;
    bool IsAchievementUnclaimed() const;
    /// Those with a step that was ever reached, and those with one that was reached since the game was started.
    std::vector<const LeveledAchievement*> UnlockedAchievements() const;
    const std::vector<const LeveledAchievement*>& JustUnlocked() const { return _justUnlocked; }

    /// Unlocks what has been reached in a group; how many that were.
    std::int32_t CheckAchievements(std::string group = AchievementGroup::AllLocked);
    void DoOnLevelEndAchievementsCheck() { CheckAchievements(AchievementGroup::LevelEndGroup); }
    void DoEnterFrameCheck();

    // By the id of its current step, until the game ends; nothing when there is none.
    void AddToGroup(const std::string& id, const std::string& group);
    void RemoveFromGroup(const std::string& id, const std::string& group);
    void RemoveFromAllGroups(const std::string& id);
    bool IsInGroup(const std::string& id, const std::string& group) const;
    /// Who is in the group; false when nobody is.
    bool TryGetAchievementGroup(const std::string& group, std::vector<const LeveledAchievement*>& achievements) const;

    /// By the id of its current step, whatever it requires.
    void UnlockAchievement(const std::string& id, bool dispatchSignal = true);
    /// Once the current step is claimed the next one is on. Nothing while it is locked.
    void SetAchievementClaimedState(const std::string& id, bool claimed);
    /// The same for whoever pays for it: false for one that is not claimable, since it was claimed before.
    bool Claim(const std::string& id);

    engine::Signal<const LeveledAchievement&> OnAchievementUnlockedSignal;
    /// Comes when the next step is on.
    engine::Signal<const LeveledAchievement&> OnAchievementClaimedSignal;
    /// Somebody has looked how far it is, and whether the step is reached.
    engine::Signal<const LeveledAchievement&> OnAchievementProgressCheckSignal;
    /// A group was looked at.
    engine::Signal<const std::string&> OnAchievementCheckedSignal;

protected:
    void OnStarted() override;
    virtual std::vector<LeveledAchievement> InitAchievements() const = 0;

private:
    const LeveledAchievement* GetAchievement(std::string SubAchievement::*kind, const std::string& id) const;
    LeveledAchievement* ToChange(const std::string& id);
    static void LeaveGroupsAtLast(LeveledAchievement& achievement);
    void LoadStates();
    void SaveStates();
    void Unlocked(LeveledAchievement& achievement, bool dispatchSignal = true);

    std::vector<LeveledAchievement> _achievements;
    std::vector<const LeveledAchievement*> _justUnlocked;
    int _frames = 0;
    std::unique_ptr<vexa::JsonDataStorageDirty<AchievementStatesSO>> _storage;
};

} // namespace skarn
