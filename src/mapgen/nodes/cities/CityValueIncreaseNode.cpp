/*
 * Works on a copy of the object map, one city after another, in two rounds. First each minimum
 * amount tops up its own ring by count; then both rings are weighed together, and additional
 * objects go in while value is missing. A local helper keeps references to the map copy, the
 * ground and the value table for the whole run, so what one city receives is visible to the cities
 * after it. The goals are not guaranteed: each pass puts at most one object on a cell and ends
 * quietly when the cells run out.
 */
#include "mapgen/nodes/cities/CityValueIncreaseNode.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/MathHelper.h"

namespace vexa
{

namespace
{

/// The things on the map, the ground below them, and the chance that decides where more of them go.
class Filler
{
public:
    using Restrictions = CityValueIncreaseNode::Restrictions;

    // Keeps references to the first three arguments, so they must outlive it.
    Filler(ObjectMap& objects, const PresetMap& terrain, const std::vector<MapObjectValue>& values, std::int32_t seed)
        : _objects(objects), _terrain(terrain), _values(values), _random(seed)
    {
    }

    /// Those of the cells that lie on the map.
    template <std::size_t N>
    std::vector<int> CellsAround(Position2D centre, const std::array<CubeCoordinates, N>& steps) const
    {
        std::vector<int> cells;
        // A step that leads off the map gives a negative index and is dropped, so a city at the
        // edge simply gets fewer cells.
        for (const CubeCoordinates& step : steps)
            if (const int cell = _terrain.IndexOf(_terrain.ToCube(centre) + step); cell >= 0)
                cells.push_back(cell);
        return cells;
    }

    // Takes its own copy of the cells, because it strikes some out and the caller needs the full
    // ring again.
    void TryToSpawnObject(const CityValueIncreaseNode::MinimalAmount& amount, std::vector<int> cells)
    {
        // Comes before the counting, so an object on a cell without ground does not count towards
        // the minimum.
        std::erase_if(cells, [this](int cell) { return !_terrain[cell]; });
        // What already stands there counts: with a Minimum of 3 and one matching object, 2 are
        // still needed.
        int needed = amount.Minimum;
        for (const int cell : cells)
            for (const auto& object : _objects[cell])
                for (const auto& rule : amount.AvailableMapObjectPresets)
                    needed -= rule->MapObject == object;

        for (const int cell : MathHelper::RandomItemEnumerate(cells, _random))
        {
            if (needed < 1)
                return;
            // The comparison is worth 1 when something was placed and 0 when nothing fits, so a
            // blocked cell leaves the need as it was.
            needed -= PutFirstThatFits(cell, amount.AvailableMapObjectPresets, _random) != nullptr;
        }
    }

    // Goes over the cells once in random order. With 5 missing and objects worth 2 each, the need
    // runs 5, 3, 1, -1 and three cells are filled, so the goal may be overshot by less than the
    // last object's value. A cell where nothing fits, or an object without a listed value, lowers
    // the need by 0.
    void GenerateObjectsOfValue(const std::vector<int>& cells, const Restrictions& rules, float missing)
    {
        for (const int cell : MathHelper::RandomItemEnumerate(cells, _random))
        {
            if (missing <= 0)
                return;
            missing -= ValueOf(PutFirstThatFits(cell, rules, MathHelper::SharedRandom()));
        }
    }

    float ValueOf(const std::vector<int>& cells) const
    {
        float sum = 0;
        for (const int cell : cells)
            for (const auto& object : _objects[cell])
                sum += ValueOf(object.Get());
        return sum;
    }

private:
    float ValueOf(const AMapObjectPreset* object) const
    {
        // Objects are matched by identity, and the first entry wins if one is listed twice.
        const auto value = std::ranges::find(_values, object, [](const auto& each) { return each.MapObject.Get(); });
        // Null is tested apart, because it would otherwise match an entry whose own reference is
        // empty.
        return !object || value == _values.end() ? 0 : value->Value;
    }

    /// Tries the things in random order. Null when none may stand there.
    const AMapObjectPreset* PutFirstThatFits(int cell, const Restrictions& rules, engine::Random& random)
    {
        // The test sees everything put on the cell so far, and a fitting object is added at once,
        // so each placement can affect the next test.
        for (const auto& rule : MathHelper::RandomItemEnumerate(rules, random))
            if (rule->CanBeSpawnedOnTile(_terrain[cell].Get(), _objects[cell]))
            {
                _objects[cell].push_back(rule->MapObject);
                return rule->MapObject.Get();
            }
        return nullptr;
    }

