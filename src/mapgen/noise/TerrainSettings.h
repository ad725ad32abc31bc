#pragma once

#include "engine/base/Ref.h"
#include "mapgen/noise/NoiseSettings.h"

#include <vector>

namespace vexa
{

struct NoiseLayer
{
    bool Enabled = true;
    /// Shows only where the first layer is high.
    bool UseFirstLayerAsMask = false;
    engine::Ref<ABaseNoiseSettings> NoiseSettings;

    /// Null when the layer has no settings.
    std::unique_ptr<INoiseFilter> GetNoiseFilter(std::int32_t seed) const;

    static void Describe(engine::TypeDescription<NoiseLayer>& type);
};

/// Gives the height of the land at any point of the map's plane. Reads its settings as long as it lives.
class TerrainNoiseGenerator
{
public:
    /// Throws when a layer has no settings.
    TerrainNoiseGenerator(const std::vector<NoiseLayer>& layers, std::int32_t seed);

    float CalculateHeight(const glm::vec3& point) const;

private:
    struct Layer
    {
        std::unique_ptr<INoiseFilter> Filter;
        bool UseFirstLayerAsMask;
    };

    std::unique_ptr<INoiseFilter> _first;
    bool _firstEnabled = false;
    /// The enabled ones behind the first.
    std::vector<Layer> _further;
};

/// Layers of noise that make a land together.
class TerrainSettings : public engine::Asset
{
public:
    std::int32_t Seed = 1234;
    std::vector<NoiseLayer> NoiseLayers;

    TerrainNoiseGenerator GetGenerator() const { return GetGenerator(Seed); }
    TerrainNoiseGenerator GetGenerator(std::int32_t customSeed) const { return {NoiseLayers, customSeed}; }

    /// Gives every layer settings of its own, so that a change does not reach others that use the same.
    void CreateNoiseSettingsCopies();

    static void Describe(engine::TypeDescription<TerrainSettings>& type);

private:
    std::vector<std::unique_ptr<ABaseNoiseSettings>> _copies;
};

} // namespace vexa
