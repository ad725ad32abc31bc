/*
 * Builds a height function from a list of noise layers and sums them at a point. The first layer
 * has a double role, as land of its own and as a mask that later layers are multiplied with, so it
 * is kept apart from the rest.
 */
#include "mapgen/noise/TerrainSettings.h"

#include "engine/content/Content.h"
#include "engine/describe/TypeDescription.h"

#include <stdexcept>

namespace vexa
{

TerrainNoiseGenerator::TerrainNoiseGenerator(const std::vector<NoiseLayer>& layers, std::int32_t seed)
{
    for (const NoiseLayer& layer : layers)
    {
        // The first one may mask others, so it is needed even when it is switched off itself.
        const bool isFirst = &layer == &layers.front();
        // Leaves before the settings are looked at, so a disabled later layer may lack them, while
        // the first layer must have them even when disabled.
        if (!layer.Enabled && !isFirst)
            continue;
        auto filter = layer.GetNoiseFilter(seed);
        if (!filter)
            throw std::invalid_argument("A noise layer has no settings");
        if (isFirst)
        {
            _first = std::move(filter);
            _firstEnabled = layer.Enabled;
        }
        else
            _further.push_back({std::move(filter), layer.UseFirstLayerAsMask});
    }
}

float TerrainNoiseGenerator::CalculateHeight(const glm::vec3& point) const
{
    // Without layers the land is flat.
    if (!_first)
        return 0;
    const float first = _first->Evaluate(point);
    float height = _firstEnabled ? first : 0;
    // If the first layer gives 0.5 and a masked one 0.4, the masked one adds 0.2; where the first
    // is 0, it adds nothing.
    for (const Layer& layer : _further)
        height += layer.Filter->Evaluate(point) * (layer.UseFirstLayerAsMask ? first : 1);
    return height;
}

std::unique_ptr<INoiseFilter> NoiseLayer::GetNoiseFilter(std::int32_t seed) const
{
    return NoiseSettings ? NoiseSettings->CreateNoiseFilter(seed) : nullptr;
}

void TerrainSettings::CreateNoiseSettingsCopies()
{
    // Two layers that share settings get a copy each. The layers only refer to the copies, which
    // `_copies` owns; their addresses hold when that list grows. A second call copies the copies
    // and keeps the earlier ones alive.
    for (NoiseLayer& layer : NoiseLayers)
        if (layer.NoiseSettings)
            layer.NoiseSettings =
                _copies.emplace_back(engine::Content::Get().Copy<ABaseNoiseSettings>(*layer.NoiseSettings)).get();
}

void NoiseLayer::Describe(engine::TypeDescription<NoiseLayer>& type)
{
    type.Field("Enabled", &NoiseLayer::Enabled);
    type.Field("UseFirstLayerAsMask", &NoiseLayer::UseFirstLayerAsMask);
    type.Field("NoiseSettings", &NoiseLayer::NoiseSettings);
}

void TerrainSettings::Describe(engine::TypeDescription<TerrainSettings>& type)
{
    type.Field("Seed", &TerrainSettings::Seed);
    type.Field("NoiseLayers", &TerrainSettings::NoiseLayers);
}

} // namespace vexa
