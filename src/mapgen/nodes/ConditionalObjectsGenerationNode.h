#pragma once

#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"
#include "mapgen/graph/ThreadedJobTriggerNode.h"
#include "mapgen/IMapObjectRegister.h"

namespace vexa
{

/// Scatters things over a map: each rule says what, how much of it, and where it may stand.
class ConditionalObjectsGenerationNode : public ThreadedJobTriggerNode<TexturePreviewTriggerNode<Shared<ObjectMap>>>,
                                         public IMapObjectRegister
{
public:
    ConditionalObjectsGenerationNode();

    /// Counts when the input "Seed" gives none.
    std::int32_t Seed = 0;
    /// Those of the input "AdditionalReplacementsData" follow them.
    std::vector<ObjectReplacement> Replacements;

    void VisitMapObjectPresets(engine::FunctionRef<void(AMapObjectPreset&)> visit) const override;

    /// Adds the things to `destination`. Each rule sees what those before it have put there.
    static void ReplaceObjects(const PresetMap& terrain, ObjectMap& destination,
                               const std::vector<ObjectReplacement>& rules, std::int32_t seed);

    static void Describe(engine::TypeDescription<ConditionalObjectsGenerationNode>& type);

protected:
    /// The result holds what stands on the map at "DestinationMapObjectsData" as well. That map stays as it was: when
    /// only the rules change, things do not pile up on it.
    std::function<Shared<ObjectMap>()> PrepareJob() override;
};

} // namespace vexa
