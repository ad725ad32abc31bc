#include "hexmap/presets/BiomeTilePreset.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void BiomeTilePreset::SetTextureParams(const glm::vec2& offset, const glm::vec2& scale, int offsetIndex)
{
    _textureOffset = offset;
    _textureScale = scale;
    _offsetIndex = offsetIndex;
}

void BiomeTilePreset::Describe(engine::TypeDescription<BiomeTilePreset>& type)
{
    type.Extends<AMapObjectPreset>();
    type.Field("UVModificationEnabled", &BiomeTilePreset::UVModificationEnabled);
    type.Field("TextureOffset", &BiomeTilePreset::_textureOffset);
    type.Field("TextureScale", &BiomeTilePreset::_textureScale);
    type.Field("OffsetIndex", &BiomeTilePreset::_offsetIndex);
}

} // namespace vexa
