#pragma once

#include "engine/ui/text/FontFace.h"

#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

struct FT_LibraryRec_;

namespace engine
{

struct GlyphField
{
    /// Pixels of the atlas per font size.
    static constexpr int EmPixels = 64;
    /// Few languages need more than the first page.
    static constexpr int FirstPageSize = 512;
    static constexpr int PageSize = 1024;
};

/// All font files that are in use, and the pages with their glyphs.
class GlyphAtlas
{
public:
    GlyphAtlas();
    ~GlyphAtlas();
    static GlyphAtlas& Get();

    /// A file below content/, read when first asked for; null, with one line in the log, when it cannot be.
    FontFace* Face(const std::string& file);

    FT_LibraryRec_* Library() const { return _library; }
    /// Copies a field, whose rows run from the top, into a page and says where it is.
    void Place(const std::uint8_t* field, int width, int height, GlyphPicture& picture);

private:
    /// A row of glyphs in the page that is being filled.
    struct Shelf
    {
        int X = 0;
        int Y = 0;
        int Height = 0;
    };

    FT_LibraryRec_* _library = nullptr;
    std::vector<std::unique_ptr<Texture>> _pages;
    int _channel = 3;
    Shelf _shelf;
    std::map<std::string, std::unique_ptr<FontFace>, std::less<>> _faces;
};

} // namespace engine
