/*
 * Finds the settings of one level on a page, either from a list made by hand or by changing what
 * another page gives. Modified pages ask their source first and change the copy they get back, so
 * sources stay as they are and can be chained or shared. The page's changes come before those of
 * the single level, which therefore has the last word. A missing source or level is passed on as
 * no settings.
 */
#include "campaign/LevelPages.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace skarn
{

// A seed of 0 means that none was chosen: the third level, index 2, then gets seed 3. Pages built
// on this one replace the seed by one from the world's number.
std::optional<LevelSettingsStruct> BaseLevelDefinition::GetSettingsForLevel(int levelIndex, int levelNumber) const
{
    if (levelIndex < 0 || levelIndex >= static_cast<int>(BaseLevels.size()))
        return std::nullopt;
    LevelSettingsStruct settings = BaseLevels[static_cast<std::size_t>(levelIndex)];
    settings.LevelNumber = levelNumber;
    if (settings.Seed == 0)
        settings.Seed = levelIndex + 1;
    return settings;
}

// Override with an empty list leaves no preferred biomes at all, and the level then draws only
// from the world's AvailableBiomes.
Biomes PreferredBiomesModification::GetModifiedPreferredBiomes(Biomes biomes) const
{
    return PrefferedBiomesModificationType == PreferredBiomesModificationType::Override ? PreferredBiomes : biomes;
}

// Of several entries for the same level the first counts. The pointer leads into
// LevelModifications and holds only while that list is unchanged.
const LevelModification* AModifiedLevelDefinition::FindLevelModification(int levelIndex) const
{
    const auto found = std::ranges::find(LevelModifications, levelIndex, &LevelModification::LevelNumber);
    return found == LevelModifications.end() ? nullptr : &*found;
}

std::optional<LevelSettingsStruct> ModifiedLevelDefinition::GetSettingsForLevel(int levelIndex, int levelNumber) const
{
    auto settings =
        SourcePageDefinition ? SourcePageDefinition->GetSettingsForLevel(levelIndex, levelNumber) : std::nullopt;
    if (!settings)
        return std::nullopt;
    GlobalModifications.Apply(*settings);
    settings->LevelNumber = levelNumber;
    // Replaces the source's seed, even one chosen by hand, so that levels sharing a source differ:
    // level 45 gets 46. It has to come before the level's own change, which may set another.
    settings->Seed = levelNumber + 1;
    if (const auto* modification = FindLevelModification(levelIndex))
        modification->Apply(*settings);
    return settings;
}

Biomes ModifiedLevelDefinition::GetPreferredBiomes(int levelNumber) const
{
    return PreferredBiomesModification.GetModifiedPreferredBiomes(
        SourcePageDefinition ? SourcePageDefinition->GetPreferredBiomes(levelNumber) : Biomes());
}

// With 3 pages of 20 levels from level 40 on, level 125 is 85 levels in: page 4, so cycle 1 and
// source page 1. No page comes back for levels before the minimum. The caller's levelIndex is
// counted by the world's LevelPerPage, so both counts change pages together only if the page sizes
// are equal and the minimum starts a page.
InfinityLevelDefinition::Turn InfinityLevelDefinition::FindTurn(int levelNumber) const
{
    const int pages = static_cast<int>(SourcePageDefinitions.size());
    const int levels = levelNumber - MinimumLevelNumber;
    if (pages == 0 || LevelCountPerPage <= 0 || levels < 0)
        return {};
    const int page = levels / LevelCountPerPage;
    return {page / pages, SourcePageDefinitions[static_cast<std::size_t>(page % pages)].Get()};
}

std::optional<LevelSettingsStruct> InfinityLevelDefinition::GetSettingsForLevel(int levelIndex, int levelNumber) const
{
    const Turn turn = FindTurn(levelNumber);
    auto settings = turn.Page ? turn.Page->GetSettingsForLevel(levelIndex, levelNumber) : std::nullopt;
    if (!settings)
        return std::nullopt;
    settings->LevelNumber = levelNumber;
    settings->Seed = levelNumber + 1;
    // Runs once even in cycle 0, so the first round is already changed. Each result feeds the
    // next: 3 biomes times 1.5, rounded up, become 5 in cycle 0 and 8 in cycle 1. GetLevelSettings
    // limits biomes and heights afterwards.
    for (int cycle = 0; cycle <= turn.Cycle; ++cycle)
    {
        GlobalModifications.Apply(*settings);
        if (const auto* modification = FindLevelModification(levelIndex))
            modification->Apply(*settings);
    }
    return settings;
}

Biomes InfinityLevelDefinition::GetPreferredBiomes(int levelNumber) const
{
    const Turn turn = FindTurn(levelNumber);
    return PreferredBiomesModification.GetModifiedPreferredBiomes(turn.Page ? turn.Page->GetPreferredBiomes(levelNumber)
                                                                            : Biomes());
}

// --- Content ---

void BaseLevelDefinition::Describe(engine::TypeDescription<BaseLevelDefinition>& type)
{
    type.Field("BaseLevels", &BaseLevelDefinition::BaseLevels);
    type.Field("PreferredBiomes", &BaseLevelDefinition::PreferredBiomes);
}

void PreferredBiomesModification::Describe(engine::TypeDescription<PreferredBiomesModification>& type)
{
    type.Field("PrefferedBiomesModificationType", &PreferredBiomesModification::PrefferedBiomesModificationType);
    type.Field("PreferredBiomes", &PreferredBiomesModification::PreferredBiomes);
}

void AModifiedLevelDefinition::Describe(engine::TypeDescription<AModifiedLevelDefinition>& type)
{
    type.Field("GlobalModifications", &AModifiedLevelDefinition::GlobalModifications);
    type.Field("PreferredBiomesModification", &AModifiedLevelDefinition::PreferredBiomesModification);
    type.Field("LevelModifications", &AModifiedLevelDefinition::LevelModifications);
}

void ModifiedLevelDefinition::Describe(engine::TypeDescription<ModifiedLevelDefinition>& type)
{
    // The changes are described once in the base; only the source is added here.
    type.Extends<AModifiedLevelDefinition>();
    type.Field("SourcePageDefinition", &ModifiedLevelDefinition::SourcePageDefinition);
}

void InfinityLevelDefinition::Describe(engine::TypeDescription<InfinityLevelDefinition>& type)
{
    type.Extends<AModifiedLevelDefinition>();
    type.Field("SourcePageDefinitions", &InfinityLevelDefinition::SourcePageDefinitions);
    type.Field("MinimumLevelNumber", &InfinityLevelDefinition::MinimumLevelNumber);
    // With 0 or less, FindTurn finds no page and none of these levels exist.
    type.Field("LevelCountPerPage", &InfinityLevelDefinition::LevelCountPerPage);
}

} // namespace skarn
