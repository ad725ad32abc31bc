#pragma once

#include "hexmap/presets/MapObjectPreset.h"
#include "mapgen/data/MapLayers.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace skarn
{

/// Puts the hero on a cell and marks the land around it, of the same height and biome, as owned from the start.
class SkarnCharacterGenerationNode : public vexa::TexturePreviewTriggerNode<vexa::Shared<vexa::ObjectMap>>
{
public:
    SkarnCharacterGenerationNode();

    /// Counts when the input "Seed" gives none.
    std::int32_t Seed = 0;
    /// Marks the owned cells.
    engine::Ref<vexa::MapObjectPreset> OwnedLandPreset;
    /// Where the hero may stand.
    engine::Ref<vexa::MapObjectRestrictionPreset> HeroRestrictionPreset;

    /// When the hero may stand nowhere there is none, and cell (0, 0) is owned.
    vexa::Shared<vexa::ObjectMap> PlaceHero(const vexa::PresetMap& terrain, const vexa::BiomeMap& biomes,
                                            const engine::Ref<vexa::MapObjectPreset>& hero, std::int32_t seed) const;

    static void Describe(engine::TypeDescription<SkarnCharacterGenerationNode>& type);

protected:
    std::optional<vexa::Shared<vexa::ObjectMap>> Compute() override;
};

} // namespace skarn
