/*
 * Rates cells as city sites, with one value map for each definition. PrepareJob copies the
 * settings into a job that calls EvaluateCityPositions per definition. That method first sums up
 * what the objects on each cell are worth, then gives each allowed cell the total of the two rings
 * around it. Forbidden cells keep a hugely negative mark.
 */
#include "mapgen/nodes/cities/CityPositionEvaluateNode.h"

#include "engine/describe/TypeDescription.h"

#include <limits>

namespace vexa
{

namespace
{

// One match is enough to rule a cell out, whether it is the ground or one of the objects on it.
bool CanBeSpawnedHere(const AMapObjectPreset* terrain, const PresetList& objects, const PresetList& forbidden)
{
    const auto isForbidden = [&](const auto& preset)
    { return std::ranges::any_of(forbidden, [&](const auto& each) { return each == preset; }); };
    return !isForbidden(terrain) && std::ranges::none_of(objects, isForbidden);
}

// Repeats add up on both sides: two equal objects worth 3 give 6, and so does one object with two
// entries of 3. Objects without an entry add nothing.
float ValueOf(const PresetList& objects, const std::vector<MapObjectValue>& values)
{
    float sum = 0;
    for (const auto& object : objects)
        for (const MapObjectValue& value : values)
            if (value.MapObject == object)
                sum += value.Value;
    return sum;
}

} // namespace

CityPositionEvaluateNode::CityPositionEvaluateNode() : ThreadedJobTriggerNode("CityValueMaps")
{
    AddInput<TerrainMapData>("SourceTerrainMap");
    AddInput<Shared<ObjectMap>>("SourceMapObjectsData");
}

std::function<std::vector<CityValueMap>()> CityPositionEvaluateNode::PrepareJob()
{
    TerrainMapData terrain;
    Shared<ObjectMap> objects;
    // Terrain and objects are read with the same cell index, so their sizes must agree.
    if (!Pull("SourceTerrainMap", terrain) || !Pull("SourceMapObjectsData", objects) ||
        !AreOfOneSize(*terrain.TerrainMap, *objects))
        return {};
    // Captures copies of the locals and settings but not the node, so later changes to its fields
    // do not reach a running job.
    return [=, definitions = PlayerCityDefinitions, normalize = Normalize]
    {
        std::vector<CityValueMap> maps;
        for (const PlayerCityDefinition& definition : definitions)
            maps.push_back(
                {definition, std::make_shared<HeightMap>(EvaluateCityPositions(
                                 *terrain.TerrainMap, *objects, definition.CityGeneratorSettings->Data, normalize))});
        return maps;
    };
}

HeightMap CityPositionEvaluateNode::EvaluateCityPositions(const PresetMap& terrain, const ObjectMap& objects,
                                                          const CityGeneratorSettingsData& settings, bool normalize)
{
    // What each cell is worth to its neighbours is the same for all of them.
    std::vector<float> worth;
    // Computed once per cell here, since the rings of up to 18 cells overlap and would repeat the
    // same sums.
    for (int i = 0; i < objects.Length(); ++i)
        worth.push_back(ValueOf(objects[i], settings.MapObjectValues));

    HeightMap result(terrain.GetSize(), terrain.HexGridType);
    const int border = settings.MinDistanceFromBorder;
    // Starts at 0, so negative totals never become the best. Normalising divides by it: totals 2
    // and 8 become 0.25 and 1.
    float best = 0;
    for (int i = 0; i < result.Length(); ++i)
    {
        const Position2D cell = result.IndexToPosition(i);
        // Set before the checks, so a cell that is skipped keeps this mark.
        result[i] = std::numeric_limits<float>::lowest();
        // A border of 2 on a width of 10 leaves columns 2 to 7.
        if (cell.x < border || cell.x >= result.Width() - border || cell.y < border ||
            cell.y >= result.Height() - border ||
            !CanBeSpawnedHere(terrain[i].Get(), objects[i], settings.CanNotSpawnOn))
            continue;
        float value = 0;
        const auto add = [&](const CubeCoordinates& step)
        {
            const int neighbour = result.IndexOf(result.ToCube(cell) + step);
            // Ring cells outside the map have a negative index and add nothing, so sites near the
            // edge have fewer cells to gain from. The cell's own objects do not count.
            if (neighbour >= 0)
                value += worth[static_cast<std::size_t>(neighbour)];
        };
        std::ranges::for_each(CubeCoordinates::BaseDirectionVectors, add);
        std::ranges::for_each(CubeCoordinates::LengthTwoDirectionVectors, add);
        result[i] = value;
        best = std::max(best, value);
    }
    // Without any good cell there is nothing to compare with.
    if (normalize && best > 0)
        for (int i = 0; i < result.Length(); ++i)
            result[i] /= best;
    // Normalising divides the forbidden cells too. They stay below zero, so test the sign and do
    // not compare with the exact lowest float.
    return result;
}

std::shared_ptr<TextureColorData> CityPositionEvaluateNode::OnRequestTextureColorData() const
{
    // Without definitions there is no first map to draw.
    return Result().empty() ? nullptr : ColorsOf(Result().front().ValueMap);
}

void CityPositionEvaluateNode::Describe(engine::TypeDescription<CityPositionEvaluateNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("PlayerCityDefinitions", &CityPositionEvaluateNode::PlayerCityDefinitions);
    type.Field("Normalize", &CityPositionEvaluateNode::Normalize);
}

} // namespace vexa
