#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/data/TextureColorData.h"

namespace vexa
{

/// What a picture shows where there is nothing.
constexpr engine::Color32 MissingColor{255, 0, 255, 255};

template <class Preset>
engine::Color32 ColorOfPreset(const engine::Ref<Preset>& preset)
{
    return preset ? engine::Color32(preset->Color) : MissingColor;
}

/// Of the first thing on a cell.
inline engine::Color32 ColorOfObjects(const PresetList& objects)
{
    return objects.empty() ? MissingColor : ColorOfPreset(objects.front());
}

} // namespace vexa
