/*
 * Places cities greedily on value maps, one map per definition. PrepareJob copies the inputs into
 * a job, GetCitiesToSpawn puts the wanted cities into turn order, and PickCities gives each the
 * best cell still free. The first map is also kept in the node, because the picture needs its
 * size.
 */
#include "mapgen/nodes/cities/CityPickerNode.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

CityPickerNode::CityPickerNode() : ThreadedJobTriggerNode("Cities")
{
    AddInput<std::vector<CityValueMap>>("CityValueMaps");
}

std::function<std::vector<MapGeneratedCity>()> CityPickerNode::PrepareJob()
{
    std::vector<CityValueMap> maps;
    if (!Pull("CityValueMaps", maps) || maps.empty())
        return {};
    _firstMap = maps.front().ValueMap;
    // The job owns its maps and does not capture the node, so it depends on no member while it
    // runs.
    return [maps = std::move(maps), spacing = MinCitiesSpacing] { return PickCities(maps, spacing); };
}

std::vector<const CityValueMap*> CityPickerNode::GetCitiesToSpawn(const std::vector<CityValueMap>& maps)
{
    std::vector<int> counts;
    for (const CityValueMap& map : maps)
    {
        const Amount& amount = map.PlayerCityDefinition.Amount;
        const auto cells = static_cast<float>(map.ValueMap->Length());
        // A relative amount is a share of the cells: 0.02 on 400 cells gives 8 cities. An absolute
        // one is the number itself.
        const float count = amount.Value() * (amount.Type == AmountType::Relative ? cells : 1);
        // There is at most one city on a cell.
        counts.push_back(count > 0 ? static_cast<int>(std::min(count, cells)) : 0);
    }

    std::vector<const CityValueMap*> cities;
    // Each pass takes one city from every map with some left: counts 3 and 1 give A, B, A, A. A
    // pass that adds nothing ends the loop.
    for (bool anyLeft = true; anyLeft;)
    {
        anyLeft = false;
        for (std::size_t i = 0; i < maps.size(); ++i)
            if (counts[i]-- > 0)
            {
                // Points into the caller's vector, which must stay alive and unchanged while the
                // list is in use.
                cities.push_back(&maps[i]);
                anyLeft = true;
            }
    }
    return cities;
}

std::vector<MapGeneratedCity> CityPickerNode::PickCities(const std::vector<CityValueMap>& maps, int spacing)
{
    std::vector<MapGeneratedCity> cities;
    const HexValueMap<float>& first = *maps.front().ValueMap;
    if (first.Length() == 0)
        return cities;
    // The mask is sized by the first map and used on the others, so all maps must have the same
    // size.
    HexMapMask taken(first.GetSize(), first.HexGridType);
    for (const CityValueMap* map : GetCitiesToSpawn(maps))
    {
        const MapEntry<float> best = taken.GetMaskedMaxValue(*map->ValueMap);
        // Only a positive value counts, which also keeps out the cells marked as forbidden. The
        // first city without such a free cell ends the placing for the whole queue.
        if (!(best.Value > 0) || taken.GetValueAt(best.X, best.Y))
            break;
        const PlayerCityDefinition& definition = map->PlayerCityDefinition;
        const CubeCoordinates centre = first.ToCube(best.Position());
        cities.push_back({definition.CityPreset, best.Position(), definition.PlayerNumber, definition.Level,
                          first.GetCoordsOnRadius(centre, definition.CityLandRadius), definition.EditorColor});
        // Spacing 2 blocks everything up to distance 3, so the next city is at least 4 steps away.
        taken.SetOnSpiral(centre, spacing + 1, true);
    }
    return cities;
}

std::shared_ptr<TextureColorData> CityPickerNode::OnRequestTextureColorData() const
{
    auto colors = TextureColorData::Of(*_firstMap, [](float) { return engine::Color32(0, 0, 0); });
    const auto paint = [&](Position2D cell, engine::Color32 color)
    {
        if (_firstMap->IsPositionValid(cell.x, cell.y))
            colors->SetColorAt(cell.x, cell.y, color);
    };
    for (const MapGeneratedCity& city : Result())
    {
        for (const Position2D cell : city.CityLand)
            paint(cell, MissingColor);
        // Painted after the land, so that a city's own land cannot cover its colour.
        paint(city.OffsetPosition, city.EditorColor);
    }
    return colors;
}

void CityPickerNode::Describe(engine::TypeDescription<CityPickerNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("MinCitiesSpacing", &CityPickerNode::MinCitiesSpacing);
}

} // namespace vexa
