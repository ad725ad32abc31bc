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

// --- Reaching and claiming ---

std::int32_t AAchievementsManager::CheckAchievements(const std::string& group)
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

void AAchievementsManager::UnlockAchievement(const std::string& id)
{
    auto* achievement = Find(_achievements, [&](const LeveledAchievement& each) { return each.ID() == id; });
    if (!achievement || achievement->CurrentSubachievement().Unlocked)
        return;
    achievement->CurrentSubachievement().Unlocked = true;
    Unlocked(*achievement);
}

void AAchievementsManager::Unlocked(LeveledAchievement& achievement)
{
    if (std::ranges::find(_justUnlocked, &achievement) == _justUnlocked.end())
        _justUnlocked.push_back(&achievement);
    SaveStates();
    OnAchievementUnlockedSignal.Dispatch(achievement);
}

bool AAchievementsManager::Claim(const std::string& id)
{
    auto* achievement = Find(_achievements, [&](const LeveledAchievement& each) { return each.ID() == id; });
    if (!achievement || !achievement->IsClaimable())
        return false;
    achievement->CurrentSubachievement().Claimed = true;
    SaveStates();
    OnAchievementClaimedSignal.Dispatch(*achievement);
    return true;
}

// --- Saving ---

void AAchievementsManager::OnStarted()
{
    _achievements = InitAchievements();
    std::erase_if(_achievements, [](const LeveledAchievement& each) { return each.AchievementLevels.empty(); });
    _storage = std::make_unique<vexa::JsonDataStorageDirty<AchievementStatesSO>>(
        SaveID, vexa::SavingSettings::Get().WordOf(SaveID));
    LoadStates();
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
