#include "mapgen/MapgenTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "mapgen/nodes/cities/CityFilterNodes.h"
#include "mapgen/nodes/cities/CityPickerNode.h"
#include "mapgen/nodes/cities/CityPositionEvaluateNode.h"
#include "mapgen/nodes/cities/CityValueIncreaseNode.h"
#include "mapgen/nodes/ConditionalObjectsGenerationNode.h"
#include "mapgen/nodes/ExportNodes.h"
#include "mapgen/nodes/GenerateBiomeMapNode.h"
#include "mapgen/nodes/HeightMapMaskNode.h"
#include "mapgen/nodes/HeightToLayerNodes.h"
#include "mapgen/nodes/HexPositionGeneratorNode.h"
#include "mapgen/nodes/HistogramLimitsRedistributionNode.h"
#include "mapgen/nodes/InputNodes.h"
#include "mapgen/nodes/MapObjectWeightsNode.h"
#include "mapgen/nodes/ReplaceTerrainBasedOnNeighboursNode.h"
#include "mapgen/nodes/SkarnCharacterGenerationNode.h"
#include "mapgen/preview/HexMapImage.h"
#include "mapgen/preview/ShowMapPreview.h"
#include "mapgen/SkarnMapObstaclePreset.h"
#include "mapgen/SkarnNodeMapGenerator.h"

namespace vexa
{

namespace
{

void RegisterEnums(engine::TypeRegistry& types)
{
    types.AddEnum<StampChangeAction>("StampChangeAction",
                                     {{"PropagateToAllOutputs", StampChangeAction::PropagateToAllOutputs},
                                      {"DoNotPropagate", StampChangeAction::DoNotPropagate},
                                      {"Custom", StampChangeAction::Custom}});
    types.AddEnum<MapTopography>("MapTopography", {{"Rect", MapTopography::Rect}, {"Hex", MapTopography::Hex}});
    types.AddEnum<ScalingMode>("ScalingMode", {{"FitIn1x1Resolution", ScalingMode::FitIn1x1Resolution},
                                               {"ClampSmallerSizeAt1", ScalingMode::ClampSmallerSizeAt1},
                                               {"CustomInnerRadius", ScalingMode::CustomInnerRadius},
                                               {"CustomOuterRadius", ScalingMode::CustomOuterRadius}});
    types.AddEnum<MaskEffect>("MaskEffect", {{"NoEffect", MaskEffect::NoEffect},
                                             {"Constant", MaskEffect::Constant},
                                             {"Multiplication", MaskEffect::Multiplication},
                                             {"Addition", MaskEffect::Addition}});
    using ReplacementType = ObjectReplacement::ReplacementType;
    types.AddEnum<ReplacementType>("ReplacementType",
                                   {{"Count", ReplacementType::Count}, {"Ratio", ReplacementType::Ratio}});
    using skarn::WaterObstacleType;
    types.AddEnum<WaterObstacleType>("WaterObstacleType", {{"center", WaterObstacleType::center},
                                                           {"river", WaterObstacleType::river},
                                                           {"riverLake", WaterObstacleType::riverLake},
                                                           {"squares", WaterObstacleType::squares}});
}

void RegisterNodes(engine::TypeRegistry& types)
{
    types.Add<SeedNode>("SeedNode");
    types.Add<MapSettingsNode>("MapSettingsNode");
    types.Add<NoiseSettingsNode>("NoiseSettingsNode");
    types.Add<MapObjectsNode>("MapObjectsNode");
    types.Add<ConditionalReplacements>("ConditionalReplacements");
    types.Add<skarn::BiomeSettingsNode>("BiomeSettingsNode");
    types.Add<skarn::HeroInputNode>("HeroInputNode");
    types.Add<skarn::SpecialObjectSettingsNode>("SpecialObjectSettingsNode");

    types.Add<MapObjectWeightsNode>("MapObjectWeightsNode");
    types.Add<HexPositionGeneratorNode>("HexPositionGeneratorNode");
    types.Add<HeightMapNode>("HeightMapNode");
    types.Add<HeightMapMaskNode>("HeightMapMaskNode");
    types.Add<HistogramLimitsRedistributionNode>("HistogramLimitsRedistributionNode");
    types.Add<HeightToTerrainMapNode>("HeightToTerrainMapNode");
    types.Add<HeightToBiomeMapNode>("HeightToBiomeMapNode");
    types.Add<HeightToObjectPresetMapNode>("HeightToObjectPresetMapNode");
    types.Add<GenerateBiomeMapNode>("GenerateBiomeMapNode");
    types.Add<ReplaceTerrainBasedOnNeighboursNode>("ReplaceTerrainBasedOnNeighboursNode");
    types.Add<skarn::SkarnWaterGenerationNode>("SkarnWaterGenerationNode");
    types.Add<skarn::SkarnCharacterGenerationNode>("SkarnCharacterGenerationNode");
    types.Add<ConditionalObjectsGenerationNode>("ConditionalObjectsGenerationNode");

    types.Add<CityPositionEvaluateNode>("CityPositionEvaluateNode");
    types.Add<CityPickerNode>("CityPickerNode");
    types.Add<CityFilterForObjectMapNode>("CityFilterForObjectMapNode");
    types.Add<CityFilterForTerrainMapNode>("CityFilterForTerrainMapNode");
    types.Add<CityValueIncreaseNode>("CityValueIncreaseNode");

    types.Add<TerrainExportNode>("TerrainExportNode");
    types.Add<BiomeExportNode>("BiomeExportNode");
    types.Add<ObjectMapExportNode>("ObjectMapExportNode");
    types.Add<CitiesExportNode>("CitiesExportNode");
    types.Add<TilePositionExportNode>("TilePositionExportNode");
    types.Add<PreviewTextureExportNode>("PreviewTextureExportNode");
}

} // namespace

void RegisterMapgenTypes(engine::TypeRegistry& types)
{
    RegisterEnums(types);
    types.AddAbstract<ABaseNoiseSettings>("ABaseNoiseSettings");
    types.Add<SimpleNoiseSettings>("SimpleNoiseSettings");
    types.Add<RigidNoiseSettings>("RigidNoiseSettings");
    types.Add<TerrainSettings>("TerrainSettings");
    types.Add<CityGeneratorSettings>("CityGeneratorSettings");
    types.Add<skarn::SkarnBiomePreset>("SkarnBiomePreset");
    types.Add<skarn::SkarnMapObstaclePreset>("SkarnMapObstaclePreset");
    RegisterNodes(types);
    types.Add<NodeMapGenerator>("NodeMapGenerator");
    types.Add<skarn::SkarnNodeMapGenerator>("SkarnNodeMapGenerator");
    types.Add<HexMapImage>("HexMapImage");
    types.Add<MapPreviewLoader>("MapPreviewLoader");
    types.Add<ShowMapPreview>("ShowMapPreview");
}

} // namespace vexa
