#pragma once

#include "engine/base/Color.h"
#include "engine/graphics/Sprite.h"
#include "hexmap/presets/BiomeTilePreset.h"

namespace skarn
{

/// A biome that a level can choose: how it is shown, and what gives meshes its colours while a wave runs over them.
class SkarnBiomePreset : public vexa::BiomeTilePreset
{
public:
    SkarnBiomePreset() { MakeModifications(); }

    /// The button of its move: as it stands, held down, and while it can't be used.
    engine::Ref<engine::Sprite> BiomeIcon;
    engine::Ref<engine::Sprite> ChosenIcon;
    engine::Ref<engine::Sprite> DisabledIcon;
    engine::Ref<engine::Sprite> BiomeWorldIcon;
    /// One of its levels, seen from the side.
    engine::Ref<engine::Sprite> HeightIcon;
    /// Of the light in which its land comes into view.
    engine::Color RevealColor;

    const engine::Color& BiomeColor() const { return Color; }

    void SetTextureParams(const glm::vec2& offset, const glm::vec2& scale, int offsetIndex) override;

    // One object each for everybody; the last one as a copy for pieces that lie at this height.

    const std::shared_ptr<const vexa::MeshUVScaleModification>& GetMeshUVScaleModification() const
    {
        return _meshUVScaleModification;
    }
    const std::shared_ptr<const vexa::MeshUV2Modification>& GetMeshUV2Modification() const
    {
        return _meshUV2Modification;
    }
    const std::shared_ptr<const vexa::MeshUV1AndUV2Modification>& GetMeshUV1UV2Modification() const
    {
        return _meshUV1AndUV2Modification;
    }
    std::shared_ptr<const vexa::MeshUV123Modification> GetMeshUV123Modification(float yOffset) const
    {
        return _meshUV123Modification->CopyWithYOffset(yOffset);
    }

    static void Describe(engine::TypeDescription<SkarnBiomePreset>& type);

private:
    void MakeModifications();

    std::shared_ptr<const vexa::MeshUVScaleModification> _meshUVScaleModification;
    std::shared_ptr<const vexa::MeshUV2Modification> _meshUV2Modification;
    std::shared_ptr<const vexa::MeshUV1AndUV2Modification> _meshUV1AndUV2Modification;
    std::shared_ptr<const vexa::MeshUV123Modification> _meshUV123Modification;
};

} // namespace skarn
