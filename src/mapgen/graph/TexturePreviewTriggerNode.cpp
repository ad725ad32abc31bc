#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace vexa
{

TexturePreviewTriggerNode::TexturePreviewTriggerNode()
{
    AddOutput<TextureColorData>("PreviewTextureData");
}

std::any TexturePreviewTriggerNode::GetValue(const engine::GraphPort& port)
{
    return port.Name() == "PreviewTextureData" ? GetPreviewTextureColorData() : ResultTriggerNode::GetValue(port);
}

std::shared_ptr<TextureColorData> TexturePreviewTriggerNode::GetPreviewTextureColorData()
{
    return UpdateData(PortName()) ? OnRequestTextureColorData() : nullptr;
}

} // namespace vexa
