/*
 * Finds the shaders and ready-made materials that pictures have in common and picks one by blend
 * mode. The constructor fills the public references by name; after that the getters only choose
 * among them. The blend factors for materials that handle several modes are set here too.
 */
#include "effects/materials/SharedMaterial.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"

namespace pellmore
{

void BlendModeFast::SetBlendMode(engine::Material& material, BlendMode mode)
{
    using engine::BlendFactor;
    // Both factors are written together, as they only make sense as a pair: the first weighs the
    // picture, the second what is behind it.
    const auto set = [&](BlendFactor source, BlendFactor target)
    {
        material.SetInt("MySrcMode", static_cast<int>(source));
        material.SetInt("MyDstMode", static_cast<int>(target));
    };
    switch (mode)
    {
    case BlendMode::NoAlpha:
        return set(BlendFactor::SourceColor, BlendFactor::Zero);
    case BlendMode::Alpha:
        // With an alpha of 0.25 the result is a quarter picture and three quarters background.
        return set(BlendFactor::SourceAlpha, BlendFactor::OneMinusSourceAlpha);
    case BlendMode::Additive:
        // The background keeps its full weight, so the picture can only add light.
        return set(BlendFactor::SourceAlpha, BlendFactor::One);
    case BlendMode::Multiply:
        // The picture is multiplied by the background and nothing is added: 0.5 on 0.5 gives 0.25.
        return set(BlendFactor::TargetColor, BlendFactor::Zero);
    case BlendMode::Overlay:
        break;
    }
    // Reached for Overlay, or a number outside the enum. The material keeps the factors it had.
    engine::LogError("BLEND MODE NIEJE DEFINOVANY");
}

SharedMaterial::SharedMaterial()
{
    // Pairs each member with its name, so a new shader needs one line here besides its
    // declaration.
    const std::pair<ShaderRef*, const char*> shaders[] = {
        {&PHOTOSHOP_BLENDMODE, "PhotoshopBlendModes"},
        {&SHADER_NO_ALPHA_ADD_COLOR_OPERATION_MASK_SHINY, "ColorOperation/MaskShiny/NoAlphaAdditive"},
        {&SHADER_MUTIPLY_COLOR_OPERATION_MASK_SHINY, "ColorOperation/MaskShiny/Multiply"},
        {&SHADER_OVERLAY_COLOR_OPERATION_MASK_SHINY, "ColorOperation/MaskShiny/Overlay"},
        {&SHADER_NO_ALPHA_ADD_COLOR_OPERATION, "ColorOperation/NoAlphaAdditive"},
        {&SHADER_MUTIPLY_COLOR_OPERATION, "ColorOperation/Multiply"},
        {&SHADER_OVERLAY_COLOR_OPERATION, "ColorOperation/Overlay"},
    };
    // The names in the table are only the last part: Multiply is looked up as
    // "DynamicMaterial/ColorOperation/Multiply".
    for (const auto& [shader, name] : shaders)
        *shader = engine::Shader::Find(std::string("DynamicMaterial/") + name);

    const std::pair<MaterialRef*, const char*> materials[] = {
        {&FILL, "Default/Fill"},
        {&NO_ALPHA, "Default/NoAlpha"},
        {&ALPHA, "Default/Alpha"},
        {&ADDITIVE, "Default/Additive"},
        {&MULTIPLY, "Default/Multiply"},
        {&OVERLAY, "Default/Overlay"},
        {&NO_ALPHA_TINT, "Tint/NoAlphaTint"},
        {&ALPHA_TINT, "Tint/AlphaTint"},
        {&ADDITIVE_TINT, "Tint/AdditiveTint"},
        {&MULTIPLY_TINT, "Tint/MultiplyTint"},
        {&OVERLAY_TINT, "Tint/OverlayTint"},
        {&NO_ALPHA_TINT_MASK, "Tint/Mask/NoAlphaMask"},
        {&ALPHA_TINT_MASK, "Tint/Mask/AlphaMask"},
        {&ADDITIVE_TINT_MASK, "Tint/Mask/AdditiveMask"},
        {&MULTIPLY_TINT_MASK, "Tint/Mask/MultiplyMask"},
        {&OVERLAY_TINT_MASK, "Tint/Mask/OverlayMask"},
    };
    // Paths are put together the same way, for example "Materials/Tint/AlphaTint".
    for (const auto& [material, name] : materials)
        *material = engine::Content::Get().Find<engine::Material>(std::string("Materials/") + name);
}

SharedMaterial& SharedMaterial::Instance()
{
    // The context holds the object, so users ask for it here instead of making one.
    return engine::Context::Get<SharedMaterial>();
}

const SharedMaterial::MaterialRef& SharedMaterial::GetFast(BlendMode mode) const
{
    return Choose(mode, NO_ALPHA, ALPHA, ADDITIVE, MULTIPLY, OVERLAY);
}

// For pictures whose colour is not white, or whose tint is forced.
const SharedMaterial::MaterialRef& SharedMaterial::GetTint(BlendMode mode) const
{
    return Choose(mode, NO_ALPHA_TINT, ALPHA_TINT, ADDITIVE_TINT, MULTIPLY_TINT, OVERLAY_TINT);
}

const SharedMaterial::MaterialRef& SharedMaterial::GetMaskTint(BlendMode mode) const
{
    // There is no masked set without a tint, so white pictures with a mask use this one as well.
    return Choose(mode, NO_ALPHA_TINT_MASK, ALPHA_TINT_MASK, ADDITIVE_TINT_MASK, MULTIPLY_TINT_MASK, OVERLAY_TINT_MASK);
}

// The five materials have the same type, so the compiler won't notice two that are swapped: keep
// the order noAlpha, alpha, additive, multiply, overlay. The result refers to a member and is not
// a temporary.
const SharedMaterial::MaterialRef& SharedMaterial::Choose(BlendMode mode, const MaterialRef& noAlpha,
                                                          const MaterialRef& alpha, const MaterialRef& additive,
                                                          const MaterialRef& multiply, const MaterialRef& overlay)
{
    switch (mode)
    {
    case BlendMode::NoAlpha:
        return noAlpha;
    case BlendMode::Additive:
        return additive;
    case BlendMode::Multiply:
        return multiply;
    case BlendMode::Overlay:
        return overlay;
    // Leaves the switch so that Alpha is also the answer for a number outside the enum. Without a
    // default label, compilers can warn about a mode that was added but not handled.
    case BlendMode::Alpha:
        break;
    }
    return alpha;
}

} // namespace pellmore
