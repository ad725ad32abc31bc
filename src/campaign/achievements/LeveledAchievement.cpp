#include "campaign/achievements/LeveledAchievement.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace skarn
{

bool SubAchievement::CheckUnlocked()
{
    _met.resize(Requirements.size());
    for (std::size_t i = 0; i < Requirements.size(); ++i)
        _met[i] = _met[i] || Requirements[i]->IsMet();
    Unlocked = Unlocked || std::ranges::all_of(_met, std::identity());
    return Unlocked;
}

std::size_t LeveledAchievement::CurrentLevel() const
{
    const auto open = std::ranges::find(AchievementLevels, false, &SubAchievement::Claimed);
    const auto index = static_cast<std::size_t>(open - AchievementLevels.begin());
    return std::min(index, AchievementLevels.size() - 1);
}

bool LeveledAchievement::IsInGroup(const std::string& group) const
{
    return std::ranges::find(Groups, group) != Groups.end();
}

void LeveledAchievement::AddToGroup(const std::string& group)
{
    if (!IsInGroup(group))
        Groups.push_back(group);
}

void SubAchievement::Describe(engine::TypeDescription<SubAchievement>& type)
{
    type.Field("AndroidID", &SubAchievement::AndroidID);
    type.Field("AmazonID", &SubAchievement::AmazonID);
    type.Field("IosID", &SubAchievement::IosID);
    type.Field("WebID", &SubAchievement::WebID);
    type.Field("Requirements", &SubAchievement::Requirements);
}

void LeveledAchievement::Describe(engine::TypeDescription<LeveledAchievement>& type)
{
    type.Field("ID", &LeveledAchievement::BaseID);
    type.Field("TitleTerm", &LeveledAchievement::TitleTerm);
    type.Field("DescTerm", &LeveledAchievement::DescTerm);
    type.Field("Groups", &LeveledAchievement::Groups);
    type.Field("Levels", &LeveledAchievement::AchievementLevels);
}

void AchievementDefinitions::Describe(engine::TypeDescription<AchievementDefinitions>& type)
{
    type.Field("Achievements", &AchievementDefinitions::Achievements);
}

} // namespace skarn
