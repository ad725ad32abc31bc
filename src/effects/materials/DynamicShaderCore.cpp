/*
 * Keeps the wanted look as plain values and turns it into a material only when asked. Setters mark
 * a change, and Redraw then chooses between shared materials and wrappers owned by this object,
 * sets keywords and blend factors, and writes the shader values. Shared materials get nothing
 * written to them, since that would alter other pictures. Owned wrappers stay once made, so going
 * back to an earlier mode reuses its material.
 */
#include "effects/materials/DynamicShaderCore.h"

namespace pellmore
{
namespace
{

template <class T>
T& Made(std::unique_ptr<T>& wrapper)
{
    if (!wrapper)
        wrapper = std::make_unique<T>();
    return *wrapper;
}

} // namespace

void DynamicShaderCore::SetBlendMode(BlendMode mode)
{
    // Both calls are needed: going back to the fast family with the mode it had before changes
    // only this flag.
    Change(_isFast, true);
    Change(_fastMode, mode);
}

void DynamicShaderCore::SetBlendMode(AdvancedBlendMode mode)
{
    Change(_isFast, false);
    Change(_advancedMode, mode);
}

bool DynamicShaderCore::Redraw()
{
    if (!_redraw)
        return false;
    _redraw = false;
    const engine::Ref<engine::Material> before = _current;
    // Choose only ever sets this to true, so it has to be cleared first.
    _isShared = false;
    _current = Choose();
    if (!_isShared)
        WriteProperties(*_current);
    // False when the same material merely got new values: the renderer need not be given it again.
    return _current != before;
}

ColorOperations DynamicShaderCore::Operations() const
{
    // Exact comparisons are meant: 0 is the neutral value of each slider, and white the neutral
    // tint.
    return {.Tint = _forceTint || _color != engine::Color::White(),
            .BrightnessAdd = _brightnessAdd != 0,
            .BrightnessMultiply = _brightnessMultiply != 0,
            .Saturation = _saturation != 0,
            .Contrast = _contrast != 0,
            .Hue = _hue != 0};
}

engine::Ref<engine::Material> DynamicShaderCore::Choose()
{
    const ColorOperations operations = Operations();
    if (!_isFast)
    {
        PhotoshopBlendMode& photoshop = Made(_photoshop);
        photoshop.SetBlendMode(_advancedMode);
        photoshop.SetKeys(operations);
        photoshop.SetMask(_mask);
        return &photoshop.GetMaterial();
    }
    // A mask together with, say, a hue needs this family because the plain wrappers have no mask
    // keyword. A mask alone, or with a tint, goes on to the shared materials below.
    if (_shiny || (_mask && operations.AnyButTint()))
        return &OwnShinyMaterial(operations);
    if (operations.AnyButTint())
        return &OwnMaterial(operations);

    // At most a tint and a mask are left here, and ready-made materials cover both.
    _isShared = true;
    const SharedMaterial& shared = SharedMaterial::Instance();
    if (_mask)
        return shared.GetMaskTint(_fastMode);
    return operations.Tint ? shared.GetTint(_fastMode) : shared.GetFast(_fastMode);
}

engine::Material& DynamicShaderCore::OwnMaterial(const ColorOperations& operations)
{
    const auto ready = [&](ColorOperationCore& wrapper) -> engine::Material&
    {
        wrapper.SetKeys(operations);
        return wrapper.GetMaterial();
    };
    if (_fastMode == BlendMode::Multiply)
        return ready(Made(_multiply));
    if (_fastMode == BlendMode::Overlay)
        return ready(Made(_overlay));
    // The other three modes use one shader and differ only in their blend factors, so they share
    // this wrapper and the factors are set on each redraw.
    BlendModeFast::SetBlendMode(Made(_noAlphaAdd).GetMaterial(), _fastMode);
    return ready(*_noAlphaAdd);
}

engine::Material& DynamicShaderCore::OwnShinyMaterial(const ColorOperations& operations)
{
    const auto ready = [&](MaskShiny& wrapper) -> engine::Material&
    {
        wrapper.SetShiny(_shiny);
        wrapper.SetMask(_mask);
        wrapper.SetKeys(operations);
        return wrapper.GetMaterial();
    };
    if (_fastMode == BlendMode::Multiply)
        return ready(Made(_multiplyShiny));
    if (_fastMode == BlendMode::Overlay)
        return ready(Made(_overlayShiny));
    BlendModeFast::SetBlendMode(Made(_noAlphaAddShiny).GetMaterial(), _fastMode);
    return ready(*_noAlphaAddShiny);
}

/// Designers' values have 0 in their middle; the shaders' have what changes nothing.
void DynamicShaderCore::WriteProperties(engine::Material& material) const
{
    static const engine::ShaderName Saturation("_Saturation"), Contrast("_Contrast"), Hue("_Hue"),
        Add("_BrightnessAdditive"), Multiply("_BrightnessMultiply"), Color("_Color");
    // -1 becomes 1, 0 stays 0 and 1 becomes -3: upwards the effect is three times as strong.
    material.SetFloat(Saturation, _saturation < 0 ? -_saturation : -3 * _saturation);
    // 0 becomes 1 from either side, so there is no jump in the middle; -1 gives 0 and 0.5 gives 6.
    material.SetFloat(Contrast, _contrast > 0 ? 1 + 10 * _contrast : _contrast + 1);
    // In radians: 1 is half a turn.
    material.SetFloat(Hue, _hue * 3.14159f);
    material.SetFloat(Add, _brightnessAdd);
    // Neutral at 1 like the contrast, but with a slope of 5 upwards: 0.2 gives 2, -1 gives 0.
    material.SetFloat(Multiply, _brightnessMultiply > 0 ? 5 * _brightnessMultiply + 1 : _brightnessMultiply + 1);
    material.SetColor(Color, _color);
}

} // namespace pellmore
