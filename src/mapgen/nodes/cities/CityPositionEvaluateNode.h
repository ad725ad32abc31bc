#pragma once

#include "mapgen/graph/TexturePreviewTriggerNode.h"
#include "mapgen/graph/ThreadedJobTriggerNode.h"
#include "mapgen/nodes/cities/CityRecords.h"

namespace vexa
{

/// Finds out how good each cell is for a city: by what lies in the two rings around it.
class CityPositionEvaluateNode : public ThreadedJobTriggerNode<TexturePreviewTriggerNode<std::vector<CityValueMap>>>
{
public:
    CityPositionEvaluateNode();

    std::vector<PlayerCityDefinition> PlayerCityDefinitions;
    /// The best cell is worth 1.
    bool Normalize = true;

    /// Cells where no city can be have the lowest value there is.
    static HeightMap EvaluateCityPositions(const PresetMap& terrain, const ObjectMap& objects,
                                           const CityGeneratorSettingsData& settings, bool normalize);

    static void Describe(engine::TypeDescription<CityPositionEvaluateNode>& type);

protected:
    std::function<std::vector<CityValueMap>()> PrepareJob() override;
    std::shared_ptr<TextureColorData> OnRequestTextureColorData() const override;
};

} // namespace vexa
