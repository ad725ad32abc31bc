/*
 * Translates wanted colour operations and painting modes into shader keywords on a wrapper's
 * material. Keywords that are not wanted are switched off too, because a material is reused from
 * one redraw to the next.
 */
#include "effects/materials/MaterialWrappers.h"

#include <array>

namespace pellmore
{
namespace
{

/// In the order of the modes.
constexpr std::array<const char*, 25> ModeKeywords = {
    "DARKEN",      "MULTIPLY",    "COLORBURN",    "LINEARBURN", "DARKERCOLOR", "LIGHTEN",   "SCREEN",
    "COLORDODGE",  "LINEARDODGE", "LIGHTERCOLOR", "OVERLAY",    "SOFTLIGHT",   "HARDLIGHT", "VIVIDLIGHT",
    "LINEARLIGHT", "PINLIGHT",    "HARDMIX",      "DIFFERENCE", "EXCLUSION",   "SUBTRACT",  "DIVIDE",
    "HUE",         "SATURATION",  "COLOR",        "LUMINOSITY"};

// Uses the mode's number as an index, so the table and the enum must keep the same order:
// ColorBurn is 2 and gives BLENDMODES_MODE_COLORBURN.
engine::ShaderName KeywordOf(AdvancedBlendMode mode)
{
    return std::string("BLENDMODES_MODE_") + ModeKeywords[static_cast<std::size_t>(mode)];
}

} // namespace

void ColorOperationCore::SetKeys(const ColorOperations& operations)
{
    static const engine::ShaderName Advanced("ADVANCED"), Basic("BASIC"), Saturation("SATURATION"),
        Contrast("CONTRAST"), Hue("HUE"), Tint("TINT"), Add("BRIGHTNESS_ADDITIVE"), Multiply("BRIGHTNESS_MULTIPLY");
    // Bound by position, not by name: reordering the fields of ColorOperations would silently swap
    // keywords.
    const auto& [tint, add, multiply, saturation, contrast, hue] = operations;
    if (_mergesOperations)
    {
        // One operation switches on its whole group: a hue alone sets ADVANCED and leaves BASIC
        // off.
        _material.SetKeyword(Advanced, saturation || contrast || hue);
        _material.SetKeyword(Basic, tint || add || multiply);
        return;
    }
    _material.SetKeyword(Saturation, saturation);
    _material.SetKeyword(Contrast, contrast);
    _material.SetKeyword(Hue, hue);
    _material.SetKeyword(Tint, tint);
    _material.SetKeyword(Add, add);
    _material.SetKeyword(Multiply, multiply);
}

void PhotoshopBlendMode::SetBlendMode(AdvancedBlendMode mode)
{
    if (_mode == mode)
        return;
    // The old keyword has to go, or two modes would be on at once. Before the first call there is
    // none.
    if (_mode)
        GetMaterial().DisableKeyword(KeywordOf(*_mode));
    GetMaterial().EnableKeyword(KeywordOf(mode));
    _mode = mode;
}

} // namespace pellmore
