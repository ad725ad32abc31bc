#include "mapgen/nodes/GenerateBiomeMapNode.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/MathHelper.h"

#include <cmath>

namespace vexa
{

/// Where the water ends and the hills begin.
struct GenerateBiomeMapNode::Land
{
    float WaterLimit = 0;
    float HillsLimit = 1;

    /// From 0 at the shore to 1.
    float Altitude(float height) const { return height > WaterLimit ? (height - WaterLimit) / (1 - WaterLimit) : 0; }
};

namespace
{

/// Two to four regions that fill a map, cut by tilted lines.
class Regions
{
public:
    Regions(Size size, int count, float tilt)
        : _isWide(size.Width > size.Height), _count(count), _tilt(tilt), _halfWidth(size.Width / 2),
          _halfHeight(size.Height / 2), _thirdWidth((size.Width + 2) / 3), _thirdHeight((size.Height + 2) / 3)
    {
    }

    int At(int x, int y) const
    {
        if (_count == 2)
            return _isWide ? x >= _halfWidth + Tilted(y - _halfHeight) : y >= _halfHeight + Tilted(x - _halfWidth);
        if (_count == 4)
        {
            const int column = x >= _halfWidth + Tilted(y - _halfWidth);
            const int row = y >= _halfHeight + Tilted(_halfHeight - x);
            return 2 * column + row;
        }
        // One third of the longer side, and the rest cut across.
        if (_isWide)
        {
            const int first = _thirdWidth + Tilted(y - _halfHeight);
            return x < first ? 0 : y < _halfHeight + Tilted(first + _halfHeight - x) ? 1 : 2;
        }
        const int first = _thirdHeight + Tilted(x - _thirdHeight);
        return y < first ? 0 : x < _halfWidth + Tilted(_halfWidth - y + first) ? 1 : 2;
    }

private:
    int Tilted(int distance) const { return static_cast<int>(std::nearbyint(_tilt * static_cast<float>(distance))); }

