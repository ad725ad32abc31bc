/*
 * Turns a set of designer-facing colour values into a material and a colour on whatever draws the
 * object. Setters mostly change plain fields; Refresh, run each frame, first reconciles the colour
 * with the renderer, then compares the fields with what was last handed on, passes differences to
 * the shader core and gives the renderer the material that the core picked. Core and renderer
 * wrapper are made together by the first Refresh, so getters that need them call it. The same
 * values can also travel as one line of text with nine fields, which is taken over whole or not at
 * all.
 */
#include "effects/materials/DynamicMaterial.h"

#include "core/ColorExtensions.h"
#include "effects/pictures/RendererWrapperGroup.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "engine/describe/TypeDescription.h"
#include "engine/describe/TypeRegistry.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace pellmore
{
namespace
{

// Gives an empty text when the enum is not registered or has no entry for the number, so a caller
// gets no error.
template <class E>
std::string NameOf(E value)
{
    if (const engine::EnumDescription* names = engine::TypeRegistry::Get().FindEnum(typeid(E)))
        for (const auto& [name, number] : names->Values)
            if (number == static_cast<std::int64_t>(value))
                return name;
    return {};
}

// The whole name has to match, but upper and lower case are alike: "additive" finds Additive. An
// unregistered enum ends in the same exception as an unknown name, which SetColorCode catches.
template <class E>
E ByName(std::string_view text)
{
    const auto sameLetter = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
    if (const engine::EnumDescription* names = engine::TypeRegistry::Get().FindEnum(typeid(E)))
        for (const auto& [name, number] : names->Values)
            if (std::ranges::equal(name, text, sameLetter))
                return static_cast<E>(number);
    throw std::invalid_argument(fmt::format("\"{}\" is no blend mode", text));
}

// Reads with from_chars, which does not depend on the locale: the decimal sign is a point
// everywhere.
float ReadNumber(std::string_view text)
{
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The end is compared too because from_chars stops at the first character it can't use: "0.5x"
    // would pass as 0.5. It also accepts "inf" and "nan", which isfinite turns away.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number))
        throw std::invalid_argument(fmt::format("\"{}\" is no number", text));
    return number;
}

// Empty fields are kept, so positions hold: "a||b" gives three fields and an empty text gives one.
// The views point into the caller's text, which must outlive them unchanged.
std::vector<std::string_view> Split(std::string_view text)
{
    std::vector<std::string_view> fields;
    for (std::size_t start = 0, end = 0; end != std::string_view::npos; start = end + 1)
    {
        end = text.find('|', start);
        // For the last field `end` is npos, and substr cuts the excessive length down to what is
        // left.
        fields.push_back(text.substr(start, end - start));
    }
    return fields;
}

} // namespace

void DynamicMaterial::OnCreated()
{
    // An empty code means that the fields count as they were set; otherwise the code overrides
    // them.
    if (!ColorCode.empty())
        SetColorCode(ColorCode);
}

void DynamicMaterial::OnEnabled()
{
    // Has to come before Refresh, since SetColor passes a colour on to the renderer only while
    // this is set.
    _isOn = true;
    // Makes CheckColor compare in every frame of the first second, when other code is likely to
    // set colours.
    _fastCheckFor = 1;
    UpdateInEditorCore::OnEnabled();
    Refresh();
}

void DynamicMaterial::OnDisabled()
{
    _isOn = false;
    UpdateInEditorCore::OnDisabled();
    // Core and wrapper are kept. When the object is enabled again, Refresh sees that the
    // renderer's material is not the core's and puts it back, even if no value has changed.
    if (_renderer)
        _renderer->SetMaterialDefault();
}

std::unique_ptr<IRendererWrapper> DynamicMaterial::MakeRendererWrapper() const
{
    return std::make_unique<RendererWrapper>();
}

// Can be called before the object was ever enabled, as the getters do.
void DynamicMaterial::Refresh()
{
    if (!_renderer)
    {
        _core = std::make_unique<DynamicShaderCore>();
        // Made here and not in a constructor, where the virtual call would not reach the override
        // of DynamicMaterialGroup.
        _renderer = MakeRendererWrapper();
        // The wrapper needs its object first, because SetAllValues already writes a colour through
        // it. That first write also makes the colour set here win over the one that the renderer
        // had.
        _renderer->SetSceneObject(GetSceneObject());
        SetAllValues();
    }
    // Comes before the comparison, so that a colour taken over from the renderer reaches the core
    // in the same frame.
    CheckColor();
    if (_shown != Current())
        SetAllValues();
    // Redraw must run first, as it is what updates the core's material. The second test catches a
    // renderer that shows something else although the core changed nothing.
    if (_core->Redraw() || _renderer->GetMaterial() != _core->GetMaterial())
        _renderer->SetMaterial(_core->GetMaterial());
}

/// Keeps the colour here and that of the renderer alike, whichever was changed: in every frame for a second after a
/// change, else once a second.
void DynamicMaterial::CheckColor()
{
    _slowCheckIn -= GetDeltaTime();
    _fastCheckFor -= GetDeltaTime();
    // Goes on if either timer asks for it. After a change `_fastCheckFor` is 1, so each frame of
    // the next second gets past this; later only `_slowCheckIn` running out does.
    if (_fastCheckFor <= 0 && _slowCheckIn > 0)
        return;
    const engine::Color shown = _renderer->GetColor();
    // `_lastColor` is what both sides last agreed on. If the renderer still has it, the field here
    // counts; if not, somebody changed the renderer and its colour wins, even when the field was
    // changed too. With white agreed on, a red renderer and a blue field, both become red.
    const engine::Color wanted = shown == _lastColor ? Color : shown;
    if (wanted != _lastColor)
    {
        _fastCheckFor = 1;
        SetColor(wanted);
        _lastColor = wanted;
    }
    _slowCheckIn = 1;
}

// Holds fields and offsets already added up, so a change in either makes it differ from `_shown`:
// a saturation of -0.5 with an offset of 0.25 is handed on as -0.25.
DynamicMaterial::Settings DynamicMaterial::Current() const
{
    return {.Fast = FastBlendModes,
            .Mode = BlendMode,
            .AdvancedMode = AdvancedBlendMode,
            .Color = Color,
            .Sum = {.Saturation = Saturation + _offsets.Saturation,
                    .Hue = Hue + _offsets.Hue,
                    .BrightnessAdd = BrightnessAddictive + _offsets.BrightnessAdd,
                    .BrightnessMultiply = BrightnessMultiply + _offsets.BrightnessMultiply,
                    .Contrast = Contrast + _offsets.Contrast},
            .Mask = MaskEnabled,
            .ForceTint = ForceTint};
}

void DynamicMaterial::SetAllValues()
{
    // Without a core there is nobody to tell; the first Refresh makes one and calls this again.
    if (!_core)
        return;
    _shown = Current();
    if (FastBlendModes)
        _core->SetBlendMode(BlendMode);
    else
        _core->SetBlendMode(AdvancedBlendMode);
    // The core ignores values equal to those it has, so handing on all of them for one change
    // causes no needless work.
    _core->SetSaturation(_shown.Sum.Saturation);
    _core->SetHue(_shown.Sum.Hue);
    _core->SetColor(Color);
    _core->SetBrightnessAdd(_shown.Sum.BrightnessAdd);
    _core->SetBrightnessMultiply(_shown.Sum.BrightnessMultiply);
    _core->SetContrast(_shown.Sum.Contrast);
    _core->SetMask(MaskEnabled);
    _core->SetForceTint(ForceTint);
    _renderer->SetColor(Color);
}

void DynamicMaterial::SetColor(const engine::Color& color)
{
    Color = color;
    // While disabled the colour is only remembered; enabling hands it to the renderer.
    if (_isOn && _renderer)
        _renderer->SetColor(color);
}

void DynamicMaterial::SetAlpha(float alpha)
{
    SetColor(vexa::WithA(Color, alpha));
}

void DynamicMaterial::SetShiny(bool shiny)
{
    // The light is not among the Settings, so it goes straight to the core and a call while
    // disabled is dropped. The material follows at the next Refresh.
    if (_isOn && _core)
        _core->SetShiny(shiny);
}

void DynamicMaterial::SetBlendMode(pellmore::BlendMode mode)
{
    // Choosing a mode also chooses its family. The mode of the other family stays stored, and
    // nothing is shown before the next Refresh.
    FastBlendModes = true;
    BlendMode = mode;
}

void DynamicMaterial::SetBlendMode(pellmore::AdvancedBlendMode mode)
{
    FastBlendModes = false;
    AdvancedBlendMode = mode;
}

IRendererWrapper& DynamicMaterial::GetRendererWrapper()
{
    if (!_renderer)
        Refresh();
    return *_renderer;
}

engine::Ref<engine::Material> DynamicMaterial::GetMaterial()
{
    if (!_core)
        Refresh();
    return _core->GetMaterial();
}

engine::Material* DynamicMaterial::GetOwnMaterial()
{
    // Fetched first because that call makes the core if there is none yet, and the next line needs
    // it.
    const engine::Ref<engine::Material> material = GetMaterial();
    // The answer holds for the material of the last Redraw. A later change may switch to another
    // one, so ask again rather than keep the pointer.
    return _core->IsShared() ? nullptr : material.Get();
}

engine::TweenHandle DynamicMaterial::DoColor(const engine::Color& color, float duration, float delay)
{
    // Two tweens would both write the colour and fight over it, so the older one ends where it is.
    if (_colorTween)
        _colorTween->Kill();
    _colorTween = engine::TweenValue<engine::Color>(
                      [this] { return Color; }, [this](const engine::Color& now) { SetColor(now); }, color, duration)
                      ->SetDelay(delay)
                      ->SetTarget(this);
    return _colorTween;
}

engine::TweenHandle DynamicMaterial::DoAlpha(float alpha, float duration, float delay)
{
    // The target keeps red, green and blue as they are now. Called halfway through a fade from red
    // to blue, it stops that fade and only the alpha moves on from the purple reached.
    return DoColor(vexa::WithA(Color, alpha), duration, delay);
}

std::string DynamicMaterial::GetColorCode() const
{
    const auto onOff = [](bool on) { return on ? "On" : "Off"; };
    // The order is a format that ReadColorCode relies on by position. Only the mode in use is
    // written, and offsets of animators stay out.
    return fmt::format("{}|{}|{}|{}|{}|{}|{}|{}|{}", onOff(FastBlendModes),
                       FastBlendModes ? NameOf(BlendMode) : NameOf(AdvancedBlendMode), engine::NumberText(Saturation),
                       Color.ToHexWithAlpha(), engine::NumberText(Hue), engine::NumberText(BrightnessAddictive),
                       engine::NumberText(BrightnessMultiply), engine::NumberText(Contrast), onOff(MaskEnabled));
}

void DynamicMaterial::SetColorCode(const std::string& code)
{
    // The views in `fields` point into this member, so it must not change until they have been
    // read.
    ColorCode = code;
    const std::vector<std::string_view> fields = Split(ColorCode);
    try
    {
        if (fields.size() == 9)
            return ReadColorCode(fields);
        engine::LogWarning("DYNAMIC MATERIAL INVALID COLOR CODE{}", code);
    }
    catch (const std::invalid_argument& error)
    {
        engine::LogWarning("DYNAMIC MATERIAL INVALID COLOR CODE: {} {}", code, error.what());
    }
    // After a failure the fields are as before, so the code is written anew from them and the two
    // agree again. This comes after logging, since `code` may be a reference to this very member,
    // as it is from OnCreated.
    ColorCode = GetColorCode();
}

/// Either all of it counts or nothing.
void DynamicMaterial::ReadColorCode(const std::vector<std::string_view>& fields)
{
    // Only the exact text "On" switches it on; anything else counts as off.
    const bool fast = fields[0] == "On";
    // The mode that the code does not name keeps its present value.
    const auto fastMode = fast ? ByName<pellmore::BlendMode>(fields[1]) : BlendMode;
    const auto advancedMode = fast ? AdvancedBlendMode : ByName<pellmore::AdvancedBlendMode>(fields[1]);
    const std::optional<engine::Color> color = engine::Color::FromHex(fields[3]);
    if (!color)
        throw std::invalid_argument(fmt::format("\"{}\" is no colour", fields[3]));
    float numbers[5];
    // Field 3 is the colour and is skipped: i = 0 reads field 2, the saturation, and i = 1 to 4
    // read fields 4 to 7.
    for (std::size_t i = 0; i < 5; ++i)
        numbers[i] = ReadNumber(fields[i == 0 ? 2 : i + 3]);

    // Everything that can throw lies above this line, so a bad code leaves no field half changed.
    FastBlendModes = fast;
    BlendMode = fastMode;
    AdvancedBlendMode = advancedMode;
    Saturation = numbers[0];
    Hue = numbers[1];
    BrightnessAddictive = numbers[2];
    BrightnessMultiply = numbers[3];
    Contrast = numbers[4];
    MaskEnabled = fields[8] == "On";
    SetColor(*color);
}

void DynamicMaterial::Describe(engine::TypeDescription<DynamicMaterial>& type)
{
    type.Field("FastBlendModes", &DynamicMaterial::FastBlendModes);
    type.Field("BlendMode", &DynamicMaterial::BlendMode);
    type.Field("AdvancedBlendMode", &DynamicMaterial::AdvancedBlendMode);
    type.Field("Saturation", &DynamicMaterial::Saturation);
    type.Field("Color", &DynamicMaterial::Color);
    type.Field("Hue", &DynamicMaterial::Hue);
    type.Field("BrightnessAddictive", &DynamicMaterial::BrightnessAddictive);
    type.Field("BrightnessMultiply", &DynamicMaterial::BrightnessMultiply);
    type.Field("Contrast", &DynamicMaterial::Contrast);
    type.Field("MaskEnabled", &DynamicMaterial::MaskEnabled);
    type.Field("ForceTint", &DynamicMaterial::ForceTint);
    type.Field("ColorCode", &DynamicMaterial::ColorCode);
    type.Method("SetAlpha", &DynamicMaterial::SetAlpha);
    type.Method("SetColor", &DynamicMaterial::SetColor);
    type.Method("SetColorCode", &DynamicMaterial::SetColorCode);
    type.Method("SetForceTint", &DynamicMaterial::SetForceTint);
    type.Method("SetMaskGui", &DynamicMaterial::SetMaskGui);
    type.Method("SetShiny", &DynamicMaterial::SetShiny);
}

std::unique_ptr<IRendererWrapper> DynamicMaterialGroup::MakeRendererWrapper() const
{
    auto group = std::make_unique<RendererWrapperGroup>();
    // Has to be known before Refresh gives the wrapper its object, which it does right after this
    // method returns.
    group->IgnoringSceneObjects = IgnoreSceneObjects;
    return group;
}

void DynamicMaterialGroup::Describe(engine::TypeDescription<DynamicMaterialGroup>& type)
{
    type.Extends<DynamicMaterial>();
    type.Field("IgnoreSceneObjects", &DynamicMaterialGroup::IgnoreSceneObjects);
}

} // namespace pellmore
