/*
 * Opens a font with FreeType for drawing and HarfBuzz for shaping, both reading the same bytes in
 * memory. PictureOf draws a glyph with FreeType, turns it into a distance field and has GlyphAtlas
 * place it on a page. The atlas owns the FreeType library, so it must outlive each face.
 */
#include "engine/ui/text/FontFace.h"

#include "engine/base/Files.h"
#include "engine/ui/text/DistanceField.h"
#include "engine/ui/text/GlyphAtlas.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H
#include <hb.h>
#include <stdexcept>

namespace engine
{

FontFace::FontFace(const std::filesystem::path& file)
{
    auto bytes = ReadFile(file);
    if (!bytes)
        throw std::runtime_error("there is no such file");
    // Neither FreeType nor HarfBuzz copies these bytes, so they must stay unchanged until the
    // destructor has released both.
    _bytes = std::move(*bytes);
    if (FT_New_Memory_Face(GlyphAtlas::Get().Library(), reinterpret_cast<const FT_Byte*>(_bytes.data()),
                           static_cast<FT_Long>(_bytes.size()), 0, &_face) != 0)
        throw std::runtime_error("this is no font");
    FT_Set_Pixel_Sizes(_face, 0, GlyphField::EmPixels);
    _pictures.resize(static_cast<std::size_t>(_face->num_glyphs));

    const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(_face, FT_SFNT_OS2));
    // Older tables lack this field, and the default of 0.7 stays. A height of 1434 in 2048 units
    // also gives about 0.7.
    if (table && table->version >= 2 && table->sCapHeight > 0 && _face->units_per_EM > 0)
        _capHeight = static_cast<float>(table->sCapHeight) / static_cast<float>(_face->units_per_EM);

    hb_blob_t* blob =
        hb_blob_create(_bytes.data(), static_cast<unsigned>(_bytes.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    _shaper = hb_font_create(face);
    hb_font_set_scale(_shaper, ShapingUnits, ShapingUnits);
    hb_face_destroy(face);
    hb_blob_destroy(blob);
}

FontFace::~FontFace()
{
    hb_font_destroy(_shaper);
    FT_Done_Face(_face);
}

std::uint32_t FontFace::GlyphOf(char32_t character) const
{
    return FT_Get_Char_Index(_face, character);
}

const GlyphPicture& FontFace::PictureOf(std::uint32_t glyph)
{
    static const GlyphPicture nothing;
    if (glyph >= _pictures.size())
        return nothing;
    std::unique_ptr<GlyphPicture>& picture = _pictures[glyph];
    if (picture)
        return *picture;
    // Stored before anything can fail, so a space or a glyph that cannot be drawn stays an empty
    // picture and is not tried again.
    picture = std::make_unique<GlyphPicture>();
    if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
        return *picture;
    const FT_GlyphSlot slot = _face->glyph;
    // A reference, so after FT_Render_Glyph it shows the rendered bitmap.
    const FT_Bitmap& drawn = slot->bitmap;
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0 || drawn.width == 0)
        return *picture;

    // From the drawn letter, not from its outline: those that are put together from overlapping parts stay whole.
    constexpr int Spread = FieldSpread;
    const int width = static_cast<int>(drawn.width) + 2 * Spread, height = static_cast<int>(drawn.rows) + 2 * Spread;
    const std::vector<std::uint8_t> field =
        MakeDistanceField(drawn.buffer, static_cast<int>(drawn.width), static_cast<int>(drawn.rows), drawn.pitch);
    GlyphAtlas::Get().Place(field.data(), width, height, *picture);
    constexpr float Em = GlyphField::EmPixels;
    // The lower left corner, with y upwards: a letter of 40 rows that stands on the baseline has
    // bitmap_top 40, so its box begins Spread pixels below the baseline.
    picture->Box = {static_cast<float>(slot->bitmap_left - Spread) / Em,
                    static_cast<float>(slot->bitmap_top + Spread - height) / Em, static_cast<float>(width) / Em,
                    static_cast<float>(height) / Em};
    return *picture;
}

} // namespace engine
