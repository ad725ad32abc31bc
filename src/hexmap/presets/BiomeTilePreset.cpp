#include "hexmap/presets/BiomeTilePreset.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void BiomeTilePreset::SetTextureParams(const glm::vec2& offset, const glm::vec2& scale, int offsetIndex)
{
    _textureOffset = offset;
    _textureScale = scale;
    _offsetIndex = offsetIndex;
    _meshUVModification = nullptr;
}

const std::shared_ptr<const MeshUVModification>& BiomeTilePreset::GetMeshUVModification() const
{
    if (!_meshUVModification)
        _meshUVModification = std::make_shared<MeshUVModification>(_textureScale, _textureOffset, _offsetIndex);
    return _meshUVModification;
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
