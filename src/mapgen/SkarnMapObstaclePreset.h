#pragma once

#include "hexmap/presets/TerrainTilePreset.h"

namespace skarn
{

/// Ground that nobody can ever own, such as water.
class SkarnMapObstaclePreset : public vexa::TerrainTilePreset
{
};

} // namespace skarn
