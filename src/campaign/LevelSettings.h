#pragma once

#include "mapgen/data/PresetRules.h"
#include "mapgen/nodes/SkarnWaterGenerationNode.h"
#include "mapgen/positions/MapTypeSettings.h"

namespace skarn
{

/// All that makes one level: its map, and how many moves give three stars.
struct LevelSettingsStruct
{
    vexa::MapTypeSettings MapTypeSettings;
    /// Within its world, from 0.
    std::int32_t LevelNumber = 0;
    std::int32_t Seed = 0;
    std::int32_t NumberOfBiomes = 0;
    std::int32_t NumberOfHeights = 0;
    /// CompletionTurns is the designer's, not worked out.
    bool OverrideCompletionTurns = false;
    std::int32_t CompletionTurns = 0;
    std::vector<vexa::ObjectReplacement> SpecialObjects;
    float DifficultyMod = 0;
    bool WaterObstaclesEnabled = false;
    skarn::WaterObstacleType WaterObstacleType = skarn::WaterObstacleType::center;

    static void Describe(engine::TypeDescription<LevelSettingsStruct>& type);
};

enum class ModificationType : std::int32_t
{
    Override = 0,
    Addition = 1,
    Multiplication = 2
};

enum class Rounding : std::int32_t
{
    Ceil = 0,
    Closest = 1,
    Floor = 2
};

/// Another number, or a change of the one that is there.
struct IntModifier
{
    ModificationType Type = ModificationType::Override;
    std::int32_t NewValue = 0;
    float Modifier = 0;
    skarn::Rounding Rounding = skarn::Rounding::Ceil;

    std::int32_t GetModifiedValue(std::int32_t value) const;

    static void Describe(engine::TypeDescription<IntModifier>& type);

private:
    std::int32_t GetRoundedValue(float value) const;
};

enum class ObjectModificationType : std::int32_t
{
    NoChange = 0,
    Override = 1,
    Add = 2
};

/// How a page's levels differ from those that they are made from.
struct BaseModification
{
    bool ModifyBiomes = false;
    IntModifier BiomesMod;
    bool ModifyHeights = false;
    IntModifier HeightsMod;
    bool ModifyX = false;
    IntModifier Width;
    bool ModifyY = false;
    IntModifier Height;
    ObjectModificationType ModificationType = ObjectModificationType::NoChange;
    std::vector<vexa::ObjectReplacement> SpecialObjects;

    void Apply(LevelSettingsStruct& settings) const;

    static void Describe(engine::TypeDescription<BaseModification>& type);
};

/// The same for a single level of the page.
struct LevelModification
{
    std::int32_t LevelNumber = 0;
    bool OverrideSeed = false;
    std::int32_t NewSeed = 0;
    bool OverrideCompletionTurns = false;
    std::int32_t NewCompletionTurns = 0;
    BaseModification Modification;

    void Apply(LevelSettingsStruct& settings) const;

    static void Describe(engine::TypeDescription<LevelModification>& type);
};

} // namespace skarn
