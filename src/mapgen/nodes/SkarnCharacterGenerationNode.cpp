/*
 * Draws a cell for the hero and grows the owned land from there. Compute gives no result unless
 * both maps, the hero and the two presets are there; PlaceHero then fills a new object map. It
 * first draws cells until the restriction accepts one, then runs a breadth-first fill over
 * neighbours of the same terrain and biome.
 */
#include "mapgen/nodes/SkarnCharacterGenerationNode.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/MathHelper.h"

namespace skarn
{

using engine::Ref;

SkarnCharacterGenerationNode::SkarnCharacterGenerationNode() : TexturePreviewTriggerNode("ResultingObjectMap")
{
    AddInput<vexa::TerrainMapData>("SourceHeightsMap");
    AddInput<vexa::BiomeMapData>("SourceBiomeMap");
    AddInput<Ref<vexa::MapObjectPreset>>("HeroInputPreset");
    AddInput<std::int32_t>("Seed");
}

std::optional<vexa::Shared<vexa::ObjectMap>> SkarnCharacterGenerationNode::Compute()
{
    vexa::TerrainMapData terrain;
    vexa::BiomeMapData biomes;
    Ref<vexa::MapObjectPreset> hero;
    // The sizes can be compared only after both maps are pulled, and must agree because PlaceHero
    // uses one cell index for both.
    if (!Pull("SourceHeightsMap", terrain) || !Pull("SourceBiomeMap", biomes) ||
        !AreOfOneSize(*terrain.TerrainMap, *biomes.BiomeMap) || !Pull("HeroInputPreset", hero) || !OwnedLandPreset ||
        !HeroRestrictionPreset)
        return {};
    return PlaceHero(*terrain.TerrainMap, *biomes.BiomeMap, hero, PullSeed(Seed));
}

vexa::Shared<vexa::ObjectMap> SkarnCharacterGenerationNode::PlaceHero(const vexa::PresetMap& terrain,
                                                                      const vexa::BiomeMap& biomes,
                                                                      const Ref<vexa::MapObjectPreset>& hero,
                                                                      std::int32_t seed) const
{
    auto result = std::make_shared<vexa::ObjectMap>(terrain.GetSize(), terrain.HexGridType);
    // An empty map has no cell 0, which the fill below would otherwise start from.
    if (result->Length() == 0)
        return result;

    // These values stand if no cell is accepted: the fill then starts at cell 0 and spreads only
    // to neighbours whose terrain and biome equal the empty references.
    int start = 0;
    Ref<vexa::AMapObjectPreset> startTile;
    Ref<vexa::BiomeTilePreset> startBiome;
    engine::Random random(seed);
    vexa::RandomIndexEnumerator cells(terrain.Length(), random);
    while (cells.MoveNext())
    {
        const int cell = cells.Current();
        if (!HeroRestrictionPreset->CanBeSpawnedOnTile(terrain[cell].Get(), {}))
            continue;
        (*result)[cell].push_back(hero);
        start = cell;
        startTile = terrain[cell];
        startBiome = biomes[cell];
        break;
    }

    std::vector<bool> visited(static_cast<std::size_t>(terrain.Length()));
    std::vector<int> region;
    const auto own = [&](int cell)
    {
        // Marked on entry and not when its neighbours are looked at, so a cell that touches
        // several owned cells joins the region once and gets one land preset.
        visited[static_cast<std::size_t>(cell)] = true;
        region.push_back(cell);
        (*result)[cell].push_back(OwnedLandPreset);
    };
    own(start);
    // The region is also the queue: own() appends to it while this loop runs. An index survives
    // the growth of the vector, an iterator would not.
    for (std::size_t i = 0; i < region.size(); ++i)
    {
        const vexa::CubeCoordinates from = terrain.ToCube(region[i]);
        for (const vexa::CubeCoordinates& step : vexa::CubeCoordinates::BaseDirectionVectors)
        {
            // A negative index means that the step leaves the map. It has to be ruled out before
            // visited is read.
            const int cell = terrain.IndexOf(from + step);
            if (cell >= 0 && !visited[static_cast<std::size_t>(cell)] && terrain[cell] == startTile &&
                biomes[cell] == startBiome)
                own(cell);
        }
    }
    return result;
}

void SkarnCharacterGenerationNode::Describe(engine::TypeDescription<SkarnCharacterGenerationNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Seed", &SkarnCharacterGenerationNode::Seed);
    type.Field("OwnedLandPreset", &SkarnCharacterGenerationNode::OwnedLandPreset);
    type.Field("HeroRestrictionPreset", &SkarnCharacterGenerationNode::HeroRestrictionPreset);
}

} // namespace skarn
