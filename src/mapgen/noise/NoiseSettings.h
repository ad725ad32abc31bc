#pragma once

#include "engine/content/Asset.h"

#include <cstdint>
#include <glm/vec3.hpp>
#include <memory>

namespace vexa
{

/// Hills of one character: noise stacked in layers.
class INoiseFilter
{
public:
    virtual ~INoiseFilter() = default;
    virtual float Evaluate(const glm::vec3& point) const = 0;
};

/// How noise is stacked. Each further layer is finer and weaker than the one before.
class ABaseNoiseSettings : public engine::Asset
{
public:
    std::int32_t Seed = 1234;
    float Strength = 1;
    int NumLayers = 1;
    /// How close together the hills of the first layer stand.
    float BaseRoughness = 1;
    /// How much closer they stand in each further layer.
    float Roughness = 2;
    /// How much of its strength a layer leaves to the next.
    float Persistence = 0.5f;
    /// Another part of the endless hills.
    glm::vec3 Center{0};
    /// What lies below is flat.
    float MinValue = 0;

    /// Reads these settings as long as it lives.
    virtual std::unique_ptr<INoiseFilter> CreateNoiseFilter(std::int32_t seed) const = 0;

    static void Describe(engine::TypeDescription<ABaseNoiseSettings>& type);
};

/// Rolling hills.
class SimpleNoiseSettings : public ABaseNoiseSettings
{
public:
    std::unique_ptr<INoiseFilter> CreateNoiseFilter(std::int32_t seed) const override;
};

/// Sharp ridges, which are rougher the higher they are.
class RigidNoiseSettings : public ABaseNoiseSettings
{
public:
    float WeightMultiplier = 0.8f;

    std::unique_ptr<INoiseFilter> CreateNoiseFilter(std::int32_t seed) const override;

    static void Describe(engine::TypeDescription<RigidNoiseSettings>& type);
};

} // namespace vexa
