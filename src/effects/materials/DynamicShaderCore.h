#pragma once

#include "effects/materials/MaterialWrappers.h"

#include <memory>

namespace pellmore
{

/// Chooses the cheapest material that can show what is asked for: a shared one as long as no colour operation is
/// needed, else one of its own with just the keywords that it takes.
class DynamicShaderCore
{
public:
    void SetSaturation(float value) { Change(_saturation, value); }
    void SetHue(float value) { Change(_hue, value); }
    void SetContrast(float value) { Change(_contrast, value); }
    void SetBrightnessAdd(float value) { Change(_brightnessAdd, value); }
    void SetBrightnessMultiply(float value) { Change(_brightnessMultiply, value); }
    void SetColor(const engine::Color& color) { Change(_color, color); }
    void SetMask(bool mask) { Change(_mask, mask); }
    void SetForceTint(bool force) { Change(_forceTint, force); }
    void SetShiny(bool shiny) { Change(_shiny, shiny); }
    bool Shiny() const { return _shiny; }
    void SetBlendMode(BlendMode mode);
    void SetBlendMode(AdvancedBlendMode mode);

    /// Does what the setters asked for. True when another material has to be shown.
    bool Redraw();
    const engine::Ref<engine::Material>& GetMaterial() const { return _current; }
    /// Others use the material too: it is not to be changed.
    bool IsShared() const { return _isShared; }

private:
    template <class T>
    void Change(T& field, const T& value)
    {
        if (field == value)
            return;
        field = value;
        _redraw = true;
    }
    ColorOperations Operations() const;
    engine::Ref<engine::Material> Choose();
    engine::Material& OwnMaterial(const ColorOperations& operations);
    engine::Material& OwnShinyMaterial(const ColorOperations& operations);
    void WriteProperties(engine::Material& material) const;

    bool _redraw = false;
    engine::Ref<engine::Material> _current = SharedMaterial::Instance().ALPHA;
    bool _isShared = true;

    bool _shiny = false;
    bool _mask = false;
    bool _forceTint = false;
    float _saturation = 0;
    float _hue = 0;
    float _contrast = 0;
    float _brightnessAdd = 0;
    float _brightnessMultiply = 0;
    engine::Color _color;
    bool _isFast = true;
    AdvancedBlendMode _advancedMode = AdvancedBlendMode::LinearDodge;
    BlendMode _fastMode = BlendMode::Alpha;

    // Made when first needed.
    std::unique_ptr<NoAlphaAddColorOperation> _noAlphaAdd;
    std::unique_ptr<MultiplyColorOperation> _multiply;
    std::unique_ptr<OverlayColorOperation> _overlay;
    std::unique_ptr<NoAlphaAddColorOperationShiny> _noAlphaAddShiny;
    std::unique_ptr<MultiplyColorOperationShiny> _multiplyShiny;
    std::unique_ptr<OverlayColorOperationShiny> _overlayShiny;
    std::unique_ptr<PhotoshopBlendMode> _photoshop;
};

} // namespace pellmore
