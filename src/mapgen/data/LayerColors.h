#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/data/TextureColorData.h"

namespace vexa
{

/// What a picture shows where there is nothing.
constexpr engine::Color32 MissingColor{255, 0, 255, 255};

/// From black at 0 to white at 1.
std::shared_ptr<TextureColorData> ColorsOf(const Shared<HeightMap>& heights);

// Each preset has its colour. Of the things on a cell the first one counts.

std::shared_ptr<TextureColorData> ColorsOf(const TerrainMapData& terrain);
std::shared_ptr<TextureColorData> ColorsOf(const BiomeMapData& biomes);
std::shared_ptr<TextureColorData> ColorsOf(const Shared<ObjectMap>& objects);

} // namespace vexa
