#include "campaign/achievements/AAchievementsManager.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/saving/SavingSettings.h"

#include <algorithm>

namespace skarn
{
namespace
{

const std::string SaveID = "_ach";

template <class Achievements, class Test>
auto* Find(Achievements& achievements, Test test)
{
    const auto found = std::ranges::find_if(achievements, test);
    return found == achievements.end() ? nullptr : &*found;
}

} // namespace

void AchievementState::Describe(engine::TypeDescription<AchievementState>& type)
{
    type.Field("ID", &AchievementState::ID);
    type.Field("Unlocked", &AchievementState::Unlocked);
    type.Field("Claimed", &AchievementState::Claimed);
}

void AchievementStatesSO::Describe(engine::TypeDescription<AchievementStatesSO>& type)
{
    type.Field("States", &AchievementStatesSO::States).ReplacedOnRead();
}

// --- Looking ---

const LeveledAchievement* AAchievementsManager::GetAchievement(const std::string& id) const
{
    return Find(_achievements, [&](const LeveledAchievement& each) { return each.ID() == id; });
}

const LeveledAchievement* AAchievementsManager::GetAchievement(std::string SubAchievement::*kind,
                                                               const std::string& id) const
{
    return Find(_achievements,
                [&](const LeveledAchievement& each) { return each.CurrentSubachievement().*kind == id; });
}

LeveledAchievement* AAchievementsManager::ToChange(const std::string& id)
{
    return Find(_achievements, [&](const LeveledAchievement& each) { return each.ID() == id; });
}

bool AAchievementsManager::GetAchievementClaimedState(const std::string& id) const
{
    const LeveledAchievement* achievement = GetAchievement(id);
    return achievement && achievement->CurrentSubachievement().Claimed;
}

bool AAchievementsManager::IsAchievementUnclaimed() const
{
    return std::ranges::any_of(_achievements, &LeveledAchievement::IsClaimable);
}

std::vector<const LeveledAchievement*> AAchievementsManager::UnlockedAchievements() const
{
    std::vector<const LeveledAchievement*> unlocked;
    for (const LeveledAchievement& each : _achievements)
        if (each.AchievementLevels.front().Unlocked)
            unlocked.push_back(&each);
    return unlocked;
}

// --- Groups ---

void AAchievementsManager::AddToGroup(const std::string& id, const std::string& group)
{
    if (LeveledAchievement* achievement = ToChange(id))
        achievement->AddToGroup(group);
}

void AAchievementsManager::RemoveFromGroup(const std::string& id, const std::string& group)
{
    if (LeveledAchievement* achievement = ToChange(id))
        achievement->RemoveFromGroup(group);
}

void AAchievementsManager::RemoveFromAllGroups(const std::string& id)
{
    if (LeveledAchievement* achievement = ToChange(id))
        achievement->RemoveFromAllGroups();
}

bool AAchievementsManager::IsInGroup(const std::string& id, const std::string& group) const
{
    const LeveledAchievement* achievement = GetAchievement(id);
    return achievement && achievement->IsInGroup(group);
}

bool AAchievementsManager::TryGetAchievementGroup(const std::string& group,
                                                  std::vector<const LeveledAchievement*>& achievements) const
{
    achievements.clear();
    for (const LeveledAchievement& each : _achievements)
        if (each.IsInGroup(group))
            achievements.push_back(&each);
    return !achievements.empty();
}

/// Nobody has to look at it any more.
void AAchievementsManager::LeaveGroupsAtLast(LeveledAchievement& achievement)
{
    if (achievement.IsOnLastLevel() && achievement.CurrentSubachievement().Unlocked)
        achievement.RemoveFromAllGroups();
}

// --- Reaching and claiming ---

/// By value: it may be read from an achievement that leaves its groups here.
std::int32_t AAchievementsManager::CheckAchievements(std::string group)
{
    std::int32_t count = 0;
    for (LeveledAchievement& each : _achievements)
    {
        SubAchievement& level = each.CurrentSubachievement();
        if (!each.IsInGroup(group) || level.Unlocked)
            continue;
        if (level.CheckUnlocked())
        {
            ++count;
            Unlocked(each);
        }
        OnAchievementProgressCheckSignal.Dispatch(each);
    }
    OnAchievementCheckedSignal.Dispatch(group);
    return count;
}

void AAchievementsManager::DoEnterFrameCheck()
{
    ++_frames;
    CheckAchievements(AchievementGroup::LevelEachFrameGroup);
    if (_frames % 15 == 0)
        CheckAchievements(AchievementGroup::Level15FramesGroup);
    if (_frames % 60 == 0)
        CheckAchievements(AchievementGroup::Level60FramesGroup);
}

void AAchievementsManager::UnlockAchievement(const std::string& id, bool dispatchSignal)
{
    LeveledAchievement* achievement = ToChange(id);
    if (!achievement || achievement->CurrentSubachievement().Unlocked)
        return;
    achievement->CurrentSubachievement().Unlocked = true;
    Unlocked(*achievement, dispatchSignal);
}

void AAchievementsManager::Unlocked(LeveledAchievement& achievement, bool dispatchSignal)
{
    LeaveGroupsAtLast(achievement);
    if (std::ranges::find(_justUnlocked, &achievement) == _justUnlocked.end())
        _justUnlocked.push_back(&achievement);
    SaveStates();
    if (dispatchSignal)
        OnAchievementUnlockedSignal.Dispatch(achievement);
}

void AAchievementsManager::SetAchievementClaimedState(const std::string& id, bool claimed)
{
    LeveledAchievement* achievement = ToChange(id);
    if (!achievement || !achievement->CurrentSubachievement().Unlocked)
        return;
    achievement->CurrentSubachievement().Claimed = claimed;
    SaveStates();
    if (claimed)
        OnAchievementClaimedSignal.Dispatch(*achievement);
}

bool AAchievementsManager::Claim(const std::string& id)
{
    const LeveledAchievement* achievement = GetAchievement(id);
    if (!achievement || !achievement->IsClaimable())
        return false;
    SetAchievementClaimedState(id, true);
    return true;
}

// --- Saving ---

void AAchievementsManager::OnStarted()
{
    _achievements = InitAchievements();
    std::erase_if(_achievements, [](const LeveledAchievement& each) { return each.AchievementLevels.empty(); });
    _storage = std::make_unique<vexa::JsonDataStorageDirty<AchievementStatesSO>>(
        SaveID, vexa::SavingSettings::Get().WordOf(SaveID));
    for (LeveledAchievement& each : _achievements)
        if (!each.Groups.empty())
        {
            each.AddToGroup(AchievementGroup::All);
            each.AddToGroup(AchievementGroup::AllLocked);
        }
    LoadStates();
    std::ranges::for_each(_achievements, LeaveGroupsAtLast);
}

void AAchievementsManager::LoadStates()
{
    for (const AchievementState& state : _storage->Data().States)
        for (LeveledAchievement& achievement : _achievements)
            for (std::size_t i = 0; i < achievement.AchievementLevels.size(); ++i)
                if (achievement.GetIdForSubAchievement(i) == state.ID)
                {
                    achievement.AchievementLevels[i].Unlocked = state.Unlocked;
                    achievement.AchievementLevels[i].Claimed = state.Claimed;
                }
}

void AAchievementsManager::SaveStates()
{
    std::vector<AchievementState>& states = _storage->Data().States;
    states.clear();
    for (const LeveledAchievement& achievement : _achievements)
        for (std::size_t i = 0; i < achievement.AchievementLevels.size(); ++i)
            if (const SubAchievement& level = achievement.AchievementLevels[i]; level.Unlocked)
                states.push_back({achievement.GetIdForSubAchievement(i), true, level.Claimed});
    _storage->SetDirty(vexa::DirtyFlag::OnEndOfFrame);
}

} // namespace skarn
