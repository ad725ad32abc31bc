#pragma once

#include "hexmap/presets/AMapObjectPreset.h"
#include "meshes/modifications/MeshModifications.h"

#include <glm/vec2.hpp>

namespace vexa
{

/// What a cell looks like: a biome has its own part of the texture that all cells share.
class BiomeTilePreset : public AMapObjectPreset
{
public:
    bool UVModificationEnabled = false;

    /// Where the biome's part lies in the shared texture, and how large it is, as shares of the whole.
    const glm::vec2& TextureOffset() const { return _textureOffset; }
    const glm::vec2& TextureScale() const { return _textureScale; }
    /// Tells the parts apart.
    int OffsetIndex() const { return _offsetIndex; }
    virtual void SetTextureParams(const glm::vec2& offset, const glm::vec2& scale, int offsetIndex);
    /// Gives a mesh the biome's colours.
    const std::shared_ptr<const MeshUVModification>& GetMeshUVModification() const;

    static void Describe(engine::TypeDescription<BiomeTilePreset>& type);

private:
    glm::vec2 _textureOffset{0};
    glm::vec2 _textureScale{0};
    int _offsetIndex = 0;
    mutable std::shared_ptr<const MeshUVModification> _meshUVModification;
};

} // namespace vexa
