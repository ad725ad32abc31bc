#pragma once

#include "engine/graphics/Bitmap.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <string>

/// A quarter of the size in both directions.
inline engine::Bitmap Reduced(const engine::Bitmap& picture)
{
    constexpr int step = 4;
    engine::Bitmap small(picture.Width / step, picture.Height / step);
    for (int y = 0; y < small.Height; ++y)
        for (int x = 0; x < small.Width; ++x)
        {
            int r = 0, g = 0, b = 0;
            for (int i = 0; i < step * step; ++i)
            {
                const engine::Color32& pixel = picture.At(x * step + i % step, y * step + i / step);
                r += pixel.r;
                g += pixel.g;
                b += pixel.b;
            }
            const auto mean = [](int sum) { return static_cast<std::uint8_t>(sum / (step * step)); };
            small.At(x, y) = {mean(r), mean(g), mean(b)};
        }
    return small;
}

/// Saves the picture as build/pictures/NAME.png and compares it, reduced, with tests/pictures/NAME.png. When it looks
/// different on purpose, look at it, then run the test with KEEP_PICTURES=1: what differs becomes the kept one.
inline testing::AssertionResult LooksAsKept(const engine::Bitmap& picture, const std::string& name)
{
    const std::filesystem::path folder = "build/pictures";
    const engine::Bitmap small = Reduced(picture);
    if (!picture.Save(folder / (name + ".png")) || !small.Save(folder / (name + ".small.png")))
        return testing::AssertionFailure() << "nothing was drawn, or it could not be saved";
    const std::filesystem::path keptFile = "tests/pictures/" + name + ".png";
    const auto differs = [&]
    {
        if (!std::getenv("KEEP_PICTURES") || !small.Save(keptFile))
            return testing::AssertionFailure();
        return testing::AssertionSuccess();
    };
    const engine::Bitmap kept = engine::Bitmap::Load(keptFile);
    if (kept.Width != small.Width || kept.Height != small.Height)
        return differs() << "no picture of this size is kept as tests/pictures/" << name << ".png";

    // Each square of 16 x 16 pixels as one colour: edges that another driver smooths differently no longer count, and
    // a hero who is missing, or land in another colour, still does. Without any smoothing they differ by 7 at the most.
    constexpr int most = 12, mostOnAverage = 2;
    const engine::Bitmap expected = Reduced(kept), found = Reduced(small);
    int worst = 0, sum = 0, place = 0;
    for (int i = 0; i < static_cast<int>(found.Pixels.size()); ++i)
    {
        const engine::Color32 &a = expected.Pixels[i], &b = found.Pixels[i];
        const int difference = std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
        sum += difference;
        if (difference > worst)
        {
            worst = difference;
            place = i;
        }
    }
    const int average = sum / static_cast<int>(found.Pixels.size());
    if (worst <= most && average < mostOnAverage)
        return testing::AssertionSuccess();
    return differs() << name << " looks different: by " << average << " of 255 on average, by " << worst
                     << " around x = " << place % found.Width * 16 + 8
                     << ", y = " << picture.Height - place / found.Width * 16 - 8;
}
