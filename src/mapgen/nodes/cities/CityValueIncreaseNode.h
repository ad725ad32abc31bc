#pragma once

#include "mapgen/data/MapGenerationResult.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"
#include "mapgen/nodes/cities/CityRecords.h"

namespace engine
{
class Random;
}

namespace vexa
{

/// Adds things around each city until it has enough of them.
class CityValueIncreaseNode : public TexturePreviewTriggerNode<Shared<ObjectMap>>
{
public:
    using Restrictions = std::vector<engine::Ref<MapObjectRestrictionPreset>>;

    /// So many of these things, of any kind in the list.
    struct MinimalAmount
    {
        Restrictions AvailableMapObjectPresets;
        std::int32_t Minimum = 0;

        static void Describe(engine::TypeDescription<MinimalAmount>& type);
    };

    struct Settings
    {
        /// Says what things are worth.
        engine::Ref<vexa::CityGeneratorSettings> CityGeneratorSettings;
        /// In the ring beside the city, and in the one behind it.
        std::vector<MinimalAmount> MinimumAmountsNear;
        std::vector<MinimalAmount> MinimumAmountsFar;
        /// Of everything in both rings.
        std::int32_t MinimumValue = 0;
        /// Raise that value.
        Restrictions AdditionalObjects;

        static void Describe(engine::TypeDescription<Settings>& type);
    };

    CityValueIncreaseNode();

    /// Counts when the input "Seed" gives none.
    std::int32_t Seed = 0;
    Settings AdditionSettings;

    Shared<ObjectMap> GenerateObjectsAroundCities(const ObjectMap& objects, const PresetMap& terrain,
                                                  const std::vector<MapGeneratedCity>& cities, std::int32_t seed) const;

    static void Describe(engine::TypeDescription<CityValueIncreaseNode>& type);

protected:
    std::optional<Shared<ObjectMap>> Compute() override;
};

} // namespace vexa
