#pragma once

#include "support/Pictures.h"

#include <cstdlib>
#include <vector>

/// Watches a film for things that pop: squares of the picture that change in one frame by much more than in the frames
/// beside it.
class Film
{
public:
    struct Jump
    {
        int Frame = 0;
        /// By how much the square's colour changed more than before and after, of 255.
        int Size = 0;
        int X = 0, Y = 0;
    };

    /// With SAVE_FILMS in the environment the frames are build/pictures/NAME/NUMBER.png.
    explicit Film(std::string name) : _name(std::move(name)) {}

    void Add(const engine::Bitmap& picture)
    {
        if (!_name.empty() && std::getenv("SAVE_FILMS"))
            picture.Save("build/pictures/" + _name + "/" + std::to_string(_frames.size()) + ".png");
        _height = picture.Height;
        _frames.push_back(Reduced(Reduced(picture)));
    }

    /// The largest first; one for each frame.
    std::vector<Jump> Jumps() const
    {
        std::vector<Jump> jumps;
        for (std::size_t i = 2; i + 1 < _frames.size(); ++i)
        {
            Jump worst{static_cast<int>(i)};
            const engine::Bitmap& now = _frames[i];
            for (std::size_t at = 0; at < now.Pixels.size(); ++at)
            {
                const int beside = std::max(Change(i - 1, at), Change(i + 1, at));
                const int size = Change(i, at) - 2 * beside;
                if (size > worst.Size)
                    worst = {static_cast<int>(i), size, static_cast<int>(at) % now.Width * 16 + 8,
                             _height - static_cast<int>(at) / now.Width * 16 - 8};
            }
            jumps.push_back(worst);
        }
        std::ranges::sort(jumps, std::greater(), &Jump::Size);
        return jumps;
    }

private:
    int Change(std::size_t frame, std::size_t at) const
    {
        const engine::Color32 &a = _frames[frame - 1].Pixels[at], &b = _frames[frame].Pixels[at];
        return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
    }

    std::string _name;
    int _height = 0;
    std::vector<engine::Bitmap> _frames;
};
