#pragma once

#include "engine/base/Color.h"
#include "engine/graphics/ARenderer.h"

namespace vexa
{

struct RendererHelper
{
    static constexpr const char* DefaultColorPropertyName = "_Color";

    /// Tints one renderer; its material and its other own values stay.
    static void SetPerRendererColor(engine::ARenderer& renderer, const engine::Color& color)
    {
        renderer.Properties().SetColor(DefaultColorPropertyName, color);
    }
};

} // namespace vexa
