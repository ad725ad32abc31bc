#pragma once

#include "effects/materials/BlendModes.h"

namespace pellmore
{

/// The materials and shaders that all dynamic materials share. Nobody changes them.
class SharedMaterial
{
public:
    using MaterialRef = engine::Ref<engine::Material>;
    using ShaderRef = engine::Ref<engine::Shader>;

    SharedMaterial();
    static SharedMaterial& Instance();

    MaterialRef FILL;
    MaterialRef NO_ALPHA, ALPHA, ADDITIVE, MULTIPLY, OVERLAY;
    MaterialRef NO_ALPHA_TINT, ALPHA_TINT, ADDITIVE_TINT, MULTIPLY_TINT, OVERLAY_TINT;
    MaterialRef NO_ALPHA_TINT_MASK, ALPHA_TINT_MASK, ADDITIVE_TINT_MASK, MULTIPLY_TINT_MASK, OVERLAY_TINT_MASK;

    ShaderRef SHADER_NO_ALPHA_ADD_COLOR_OPERATION;
    ShaderRef SHADER_MUTIPLY_COLOR_OPERATION;
    ShaderRef SHADER_OVERLAY_COLOR_OPERATION;
    ShaderRef SHADER_NO_ALPHA_ADD_COLOR_OPERATION_MASK_SHINY;
    ShaderRef SHADER_MUTIPLY_COLOR_OPERATION_MASK_SHINY;
    ShaderRef SHADER_OVERLAY_COLOR_OPERATION_MASK_SHINY;
    ShaderRef PHOTOSHOP_BLENDMODE;

    /// For a picture without anything, in a colour, and in a colour behind a mask.
    const MaterialRef& GetFast(BlendMode mode) const;
    const MaterialRef& GetTint(BlendMode mode) const;
    const MaterialRef& GetMaskTint(BlendMode mode) const;

private:
    static const MaterialRef& Choose(BlendMode mode, const MaterialRef& noAlpha, const MaterialRef& alpha,
                                     const MaterialRef& additive, const MaterialRef& multiply,
                                     const MaterialRef& overlay);
};

} // namespace pellmore
