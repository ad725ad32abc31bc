#pragma once

namespace vexa
{

/// Marks the service that knows the presets of a level's map.
class IMapGeneratorPresets
{
public:
    virtual ~IMapGeneratorPresets() = default;
};

} // namespace vexa
