#pragma once

#include "mapgen/data/MapGenerationResult.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"
#include "mapgen/graph/ThreadedJobTriggerNode.h"
#include "mapgen/nodes/cities/CityRecords.h"

namespace vexa
{

/// Puts the cities on the best cells, apart from each other. The players take turns.
class CityPickerNode : public ThreadedJobTriggerNode<TexturePreviewTriggerNode<std::vector<MapGeneratedCity>>>
{
public:
    CityPickerNode();

    int MinCitiesSpacing = 2;

    /// In the order in which they are placed.
    static std::vector<const CityValueMap*> GetCitiesToSpawn(const std::vector<CityValueMap>& maps);
    static std::vector<MapGeneratedCity> PickCities(const std::vector<CityValueMap>& maps, int spacing);

    static void Describe(engine::TypeDescription<CityPickerNode>& type);

protected:
    std::function<std::vector<MapGeneratedCity>()> PrepareJob() override;
    std::shared_ptr<TextureColorData> OnRequestTextureColorData() const override;

private:
    /// For the picture.
    Shared<HeightMap> _firstMap;
};

} // namespace vexa