    ObjectMap& _objects;
    const PresetMap& _terrain;
    const std::vector<MapObjectValue>& _values;
    engine::Random _random;
};

} // namespace

CityValueIncreaseNode::CityValueIncreaseNode() : TexturePreviewTriggerNode("ResultObjectMap")
{
    AddInput<Shared<ObjectMap>>("ObjectMap");
    AddInput<TerrainMapData>("TerrainMap");
    AddInput<std::vector<MapGeneratedCity>>("GeneratedCities");
    AddInput<std::int32_t>("Seed");
}

std::optional<Shared<ObjectMap>> CityValueIncreaseNode::Compute()
{
    const std::int32_t seed = PullSeed(Seed);
    Shared<ObjectMap> objects;
    std::vector<MapGeneratedCity> cities;
    TerrainMapData terrain;
    // The sizes are compared last, since that reads through the pointers the pulls fill. They must
    // agree because cell indices found on the terrain are used on the objects as well.
    if (!Pull("ObjectMap", objects) || !Pull("GeneratedCities", cities) || !Pull("TerrainMap", terrain) ||
        !AreOfOneSize(*objects, *terrain.TerrainMap))
        return {};
    return GenerateObjectsAroundCities(*objects, *terrain.TerrainMap, cities, seed);
}

Shared<ObjectMap> CityValueIncreaseNode::GenerateObjectsAroundCities(const ObjectMap& objects, const PresetMap& terrain,
                                                                     const std::vector<MapGeneratedCity>& cities,
                                                                     std::int32_t seed) const
{
    auto result = objects.GetCopy();
    // Without settings the table is empty and everything is worth 0, so the whole MinimumValue
    // counts as missing. The table has to stay alive as long as the filler that refers to it.
    const std::vector<MapObjectValue> values = AdditionSettings.CityGeneratorSettings
                                                   ? AdditionSettings.CityGeneratorSettings->Data.MapObjectValues
                                                   : std::vector<MapObjectValue>();
    Filler filler(*result, terrain, values, seed);
    for (const MapGeneratedCity& city : cities)
    {
        std::vector<int> near = filler.CellsAround(city.OffsetPosition, CubeCoordinates::BaseDirectionVectors);
        const std::vector<int> far =
            filler.CellsAround(city.OffsetPosition, CubeCoordinates::LengthTwoDirectionVectors);
        // The minimum amounts come before the weighing, so that the objects they add count towards
        // the value.
        for (const MinimalAmount& amount : AdditionSettings.MinimumAmountsNear)
            filler.TryToSpawnObject(amount, near);
        for (const MinimalAmount& amount : AdditionSettings.MinimumAmountsFar)
            filler.TryToSpawnObject(amount, far);
        // From here on `near` holds both rings; joining them earlier would let the near minimums
        // spill into the far ring.
        near.insert(near.end(), far.begin(), far.end());
        // With a MinimumValue of 10 and rings already worth 7.5, objects for 2.5 more are wanted.
        const float missing = static_cast<float>(AdditionSettings.MinimumValue) - filler.ValueOf(near);
        if (missing > 0)
            filler.GenerateObjectsOfValue(near, AdditionSettings.AdditionalObjects, missing);
    }
    return result;
}

// Ties each quoted name to a member; renaming the member alone leaves the quoted name as it is.
void CityValueIncreaseNode::MinimalAmount::Describe(engine::TypeDescription<MinimalAmount>& type)
{
    type.Field("AvailableMapObjectPresets", &MinimalAmount::AvailableMapObjectPresets);
    type.Field("Minimum", &MinimalAmount::Minimum);
}

void CityValueIncreaseNode::Settings::Describe(engine::TypeDescription<Settings>& type)
{
    type.Field("CityGeneratorSettings", &Settings::CityGeneratorSettings);
    type.Field("MinimumAmountsNear", &Settings::MinimumAmountsNear);
    type.Field("MinimumAmountsFar", &Settings::MinimumAmountsFar);
    type.Field("MinimumValue", &Settings::MinimumValue);
    type.Field("AdditionalObjects", &Settings::AdditionalObjects);
}

void CityValueIncreaseNode::Describe(engine::TypeDescription<CityValueIncreaseNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Seed", &CityValueIncreaseNode::Seed);
    type.Field("AdditionSettings", &CityValueIncreaseNode::AdditionSettings);
}

} // namespace vexa