    bool _isWide;
    int _count;
    float _tilt;
    int _halfWidth;
    int _halfHeight;
    int _thirdWidth;
    int _thirdHeight;
};

} // namespace

GenerateBiomeMapNode::GenerateBiomeMapNode() : TexturePreviewTriggerNode("BiomeMapData")
{
    AddInput<Shared<HeightMap>>("BiomeHeightMap");
    AddInput<TerrainMapData>("SourceTerrainMap");
    AddInput<std::vector<MapObjectPresetLimit>>("MapObjPresetLimits");
    AddInput<std::int32_t>("Seed");
}

std::optional<BiomeMapData> GenerateBiomeMapNode::Compute()
{
    Shared<HeightMap> biomeHeights;
    TerrainMapData terrain;
    std::vector<MapObjectPresetLimit> limits;
    if (!Pull("BiomeHeightMap", biomeHeights) || !Pull("SourceTerrainMap", terrain) ||
        !AreOfOneSize(*terrain.TerrainMap, *biomeHeights) || !Pull("MapObjPresetLimits", limits))
        return {};
    return BiomeMapData{GenerateBiomes(*biomeHeights, terrain, limits, PullSeed(Seed))};
}

Shared<BiomeMap> GenerateBiomeMapNode::GenerateBiomes(const HeightMap& biomeHeights, const TerrainMapData& terrain,
                                                      const std::vector<MapObjectPresetLimit>& limits,
                                                      std::int32_t seed) const
{
    engine::Random random(seed);
    const float tilt = static_cast<float>(random.Next(-65, 65)) / 100;

    Land land;
    for (const MapObjectPresetLimit& limit : limits)
    {
        if (limit.Preset == WaterMapObject)
            land.WaterLimit = limit.Limit;
        else if (limit.Preset == HillsMapObject)
            land.HillsLimit = limit.Limit;
    }

    const int cells = biomeHeights.Length();
    const int regionCount = cells <= 160 ? 2 : cells <= 320 ? 3 : 4;
    const engine::Ref<BiomeTilePreset> candidates[] = {BiomesSettings.DeadLandBiome, BiomesSettings.RockyBiome,
                                                       BiomesSettings.SnowBiome,     BiomesSettings.DesertBiome,
                                                       BiomesSettings.GrassBiome,    BiomesSettings.RedBiome};
    std::vector<engine::Ref<BiomeTilePreset>> biomes;
    // One draw more than there are regions: the cells' jitter below follows it.
    RandomIndexEnumerator order(static_cast<int>(std::size(candidates)), random);
    while (order.MoveNext() && static_cast<int>(biomes.size()) < regionCount)
        biomes.push_back(candidates[order.Current()]);

    const Regions regions(terrain.TerrainMap->GetSize(), regionCount, tilt);
    auto result = std::make_shared<BiomeMap>(biomeHeights.GetSize(), biomeHeights.HexGridType);
    for (int i = 0; i < cells; ++i)
    {
        const float height = (*terrain.HeightMap)[i];
        if (GenerateFromTerrain)
        {
            (*result)[i] = BiomeOfClimate(land, height, biomeHeights[i]);
            continue;
        }
        Position2D cell = result->IndexToPosition(i);
        cell.x += random.Next(-1, 1);
        cell.y += random.Next(-1, 1);
        (*result)[i] = land.Altitude(height) == 0 ? BiomesSettings.WaterBiome
                                                  : biomes[static_cast<std::size_t>(regions.At(cell.x, cell.y))];
    }
    return result;
}

engine::Ref<BiomeTilePreset> GenerateBiomeMapNode::BiomeOfClimate(const Land& land, float height, float chance) const
{
    const BiomeSettings& biomes = BiomesSettings;
    const float belowHills = std::min(height, land.HillsLimit);
    const float altitude = land.Altitude(height);
    const float temperature =
        (1 - belowHills / land.HillsLimit) * (1 - TemperatureRandomness) + chance * TemperatureRandomness;
    const float humidity = (1 - altitude) * (1 - HumidityRandomness) + (1 - chance) * HumidityRandomness;

    if (altitude == 0 && biomes.WaterBiome)
        return biomes.WaterBiome;
    if (1 - altitude > 0.95f && temperature > 0.2f && biomes.BeachBiome)
        return biomes.BeachBiome;
    if (temperature < 0.3f && humidity < 0.5f && biomes.RockyBiome)
        return biomes.RockyBiome;
    if (temperature < 0.3f && humidity > 0.5f && biomes.SnowBiome)
        return biomes.SnowBiome;
    if (temperature > 0.4f && humidity < 0.7f && biomes.DesertBiome)
        return biomes.DesertBiome;
    if (belowHills == land.HillsLimit)
        return biomes.RockyBiome;
    return altitude == 0 ? biomes.WaterBiome : biomes.GrassBiome;
}

void GenerateBiomeMapNode::BiomeSettings::Describe(engine::TypeDescription<BiomeSettings>& type)
{
    type.Field("RedBiome", &BiomeSettings::RedBiome);
    type.Field("SnowBiome", &BiomeSettings::SnowBiome);
    type.Field("DesertBiome", &BiomeSettings::DesertBiome);
    type.Field("RockyBiome", &BiomeSettings::RockyBiome);
    type.Field("DeadLandBiome", &BiomeSettings::DeadLandBiome);
    type.Field("GrassBiome", &BiomeSettings::GrassBiome);
    type.Field("WaterBiome", &BiomeSettings::WaterBiome);
    type.Field("BeachBiome", &BiomeSettings::BeachBiome);
}

void GenerateBiomeMapNode::Describe(engine::TypeDescription<GenerateBiomeMapNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Seed", &GenerateBiomeMapNode::Seed);
    type.Field("BiomesSettings", &GenerateBiomeMapNode::BiomesSettings);
    type.Field("HillsMapObject", &GenerateBiomeMapNode::HillsMapObject);
    type.Field("WaterMapObject", &GenerateBiomeMapNode::WaterMapObject);
    type.Field("HumidityRandomness", &GenerateBiomeMapNode::HumidityRandomness);
    type.Field("TemperatureRandomness", &GenerateBiomeMapNode::TemperatureRandomness);
    type.Field("GenerateFromTerrain", &GenerateBiomeMapNode::GenerateFromTerrain);
}

} // namespace vexa
