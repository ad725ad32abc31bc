#pragma once

#include "hexmap/coordinates/HexSize.h"
#include "hexmap/presets/BiomeTextureSettings.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/TriggerNode.h"
#include "mapgen/IMapObjectRegister.h"
#include "mapgen/noise/TerrainSettings.h"
#include "mapgen/positions/MapTypeSettings.h"

namespace vexa
{

// What a designer or a level hands to the generator. Each node gives its settings at its output.

/// Where chance comes from. A generation sets the seed of those that are called "global".
class SeedNode : public InputTriggerNode
{
public:
    SeedNode() { AddOutput<std::int32_t>("Seed"); }

    std::string SeedID = "global";
    std::int32_t Seed = 0;

    std::any GetValue(const engine::GraphPort&) override { return Seed; }

    static void Describe(engine::TypeDescription<SeedNode>& type);
};

/// The shape of the map, and how it stands in the world.
class MapSettingsNode : public InputTriggerNode
{
public:
    MapSettingsNode() { AddOutput<vexa::MapTypeSettings>("MapTypeSettings"); }

    vexa::MapTypeSettings MapTypeSettings;
    vexa::HexSize HexSize;
    /// From one height to the next, in world units.
    float TerrainHeightOffset = 0;
    engine::Ref<vexa::BiomeTextureSettings> BiomeTextureSettings;

    std::any GetValue(const engine::GraphPort&) override { return MapTypeSettings; }

    static void Describe(engine::TypeDescription<MapSettingsNode>& type);
};

class NoiseSettingsNode : public InputTriggerNode
{
public:
    NoiseSettingsNode() { AddOutput<engine::Ref<TerrainSettings>>("Settings"); }

    engine::Ref<TerrainSettings> Settings;

    std::any GetValue(const engine::GraphPort&) override { return Settings; }

    static void Describe(engine::TypeDescription<NoiseSettingsNode>& type);
};

class MapObjectsNode : public InputTriggerNode, public IMapObjectRegister
{
public:
    MapObjectsNode() { AddOutput<PresetList>("MapObjectPresets"); }

    PresetList MapObjects;

    std::any GetValue(const engine::GraphPort&) override { return MapObjects; }
    void VisitMapObjectPresets(engine::FunctionRef<void(AMapObjectPreset&)> visit) const override;

    static void Describe(engine::TypeDescription<MapObjectsNode>& type);
};

class ConditionalReplacements : public InputTriggerNode
{
public:
    // The output is misspelt in every graph that uses it.
    ConditionalReplacements() { AddOutput<std::vector<ObjectReplacement>>("ConsditionalReplacementsOutput"); }

    std::vector<ObjectReplacement> ConditionalReplacementsList;

    std::any GetValue(const engine::GraphPort&) override { return ConditionalReplacementsList; }

    static void Describe(engine::TypeDescription<ConditionalReplacements>& type);
};

} // namespace vexa
