#pragma once

#include "effects/materials/DynamicShaderCore.h"
#include "effects/pictures/RendererWrapper.h"
#include "effects/update/UpdateInEditorCore.h"
#include "engine/motion/Tween.h"

namespace pellmore
{

/// Colour effects for whatever draws its object: a blend mode, a tint, brightness, saturation, contrast, hue, a mask
/// and a sweeping light. Its fields may be changed at any time; so may the renderer's own colour, which it follows.
class DynamicMaterial : public UpdateInEditorCore
{
public:
    /// `BlendMode` counts; else `AdvancedBlendMode`.
    bool FastBlendModes = true;
    pellmore::BlendMode BlendMode = pellmore::BlendMode::Alpha;
    pellmore::AdvancedBlendMode AdvancedBlendMode = pellmore::AdvancedBlendMode::Screen;
    /// -1 is grey.
    float Saturation = 0;
    engine::Color Color;
    /// Half a turn of the colours for 1.
    float Hue = 0;
    float BrightnessAddictive = 0;
    float BrightnessMultiply = 0;
    float Contrast = 0;
    /// Cut out by the PictureMask around it.
    bool MaskEnabled = false;
    bool ForceTint = false;
    /// All of the above in one line, to be handed from one object to another; read when the object is created.
    std::string ColorCode;

    // With `offset` the value is added to the designer's: for animators.

    void SetSaturation(float value, bool offset = false) { (offset ? _offsets.Saturation : Saturation) = value; }
    void SetHue(float value, bool offset = false) { (offset ? _offsets.Hue : Hue) = value; }
    void SetBrightnessAddictive(float value, bool offset = false)
    {
        (offset ? _offsets.BrightnessAdd : BrightnessAddictive) = value;
    }
    void SetBrightnessMultiply(float value, bool offset = false)
    {
        (offset ? _offsets.BrightnessMultiply : BrightnessMultiply) = value;
    }
    void SetContrast(float value, bool offset = false) { (offset ? _offsets.Contrast : Contrast) = value; }

    void SetColor(const engine::Color& color);
    void SetAlpha(float alpha);
    void SetMaskGui(bool mask) { MaskEnabled = mask; }
    void SetForceTint(bool force) { ForceTint = force; }
    /// Only while it is enabled.
    void SetShiny(bool shiny);
    bool Shiny() const { return _core && _core->Shiny(); }
    void SetBlendMode(pellmore::BlendMode mode);
    void SetBlendMode(pellmore::AdvancedBlendMode mode);
    /// Hands on every value as it stands.
    void SetAllValues();
    /// Shows what was set; each frame does it by itself.
    void Refresh();

    IRendererWrapper& GetRendererWrapper();
    engine::Ref<engine::Material> GetMaterial();
    /// Null while it is one that others use too.
    engine::Material* GetOwnMaterial();

    engine::TweenHandle DoColor(const engine::Color& color, float duration, float delay = 0);
    engine::TweenHandle DoAlpha(float alpha, float duration, float delay = 0);

    std::string GetColorCode() const;
    void SetColorCode(const std::string& code);

    static void Describe(engine::TypeDescription<DynamicMaterial>& type);

protected:
    virtual std::unique_ptr<IRendererWrapper> MakeRendererWrapper() const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override { Refresh(); }
    void OnDisabled() override;

private:
    struct Operations
    {
        float Saturation = 0, Hue = 0, BrightnessAdd = 0, BrightnessMultiply = 0, Contrast = 0;
        bool operator==(const Operations&) const = default;
    };
    struct Settings
    {
        bool Fast = true;
        pellmore::BlendMode Mode{};
        pellmore::AdvancedBlendMode AdvancedMode{};
        engine::Color Color;
        Operations Sum;
        bool Mask = false, ForceTint = false;
        bool operator==(const Settings&) const = default;
    };
    Settings Current() const;
    void CheckColor();
    void ReadColorCode(const std::vector<std::string_view>& fields);

    std::unique_ptr<DynamicShaderCore> _core;
    std::unique_ptr<IRendererWrapper> _renderer;
    bool _isOn = false;
    Operations _offsets;
    /// What was last handed on.
    Settings _shown;

    engine::Color _lastColor;
    /// Until the colours are compared again, and how long that is done in every frame.
    float _slowCheckIn = 0;
    float _fastCheckFor = 0;
    engine::TweenHandle _colorTween;
};

/// The same for everything that is drawn on its object and below it.
class DynamicMaterialGroup : public DynamicMaterial
{
public:
    /// What these draw themselves is left as it is.
    std::vector<engine::Ref<engine::SceneObject>> IgnoreSceneObjects;

    static void Describe(engine::TypeDescription<DynamicMaterialGroup>& type);

private:
    std::unique_ptr<IRendererWrapper> MakeRendererWrapper() const override;
    /// Single ones below it have the last word.
    UpdateExecutionOrder OnUpdateExecutionOrder() const override { return UpdateExecutionOrder::OnBeforeUpdate; }
};

} // namespace pellmore
