#pragma once

#include "engine/graphics/Sprite.h"
#include "hexmap/presets/BiomeTilePreset.h"

namespace skarn
{

/// A biome that a level can choose.
class SkarnBiomePreset : public vexa::BiomeTilePreset
{
public:
    /// The button of its move: as it stands, held down, and while it can't be used.
    engine::Ref<engine::Sprite> BiomeIcon;
    engine::Ref<engine::Sprite> ChosenIcon;
    engine::Ref<engine::Sprite> DisabledIcon;
    engine::Ref<engine::Sprite> BiomeWorldIcon;
    /// One of its levels, seen from the side.
    engine::Ref<engine::Sprite> HeightIcon;
    /// Of the light in which its land comes into view.
    engine::Color RevealColor;

    static void Describe(engine::TypeDescription<SkarnBiomePreset>& type);
};

} // namespace skarn
