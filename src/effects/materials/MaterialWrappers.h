/*
 * Wraps one material per shader so that the shader core can switch features by name. The core
 * makes a wrapper when it first needs it, sets mask, light and operations, then shows its
 * material. Derived classes pick the shader and say whether it knows six operations or two groups.
 */
#pragma once

#include "effects/materials/SharedMaterial.h"

#include <optional>

namespace pellmore
{

/// Which colour operations a picture needs.
struct ColorOperations
{
    bool Tint = false;
    bool BrightnessAdd = false;
    bool BrightnessMultiply = false;
    bool Saturation = false;
    bool Contrast = false;
    bool Hue = false;

    bool Any() const { return Tint || AnyButTint(); }
    // A tint is kept apart because shared materials can show it, while each of these operations
    // needs a material of one's own.
    bool AnyButTint() const { return BrightnessAdd || BrightnessMultiply || Saturation || Contrast || Hue; }
};

/// A material of its own for one picture, whose keywords say what its shader has to do.
class ColorOperationCore
{
public:
    explicit ColorOperationCore(const engine::Ref<engine::Shader>& shader) : _material(shader) {}

    void SetKeys(const ColorOperations& operations);
    engine::Material& GetMaterial() { return _material; }

protected:
    // Not virtual and therefore protected: a wrapper can't be deleted through this base.
    ~ColorOperationCore() = default;

    /// The shader knows only two groups instead of six operations: fewer programs.
    bool _mergesOperations = false;

private:
    // Held by value, so its address stays the same as long as the wrapper lives; the shader core
    // hands that address out.
    engine::Material _material;
};

/// Also has a mask and the light that sweeps over a picture.
class MaskShiny : public ColorOperationCore
{
public:
    using ColorOperationCore::ColorOperationCore;
    void SetShiny(bool shiny) { GetMaterial().SetKeyword("SHINY", shiny); }
    void SetMask(bool mask) { GetMaterial().SetKeyword("MASK", mask); }
};

// Serves NoAlpha, Alpha and Additive, which differ only in the factors that BlendModeFast writes.
class NoAlphaAddColorOperation final : public ColorOperationCore
{
public:
    NoAlphaAddColorOperation() : ColorOperationCore(SharedMaterial::Instance().SHADER_NO_ALPHA_ADD_COLOR_OPERATION) {}
};

class MultiplyColorOperation final : public ColorOperationCore
{
public:
    MultiplyColorOperation() : ColorOperationCore(SharedMaterial::Instance().SHADER_MUTIPLY_COLOR_OPERATION) {}
};

class OverlayColorOperation final : public ColorOperationCore
{
public:
    OverlayColorOperation() : ColorOperationCore(SharedMaterial::Instance().SHADER_OVERLAY_COLOR_OPERATION) {}
};

class NoAlphaAddColorOperationShiny final : public MaskShiny
{
public:
    // Does not merge, unlike the other two shiny ones: its shader gets a keyword for each of the
    // six operations.
    NoAlphaAddColorOperationShiny()
        : MaskShiny(SharedMaterial::Instance().SHADER_NO_ALPHA_ADD_COLOR_OPERATION_MASK_SHINY)
    {
    }
};

class MultiplyColorOperationShiny final : public MaskShiny
{
public:
    MultiplyColorOperationShiny() : MaskShiny(SharedMaterial::Instance().SHADER_MUTIPLY_COLOR_OPERATION_MASK_SHINY)
    {
        // Set in the constructor because SetKeys must find it from its first call on; otherwise it
        // would set keywords of the wrong kind.
        _mergesOperations = true;
    }
};

class OverlayColorOperationShiny final : public MaskShiny
{
public:
    OverlayColorOperationShiny() : MaskShiny(SharedMaterial::Instance().SHADER_OVERLAY_COLOR_OPERATION_MASK_SHINY)
    {
        _mergesOperations = true;
    }
};

class PhotoshopBlendMode final : public ColorOperationCore
{
public:
    PhotoshopBlendMode() : ColorOperationCore(SharedMaterial::Instance().PHOTOSHOP_BLENDMODE)
    {
        _mergesOperations = true;
    }
    void SetBlendMode(AdvancedBlendMode mode);
    void SetMask(bool mask) { GetMaterial().SetKeyword("MASK", mask); }

private:
    // Empty until the first SetBlendMode, so that even the first mode, Darken, is seen as a change
    // and gets its keyword.
    std::optional<AdvancedBlendMode> _mode;
};

} // namespace pellmore
