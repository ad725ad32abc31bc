#include "mapgen/SkarnBiomePreset.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

void SkarnBiomePreset::Describe(engine::TypeDescription<SkarnBiomePreset>& type)
{
    type.Extends<BiomeTilePreset>();
    type.Field("BiomeIcon", &SkarnBiomePreset::BiomeIcon);
    type.Field("ChosenIcon", &SkarnBiomePreset::ChosenIcon);
    type.Field("DisabledIcon", &SkarnBiomePreset::DisabledIcon);
    type.Field("BiomeWorldIcon", &SkarnBiomePreset::BiomeWorldIcon);
    type.Field("HeightIcon", &SkarnBiomePreset::HeightIcon);
    type.Field("RevealColor", &SkarnBiomePreset::RevealColor);
    type.AfterRead(&SkarnBiomePreset::MakeModifications);
}

void SkarnBiomePreset::SetTextureParams(const glm::vec2& offset, const glm::vec2& scale, int offsetIndex)
{
    BiomeTilePreset::SetTextureParams(offset, scale, offsetIndex);
    MakeModifications();
}

void SkarnBiomePreset::MakeModifications()
{
    const glm::vec2 &scale = TextureScale(), &offset = TextureOffset();
    _meshUVScaleModification = std::make_shared<vexa::MeshUVScaleModification>(scale, offset, OffsetIndex());
    _meshUV2Modification = std::make_shared<vexa::MeshUV2Modification>();
    _meshUV1AndUV2Modification = std::make_shared<vexa::MeshUV1AndUV2Modification>(scale, offset);
    _meshUV123Modification = std::make_shared<vexa::MeshUV123Modification>(scale, offset, 0.0f);
}

} // namespace skarn
