#pragma once

#include "campaign/LevelPages.h"

namespace skarn
{

class SkarnNodeMapGenerator;

/// A world of the campaign: what its land is made of, and its levels, which never end.
class AWorldDefinitionPreset : public engine::Asset
{
public:
    /// Of the file with the player's progress.
    std::string SaveId;
    std::string SaveKey;
    engine::Ref<engine::Sprite> WorldImage;
    /// Behind it in the menu, in place of the menu's own.
    engine::Ref<engine::Sprite> MenuSky;
    /// Changes the light of its levels: a template with shader values. Without one it stays as it is.
    engine::Ref<engine::SceneObject> LevelSky;
    std::string TitleTerm;
    std::string DescriptionTerm;
    /// The player's land at the start of every level.
    engine::Ref<SkarnBiomePreset> OwnedBiome;
    Biomes AvailableBiomes;
    /// From the lowest up; a level has the first of them.
    std::vector<engine::Ref<vexa::TerrainTilePreset>> AvailableHeights;
    engine::Ref<SkarnNodeMapGenerator> MapGenerator;
    /// For levels with water, when that one makes none.
    engine::Ref<SkarnNodeMapGenerator> WaterMapGenerator;
    std::int32_t LevelPerPage = 20;
    float DefaultDifficultyModifier = 1;
    // How much harder each page, line of four and column of a page is, in hundredths.
    float PerPage = 0;
    float PerLine = 0;
    float PerColumn = 0;
    std::vector<engine::Ref<ALevelPageDefinition>> LevelDefinitions;
    /// All pages after those.
    engine::Ref<ALevelPageDefinition> InfinityLevelDefinition;

    /// `levelNumber` counts from 0. None when there is no such level.
    std::optional<LevelSettingsStruct> GetLevelSettings(int levelNumber, Biomes* preferredBiomes = nullptr) const;
    /// The level's generator is ready to make its map.
    std::optional<LevelSettingsStruct> TryGetPreparedGenerator(int levelNumber) const;
    const engine::Ref<SkarnNodeMapGenerator>& GeneratorOf(const LevelSettingsStruct& settings) const
    {
        return settings.WaterObstaclesEnabled && WaterMapGenerator ? WaterMapGenerator : MapGenerator;
    }
    /// How hard a level is, from 1 on; DefaultDifficultyModifier comes on top.
    float GetDifficulty(int levelNumber) const;
    /// For three stars.
    virtual int GetCompletionTurns(const LevelSettingsStruct& settings) const
    {
        return RoundUp(GetExactTurns(settings));
    }

    bool IsUnlocked() const { return !_lockedByDefault || CurrentProgress() >= _requiedLevelsForUnlock; }
    /// Levels won in the world that has to be played before this one.
    int CurrentProgress() const;
    int RequiredLevelsForUnlock() const { return _requiedLevelsForUnlock; }

    static void Describe(engine::TypeDescription<AWorldDefinitionPreset>& type);

protected:
    float GetExactTurns(const LevelSettingsStruct& settings) const;
    /// At least one turn, and no more than a player's best result can hold.
    static int RoundUp(float turns);

private:
    void PrepareGenerator(const LevelSettingsStruct& settings, const Biomes& preferredBiomes) const;

    bool _lockedByDefault = false;
    std::int32_t _requiredWorldForUnlock = 0;
    std::int32_t _requiedLevelsForUnlock = 20;
};

class BasicWorldPreset : public AWorldDefinitionPreset
{
};

/// With lakes, rivers and ponds.
class WaterWorldPreset : public AWorldDefinitionPreset
{
public:
    int GetCompletionTurns(const LevelSettingsStruct& settings) const override;
};

} // namespace skarn
