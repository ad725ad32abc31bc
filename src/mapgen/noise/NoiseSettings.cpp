/*
 * Turns noise settings into filters that give a height of land at a point. Both kinds share one
 * loop that samples the same noise at rising or falling frequencies, and differ only in the
 * function that shapes each sample before it is added. A filter refers to the settings that
 * created it, while its noise is fixed by the seed at creation.
 */
#include "mapgen/noise/NoiseSettings.h"

#include "engine/describe/TypeDescription.h"
#include "mapgen/noise/Noise.h"

#include <algorithm>
#include <cmath>

namespace vexa
{

namespace
{

template <class Settings>
class NoiseFilter : public INoiseFilter
{
public:
    NoiseFilter(const Settings& settings, std::int32_t seed) : _settings(settings), _noise(seed) {}

protected:
    /// Adds up the layers; `layer` makes one of the noise at its point.
    template <class Layer>
    float Stack(const glm::vec3& point, Layer layer) const
    {
        // With a BaseRoughness of 1, a Roughness of 2 and a Persistence of 0.5, three layers are
        // read at frequencies 1, 2 and 4 and weigh 1, 0.5 and 0.25. `layer` is called once for
        // each, in that order, which a shaping function with memory relies on.
        float value = 0;
        float frequency = _settings.BaseRoughness;
        float amplitude = 1;
        for (int i = 0; i < _settings.NumLayers; ++i)
        {
            value += layer(_noise.Evaluate(point * frequency + _settings.Center)) * amplitude;
            frequency *= _settings.Roughness;
            amplitude *= _settings.Persistence;
        }
        // The floor is cut before scaling, so Strength does not move the line below which the land
        // is flat.
        return std::max(0.0f, value - _settings.MinValue) * _settings.Strength;
    }

    // A reference, so later changes to the settings show in the next evaluation.
    const Settings& _settings;

private:
    Noise _noise;
};

class SimpleNoiseFilter : public NoiseFilter<SimpleNoiseSettings>
{
public:
    using NoiseFilter::NoiseFilter;

    float Evaluate(const glm::vec3& point) const override
    {
        // Brings noise from about -1 to 1 into about 0 to 1, so layers raise the land rather than
        // dig into it.
        return Stack(point, [](float noise) { return (noise + 1) * 0.5f; });
    }
};

class RigidNoiseFilter : public NoiseFilter<RigidNoiseSettings>
{
public:
    using NoiseFilter::NoiseFilter;

    float Evaluate(const glm::vec3& point) const override
    {
        // Starts afresh for each point and is carried from layer to layer by the function below.
        float weight = 1;
        return Stack(point,
                     [&](float noise)
                     {
                         float ridge = 1 - std::abs(noise);
                         ridge = ridge * ridge * weight;
                         // Noise of 0.5 gives a ridge of 0.25, and with a multiplier of 0.8 the
                         // next layer weighs only 0.2: detail gathers on high ridges and fades in
                         // valleys.
                         weight = std::clamp(ridge * _settings.WeightMultiplier, 0.0f, 1.0f);
                         return ridge;
                     });
    }
};

} // namespace

// The filter follows the seed passed in; the Seed field of the settings is not read here.
std::unique_ptr<INoiseFilter> SimpleNoiseSettings::CreateNoiseFilter(std::int32_t seed) const
{
    return std::make_unique<SimpleNoiseFilter>(*this, seed);
}

std::unique_ptr<INoiseFilter> RigidNoiseSettings::CreateNoiseFilter(std::int32_t seed) const
{
    return std::make_unique<RigidNoiseFilter>(*this, seed);
}

void ABaseNoiseSettings::Describe(engine::TypeDescription<ABaseNoiseSettings>& type)
{
    type.Field("Seed", &ABaseNoiseSettings::Seed);
    type.Field("Strength", &ABaseNoiseSettings::Strength);
    type.Field("NumLayers", &ABaseNoiseSettings::NumLayers);
    type.Field("BaseRoughness", &ABaseNoiseSettings::BaseRoughness);
    type.Field("Roughness", &ABaseNoiseSettings::Roughness);
    type.Field("Persistence", &ABaseNoiseSettings::Persistence);
    type.Field("Center", &ABaseNoiseSettings::Center);
    type.Field("MinValue", &ABaseNoiseSettings::MinValue);
}

void RigidNoiseSettings::Describe(engine::TypeDescription<RigidNoiseSettings>& type)
{
    type.Extends<ABaseNoiseSettings>();
    type.Field("WeightMultiplier", &RigidNoiseSettings::WeightMultiplier);
}

} // namespace vexa
