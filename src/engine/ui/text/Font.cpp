/*
 * Chooses a font face for each character of a marked text and checks the file lists of a font.
 * FacesFor begins with the main face everywhere, puts in the bold one where it is asked for, and
 * fills the gaps from the other files. A last pass lets marks and spaces take the face of the
 * character before them; it has to come last because it copies final choices. Faces come from the
 * shared GlyphAtlas.
 */
#include "engine/ui/text/Font.h"

#include "engine/base/Files.h"
#include "engine/text/Languages.h"
#include "engine/ui/text/GlyphAtlas.h"

#include <algorithm>
#include <hb.h>
#include <stdexcept>

namespace engine
{
namespace
{

// Passes over files that give no face, so the next readable one takes the place of the first.
FontFace* FirstOf(const std::vector<std::string>& files)
{
    for (const std::string& file : files)
        if (FontFace* face = GlyphAtlas::Get().Face(file))
            return face;
    return nullptr;
}

/// Belongs to the character before it, whatever that is written with.
bool Follows(char32_t character)
{
    // Format characters include the zero-width joiner, which has to stay in the face of the
    // characters it joins.
    const auto category = hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
    return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
           category == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK ||
           category == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK || category == HB_UNICODE_GENERAL_CATEGORY_FORMAT;
}

/// Also the one at which no line breaks.
bool IsSpace(char32_t character)
{
    return character == U' ' || character == U'\u00A0';
}

/// The files of a font, beginning with the one for the player's language.
std::vector<std::string> InOrder(const Font& font)
{
    std::vector<std::string> files = font.Files;
    // The file also keeps its later place in the list. That does no harm, as a second look finds
    // the same count and only a higher one wins.
    if (const auto own = font.FirstFor.find(Languages::Get().Current()); own != font.FirstFor.end())
        files.insert(files.begin(), own->second);
    return files;
}

bool NeedsGlyph(char32_t character)
{
    // Control characters, spaces and sprites never count as missing, so they alone do not cause
    // another file to be opened.
    return character > ' ' && character != MarkedText::SpriteCharacter;
}

} // namespace

void Font::Check()
{
    for (const auto* files : {&Files, &BoldFiles})
        for (const std::string& file : *files)
            if (!std::filesystem::exists(ContentFolder() / file))
                throw std::invalid_argument("there is no file " + file);
    for (const auto& [language, file] : FirstFor)
        if (std::ranges::find(Files, file) == Files.end())
            throw std::invalid_argument(file + " for " + language + " is none of the font's files");
}

FontFace* Font::MainFace() const
{
    return FirstOf(Files);
}

std::vector<FontFace*> Font::FacesFor(const MarkedText& text) const
{
    const std::u32string& characters = text.Characters;
    FontFace* main = MainFace();
    if (!main)
        return {};
    FontFace* bold = nullptr;
    // The bold files are asked for only when some style in the text is bold.
    if (!BoldFiles.empty() && std::ranges::any_of(text.Styles, &TextStyle::Bold))
        bold = FirstOf(BoldFiles);

    std::vector<FontFace*> faces(characters.size(), main);
    std::vector<std::size_t> missing;
    for (std::size_t i = 0; i < characters.size(); ++i)
    {
        // A bold character that the bold face lacks goes on to the main face and, if need be, to
        // the search below.
        if (bold && text.Styles[text.StyleOf[i]].Bold && bold->GlyphOf(characters[i]) != 0)
            faces[i] = bold;
        else if (NeedsGlyph(characters[i]) && main->GlyphOf(characters[i]) == 0)
            missing.push_back(i);
    }

    const std::vector<std::string> files = missing.empty() ? std::vector<std::string>() : InOrder(*this);
    // Each round takes the file that holds most of what is still missing; on a tie the earlier one
    // wins. If five are missing and two files hold 2 and 4 of them, the second serves its 4 and
    // the next round looks for the last one. Every round removes at least one character or ends
    // the loop.
    while (!missing.empty())
    {
        FontFace* best = nullptr;
        std::ptrdiff_t most = 0;
        for (const std::string& file : files)
        {
            FontFace* face = GlyphAtlas::Get().Face(file);
            const auto held = !face ? 0
                                    : std::ranges::count_if(missing, [&](std::size_t i)
                                                            { return face->GlyphOf(characters[i]) != 0; });
            if (held > most)
            {
                best = face;
                most = held;
            }
            // Large files are left alone when they are not needed.
            if (most == std::ssize(missing))
                break;
        }
        // What no file holds keeps the main face.
        if (!best)
            break;
        // The condition also assigns the face, so characters leave the list in the same step in
        // which they are served.
        std::erase_if(missing,
                      [&](std::size_t i)
                      {
                          if (best->GlyphOf(characters[i]) == 0)
                              return false;
                          faces[i] = best;
                          return true;
                      });
    }
    // Going from left to right hands the face on through several marks in a row. A space follows
    // only if that face has a glyph for it, and the first character has none before it to follow.
    for (std::size_t i = 1; i < characters.size(); ++i)
        if (Follows(characters[i]) || (IsSpace(characters[i]) && faces[i - 1]->GlyphOf(' ') != 0))
            faces[i] = faces[i - 1];
    return faces;
}

} // namespace engine
