/*
 * Turns a level's number into its settings and a map generator made ready for it. GetLevelSettings
 * finds the page, takes that page's settings and completes them with limits, difficulty and turns;
 * TryGetPreparedGenerator does this first and then hands the result to the world's own generator.
 * Counts are limited before anything uses them, because the turns and the choice of biomes and
 * heights rely on them. A level that can't be made gives no settings and leaves the generator as
 * it was.
 */
#include "campaign/AWorldDefinitionPreset.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/MathHelper.h"
#include "level/heroes/SkarnHeroManager.h"
#include "mapgen/SkarnNodeMapGenerator.h"
#include "progress/GlobalData.h"

#include <algorithm>
#include <cmath>

namespace skarn
{

namespace
{

constexpr int LevelsPerLine = 4;

} // namespace

std::optional<LevelSettingsStruct> AWorldDefinitionPreset::GetLevelSettings(int levelNumber,
                                                                            Biomes* preferredBiomes) const
{
    // LevelPerPage is a divisor below, and the clamps need an upper limit of at least 1, so
    // neither list may be empty.
    if (levelNumber < 0 || LevelPerPage <= 0 || AvailableBiomes.empty() || AvailableHeights.empty())
        return std::nullopt;
    // With 20 levels to a page, level 45 is on page 2 at index 5. Pages past the end of
    // LevelDefinitions come from InfinityLevelDefinition.
    const auto page = static_cast<std::size_t>(levelNumber / LevelPerPage);
    const ALevelPageDefinition* definition =
        page < LevelDefinitions.size() ? LevelDefinitions[page].Get() : InfinityLevelDefinition.Get();
    auto settings =
        definition ? definition->GetSettingsForLevel(levelNumber % LevelPerPage, levelNumber) : std::nullopt;
    if (!settings)
        return std::nullopt;
    // Written only once the level is known to exist; until then the caller's list stays as it was.
    if (preferredBiomes)
        *preferredBiomes = definition->GetPreferredBiomes(levelNumber);
    // Pages without end may ask for more each time they come round.
    settings->NumberOfBiomes = std::clamp(settings->NumberOfBiomes, 1, static_cast<int>(AvailableBiomes.size()));
    settings->NumberOfHeights = std::clamp(settings->NumberOfHeights, 1, static_cast<int>(AvailableHeights.size()));
    settings->DifficultyMod = GetDifficulty(levelNumber) * DefaultDifficultyModifier;
    // GetExactTurns divides by it.
    if (settings->DifficultyMod <= 0)
        return std::nullopt;
    // Comes last, since the turns follow from the limited counts and DifficultyMod. A number set
    // by hand is kept.
    if (!settings->OverrideCompletionTurns)
        settings->CompletionTurns = GetCompletionTurns(*settings);
    return settings;
}

// The first page is 1 throughout. After it, line and page add up and the column is a power: with
// PerPage 10, PerLine 5 and PerColumn 0, level 45 on pages of 20 gives 0.05 + 0.2 + 1 = 1.25.
// LevelPerPage must not be 0 here.
float AWorldDefinitionPreset::GetDifficulty(int levelNumber) const
{
    const int page = levelNumber / LevelPerPage;
    const int index = levelNumber % LevelPerPage;
    if (page == 0)
        return 1;
    return PerLine / 100 * static_cast<float>(index / LevelsPerLine) + PerPage / 100 * static_cast<float>(page) +
           std::pow(static_cast<float>(index % LevelsPerLine + 1), PerColumn / 100);
}

// The cube root of a volume: twice the heights give twice the turns, twice the biomes only about
// 1.59 times. A 16 by 16 map with one biome and two heights has 8 * 8 * 1 * 8 = 512, whose root 8
// makes 9.6 turns at difficulty 1. Special objects take away twice the sum of their ratios; above
// 0.6 the result is negative, and RoundUp lifts it to 1.
float AWorldDefinitionPreset::GetExactTurns(const LevelSettingsStruct& settings) const
{
    const vexa::Size size = settings.MapTypeSettings.GetSize();
    const int biomes = settings.NumberOfBiomes;
    const int heights = settings.NumberOfHeights;
    float ratio = 0;
    for (const auto& object : settings.SpecialObjects)
        ratio += object.Ratio;
    const float volume = static_cast<float>(size.Width) * 0.5f * (static_cast<float>(size.Height) * 0.5f) *
                         static_cast<float>(biomes * biomes) * static_cast<float>(heights * heights * heights);
    return (1.2f - 2 * ratio) * std::pow(volume, 0.33333334f) / settings.DifficultyMod;
}

// Limits before the cast, as a float outside the range of int has no defined conversion. 9.6 gives
// 10, and the upper limit keeps NoTurns itself free.
int AWorldDefinitionPreset::RoundUp(float turns)
{
    return static_cast<int>(std::clamp(std::ceil(turns), 1.0f, float{LevelData::NoTurns - 1}));
}

std::optional<LevelSettingsStruct> AWorldDefinitionPreset::TryGetPreparedGenerator(int levelNumber) const
{
    Biomes preferredBiomes;
    auto settings = GetLevelSettings(levelNumber, &preferredBiomes);
    if (settings)
        PrepareGenerator(*settings, preferredBiomes);
    return settings;
}

// Works on the world's own generator, so preparing another level replaces what was set here.
// Expects counts already limited by GetLevelSettings.
void AWorldDefinitionPreset::PrepareGenerator(const LevelSettingsStruct& settings, const Biomes& preferredBiomes) const
{
    const auto wanted = static_cast<std::size_t>(settings.NumberOfBiomes);
    // Preferred biomes go first and others fill up the rest: with 3 wanted and 1 preferred, two
    // come from AvailableBiomes. The level's seed plays no part in this draw.
    Biomes biomes = vexa::MathHelper::RandomItems(preferredBiomes,
                                                  static_cast<std::int32_t>(std::min(wanted, preferredBiomes.size())));
    for (const auto& biome : vexa::MathHelper::RandomItemEnumerate(AvailableBiomes))
    {
        if (biomes.size() >= wanted)
            break;
        // A preferred biome may be in AvailableBiomes too and would else be taken twice.
        if (std::ranges::find(biomes, biome) == biomes.end())
            biomes.push_back(biome);
    }
    SkarnNodeMapGenerator& generator = *GeneratorOf(settings);
    generator.SetBiomes(std::move(biomes));
    // Stays inside the list because NumberOfHeights was limited to its size.
    generator.SetHeights({AvailableHeights.begin(), AvailableHeights.begin() + settings.NumberOfHeights});
    generator.SetSpecialObjects(settings.SpecialObjects);
    // Without a current hero, SetHero isn't called and the generator keeps what it had.
    if (const auto* heroes = vexa::AGame::Service<SkarnHeroManager>(); heroes && heroes->GetCurrentHero())
        generator.SetHero(heroes->GetCurrentHero());
    generator.SetSeed(settings.Seed, "global");
    // One that makes no water doesn't mind.
    generator.TryToSetWaterObstacleType(settings.WaterObstaclesEnabled ? settings.WaterObstacleType
                                                                       : WaterObstacleType::center);
}

int AWorldDefinitionPreset::CurrentProgress() const
{
    // A world that is open from the start needs no lookup and reports 0, as does one whose
    // required world has no data.
    const MainCampaignSO* required =
        _lockedByDefault ? GlobalData::GetWorldCampaignData(_requiredWorldForUnlock) : nullptr;
    return required ? required->GetCompletedLevelsCount() : 0;
}

void AWorldDefinitionPreset::Describe(engine::TypeDescription<AWorldDefinitionPreset>& type)
{
    type.Field("SaveId", &AWorldDefinitionPreset::SaveId);
    type.Field("SaveKey", &AWorldDefinitionPreset::SaveKey);
    type.Field("WorldImage", &AWorldDefinitionPreset::WorldImage);
    type.Field("MenuSky", &AWorldDefinitionPreset::MenuSky);
    type.Field("LevelSky", &AWorldDefinitionPreset::LevelSky);
    type.Field("TitleTerm", &AWorldDefinitionPreset::TitleTerm);
    type.Field("DescriptionTerm", &AWorldDefinitionPreset::DescriptionTerm);
    type.Field("OwnedBiome", &AWorldDefinitionPreset::OwnedBiome);
    type.Field("AvailableBiomes", &AWorldDefinitionPreset::AvailableBiomes);
    type.Field("AvailableHeights", &AWorldDefinitionPreset::AvailableHeights);
    type.Field("MapGenerator", &AWorldDefinitionPreset::MapGenerator);
    type.Field("WaterMapGenerator", &AWorldDefinitionPreset::WaterMapGenerator);
    type.Field("LevelPerPage", &AWorldDefinitionPreset::LevelPerPage);
    type.Field("DefaultDifficultyModifier", &AWorldDefinitionPreset::DefaultDifficultyModifier);
    type.Field("PerPage", &AWorldDefinitionPreset::PerPage);
    type.Field("PerLine", &AWorldDefinitionPreset::PerLine);
    type.Field("PerColumn", &AWorldDefinitionPreset::PerColumn);
    type.Field("LevelDefinitions", &AWorldDefinitionPreset::LevelDefinitions);
    type.Field("InfinityLevelDefinition", &AWorldDefinitionPreset::InfinityLevelDefinition);
    // These members are private, and their names here go without the underscore.
    type.Field("LockedByDefault", &AWorldDefinitionPreset::_lockedByDefault);
    type.Field("RequiredWorldForUnlock", &AWorldDefinitionPreset::_requiredWorldForUnlock);
    type.Field("RequiedLevelsForUnlock", &AWorldDefinitionPreset::_requiedLevelsForUnlock);
}

int WaterWorldPreset::GetCompletionTurns(const LevelSettingsStruct& settings) const
{
    // Ponds leave less to win.
    const bool hasPonds = settings.WaterObstaclesEnabled && settings.WaterObstacleType == WaterObstacleType::squares;
    // The cut comes before the rounding: 6.2 turns become 4.96 and then 5, where rounding first
    // would lead to 6.
    return RoundUp(GetExactTurns(settings) * (hasPonds ? 0.8f : 1.0f));
}

} // namespace skarn
