#pragma once

#include "engine/base/Described.h"
#include "engine/content/Asset.h"
#include "engine/ui/text/FontFace.h"
#include "engine/ui/text/Markup.h"

#include <map>
#include <string>
#include <vector>

namespace engine
{

/// The letters of a text: font files in the order in which a character is looked for.
class Font : public Asset
{
public:
    /// Below content/. The first one sets where letters stand in a line.
    std::vector<std::string> Files;
    /// The one of them that a language asks first: scripts share characters and draw them differently.
    std::map<std::string, std::string> FirstFor;
    /// For `<b>`, asked before the others; without any, letters are made fatter.
    std::vector<std::string> BoldFiles;
    /// From one line to the next, in parts of the font's size.
    float LineHeight = 1.25f;

    /// Null, with one line in the log, when no file can be read.
    FontFace* MainFace() const;
    /// A file for each character. Those that the main one lacks come from the file that holds most of them, so that a
    /// sentence is not made of two hands. Empty when no file can be read.
    std::vector<FontFace*> FacesFor(const MarkedText& text) const;

    static void Describe(TypeDescription<Font>& type);

private:
    void Check();
};

} // namespace engine
