#pragma once

#include "hexmap/presets/SpawnRestrictions.h"

#include <vector>

namespace vexa
{

/// A preset and the height up to which it reaches.
struct MapObjectPresetLimit
{
    engine::Ref<AMapObjectPreset> Preset;
    float Limit = 0;
};

/// A preset and its share of the map, compared with those of the others.
struct MapObjectPresetWeight
{
    engine::Ref<AMapObjectPreset> MapObjectPreset;
    float Weight = 0;

    static void Describe(engine::TypeDescription<MapObjectPresetWeight>& type);
};

enum class MaskEffect : std::int32_t
{
    NoEffect = 0,
    Constant = 1,
    Multiplication = 2,
    Addition = 3
};

/// How a height is changed.
struct MaskDefinition
{
    MaskEffect Effect = MaskEffect::NoEffect;
    float Value = 0;

    float ApplyMaskEffect(float height) const;

    static void Describe(engine::TypeDescription<MaskDefinition>& type);
};

/// How heights are changed where the ground is a certain preset.
struct MapObjectPresetMask : MaskDefinition
{
    engine::Ref<AMapObjectPreset> MapObjectPreset;

    static void Describe(engine::TypeDescription<MapObjectPresetMask>& type);
};

/// A thing to put on the map, where it may stand, and how many of it.
struct ObjectReplacement
{
    enum class ReplacementType : std::int32_t
    {
        Count = 0,
        Ratio = 1
    };

    engine::Ref<MapObjectRestrictionPreset> NewPreset;
    ReplacementType ReplacementBy = ReplacementType::Count;
    std::int32_t Count = 0;
    /// A share of all cells.
    float Ratio = 0;

    static void Describe(engine::TypeDescription<ObjectReplacement>& type);
};

} // namespace vexa
