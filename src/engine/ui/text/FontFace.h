#pragma once

#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include "engine/graphics/Texture.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

struct FT_FaceRec_;
struct hb_font_t;

namespace engine
{

/// A glyph as a distance field in an atlas: sharp at every size, and wide enough for rims and soft shadows.
struct GlyphPicture
{
    Ref<Texture> Page;
    /// Which of the page's four channels holds it.
    int Channel = 0;
    Rect Uv;
    /// From the glyph's origin, in parts of the font's size. Of no size for a space.
    Rect Box;
};

/// One font file. All lengths are parts of the font's size.
class FontFace
{
public:
    /// Throws std::runtime_error with the reason when there is no such file or it is no font.
    explicit FontFace(const std::filesystem::path& file);
    ~FontFace();
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;

    /// 0 when the font lacks the character.
    std::uint32_t GlyphOf(char32_t character) const;
    hb_font_t* Shaper() const { return _shaper; }
    /// Shaping answers in these units per font size.
    static constexpr int ShapingUnits = 4096;

    /// The height of a capital letter.
    float CapHeight() const { return _capHeight; }

    /// Drawn into the atlas when it is first asked for.
    const GlyphPicture& PictureOf(std::uint32_t glyph);

private:
    std::string _bytes;
    FT_FaceRec_* _face = nullptr;
    hb_font_t* _shaper = nullptr;
    float _capHeight = 0.7f;
    std::vector<std::unique_ptr<GlyphPicture>> _pictures;
};

} // namespace engine
