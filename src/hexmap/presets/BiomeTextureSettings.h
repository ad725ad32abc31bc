#pragma once

#include "engine/graphics/Texture.h"
#include "foundation/values/ValueTypes.h"
#include "hexmap/coordinates/CubeCoordinates.h"
#include "hexmap/presets/BiomeTilePreset.h"

namespace vexa
{

struct BiomeTextureOffset
{
    engine::Ref<BiomeTilePreset> BiomePreset;
    /// Column and row in the atlas.
    Position2D Offset;

    static void Describe(engine::TypeDescription<BiomeTextureOffset>& type);
};

/// Which part of one texture belongs to which biome.
class BiomeTextureSettings : public engine::Asset
{
public:
    engine::Ref<engine::Texture> AtlasTexture;
    /// Of one biome's part, in texels.
    Size BiomeSubTextureSize;
    std::vector<BiomeTextureOffset> BiomeOffsets;

    /// Tells every biome its part.
    void ApplySettingsToTilePresets() const;

    static void Describe(engine::TypeDescription<BiomeTextureSettings>& type);
};

} // namespace vexa
