#pragma once

#include "mapgen/data/LayerColors.h"
#include "mapgen/graph/ResultTriggerNode.h"

namespace vexa
{

/// A node that can also show its result as a picture, at the output "PreviewTextureData".
template <class T>
class TexturePreviewTriggerNode : public ResultTriggerNode<T>
{
public:
    std::any GetValue(const engine::GraphPort& port) override
    {
        return port.Name() == "PreviewTextureData" ? std::any(GetPreviewTextureColorData())
                                                   : ResultTriggerNode<T>::GetValue(port);
    }

    /// Brings the node up to date and draws its result; null when it has none.
    std::shared_ptr<TextureColorData> GetPreviewTextureColorData()
    {
        return this->UpdateData({}) ? OnRequestTextureColorData() : nullptr;
    }

protected:
    explicit TexturePreviewTriggerNode(std::string port) : ResultTriggerNode<T>(std::move(port))
    {
        this->template AddOutput<std::shared_ptr<TextureColorData>>("PreviewTextureData");
    }

    /// Draws the result, which is there. A node whose result is no layer of the map does it in its own way.
    virtual std::shared_ptr<TextureColorData> OnRequestTextureColorData() const
    {
        if constexpr (requires { ColorsOf(this->Result()); })
            return ColorsOf(this->Result());
        else
            return nullptr;
    }
};

} // namespace vexa
