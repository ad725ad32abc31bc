#pragma once

#include "engine/graphics/Sprite.h"

#include <future>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine
{

/// The sprites of content/ui/sprites.json. A picture is read when its sprite is first drawn and goes into a page that
/// it shares with others, so that a screen is drawn in few calls.
class Sprites
{
public:
    Sprites();
    static Sprites& Get();

    /// Null when there is none of that name.
    Sprite* Find(std::string_view name) const;
    std::vector<std::string> Names() const;

    void Read(const Sprite& sprite);
    /// Puts the pictures that are being read into their pages. Before anything is drawn with them.
    void Finish();

private:
    /// A picture that is being read beside the game.
    struct Coming
    {
        std::future<Bitmap> Picture;
        Texture* Page;
        glm::ivec2 At;
    };
    struct Placed
    {
        std::filesystem::path File;
        glm::ivec2 At;
    };
    struct Page
    {
        std::unique_ptr<Texture> Picture;
        std::vector<Placed> Pictures;
        /// How far up each column of pixels is taken.
        std::vector<int> Filled;
    };

    /// The lower left corner of the room that was found, on the newest page.
    glm::ivec2 Reserve(int width, int height);
    void AddPage();

    std::map<std::string, std::unique_ptr<Sprite>, std::less<>> _sprites;
    std::vector<Page> _pages;
    std::vector<Coming> _coming;
    std::vector<std::unique_ptr<Texture>> _single;
};

} // namespace engine
