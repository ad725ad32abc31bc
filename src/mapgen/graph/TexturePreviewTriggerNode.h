#pragma once

#include "mapgen/data/TextureColorData.h"
#include "mapgen/graph/ResultTriggerNode.h"

namespace vexa
{

/// A node that can also show its result as a picture, at the output "PreviewTextureData".
class TexturePreviewTriggerNode : public ResultTriggerNode
{
public:
    std::any GetValue(const engine::GraphPort& port) override;

    /// Brings the node up to date and draws its result; null when it has none.
    std::shared_ptr<TextureColorData> GetPreviewTextureColorData();

protected:
    TexturePreviewTriggerNode();

    /// Null without a result.
    virtual std::shared_ptr<TextureColorData> OnRequestTextureColorData() const = 0;
};

} // namespace vexa
