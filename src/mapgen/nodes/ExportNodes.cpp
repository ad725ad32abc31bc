#include "mapgen/nodes/ExportNodes.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

std::shared_ptr<engine::Texture>
PreviewTextureExportNode::GetOrUpdateTexture(std::shared_ptr<engine::Texture> destination)
{
    const std::shared_ptr<TextureColorData> colors = Get();
    if (!colors)
        return nullptr;
    colors->BaseColor = HexBaseColor;
    return colors->UploadToTexture(DrawHexMap, DrawHexMapShadow, std::move(destination));
}

void ObjectMapExportNode::Describe(engine::TypeDescription<ObjectMapExportNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("ObjectMapID", &ObjectMapExportNode::ObjectMapID);
}

void PreviewTextureExportNode::Describe(engine::TypeDescription<PreviewTextureExportNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Enabled", &PreviewTextureExportNode::Enabled);
    type.Field("ID", &PreviewTextureExportNode::ID);
    type.Field("DrawHexMap", &PreviewTextureExportNode::DrawHexMap);
    type.Field("DrawHexMapShadow", &PreviewTextureExportNode::DrawHexMapShadow);
    type.Field("HexBaseColor", &PreviewTextureExportNode::HexBaseColor);
}

} // namespace vexa
