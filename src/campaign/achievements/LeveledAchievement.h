#pragma once

#include "campaign/achievements/Requirement.h"
#include "engine/content/Asset.h"

#include <memory>
#include <vector>

namespace skarn
{

/// One step of an achievement: locked, unlocked, claimed.
class SubAchievement
{
public:
    // What the achievement services of the platforms call it.
    std::string AndroidID;
    std::string AmazonID;
    std::string IosID;
    std::string WebID;
    std::vector<std::shared_ptr<ARequirement>> Requirements;

    bool Unlocked = false;
    bool Claimed = false;

    bool IsClaimable() const { return Unlocked && !Claimed; }
    /// Unlocks it when everything holds that is required. What held once counts on.
    bool CheckUnlocked();

    static void Describe(engine::TypeDescription<SubAchievement>& type);

private:
    std::vector<bool> _met;
};

/// A goal that grows: when one step is claimed, the next one is on. The player sees the current one.
class LeveledAchievement
{
public:
    std::string BaseID;
    std::string TitleTerm;
    std::string DescTerm;
    /// When to look at it: see AchievementGroup. Without one nobody does. With its last step unlocked it has none left.
    std::vector<std::string> Groups;
    std::vector<SubAchievement> AchievementLevels;

    /// "Wins_2"
    std::string GetIdForSubAchievement(std::size_t level) const { return BaseID + "_" + std::to_string(level + 1); }
    std::string ID() const { return GetIdForSubAchievement(CurrentLevel()); }

    /// The first one that is not claimed; the last one when all are. There is at least one.
    std::size_t CurrentLevel() const;
    SubAchievement& CurrentSubachievement() { return AchievementLevels[CurrentLevel()]; }
    const SubAchievement& CurrentSubachievement() const { return AchievementLevels[CurrentLevel()]; }
    bool IsClaimable() const { return CurrentSubachievement().IsClaimable(); }
    bool IsOnLastLevel() const { return CurrentLevel() + 1 == AchievementLevels.size(); }

    bool IsInGroup(const std::string& group) const;
    /// Once, however often it is added.
    void AddToGroup(const std::string& group);
    void RemoveFromGroup(const std::string& group) { std::erase(Groups, group); }
    void RemoveFromAllGroups() { Groups.clear(); }

    static void Describe(engine::TypeDescription<LeveledAchievement>& type);
};

/// All achievements, as a designer describes them.
class AchievementDefinitions : public engine::Asset
{
public:
    std::vector<LeveledAchievement> Achievements;

    static void Describe(engine::TypeDescription<AchievementDefinitions>& type);
};

/// Achievements are looked at when something has happened that may have unlocked them.
namespace AchievementGroup
{
// Every achievement that a designer has put into any group.
inline const std::string All = "All";
inline const std::string AllLocked = "AllLocked";
inline const std::string LevelEndGroup = "LevelEndGroup";
// For what is counted all the time in a level. Whoever wants that calls DoEnterFrameCheck in each frame.
inline const std::string LevelEachFrameGroup = "LevelEachFrameGroup";
inline const std::string Level15FramesGroup = "Level15FramesGroup";
inline const std::string Level60FramesGroup = "Level60FramesGroup";
inline const std::string TurnEnded = "TurnEnded";
inline const std::string HeroUnlockUpgrade = "HeroUnlockUpgrade";
inline const std::string CoinsCollected = "CoinsCollected";
inline const std::string FragmentsCollected = "FragmentsCollected";
inline const std::string CoinsSpent = "CoinsSpent";
inline const std::string GemsSpent = "GemsSpent";
inline const std::string ManaPotionUsed = "ManaPotionUsed";
inline const std::string GiftsOpened = "GiftsOpened";
inline const std::string VideosWatched = "VideosWatched";
} // namespace AchievementGroup

} // namespace skarn
