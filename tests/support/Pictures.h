#pragma once

#include "engine/graphics/Bitmap.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <gtest/gtest.h>
#include <string>

/// A quarter of the size in both directions: edges that another driver smooths differently no longer count.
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
/// different on purpose, look at it and then copy build/pictures/NAME.small.png over the kept one.
inline testing::AssertionResult LooksAsKept(const engine::Bitmap& picture, const std::string& name)
{
    const std::filesystem::path folder = "build/pictures";
    const engine::Bitmap small = Reduced(picture);
    if (!picture.Save(folder / (name + ".png")) || !small.Save(folder / (name + ".small.png")))
        return testing::AssertionFailure() << "nothing was drawn, or it could not be saved";
    const engine::Bitmap kept = engine::Bitmap::Load("tests/pictures/" + name + ".png");
    if (kept.Width != small.Width || kept.Height != small.Height)
        return testing::AssertionFailure() << "no picture of this size is kept as tests/pictures/" << name << ".png";

    constexpr int visible = 24;
    double sum = 0;
    int different = 0;
    for (std::size_t i = 0; i < kept.Pixels.size(); ++i)
    {
        const engine::Color32 &a = kept.Pixels[i], &b = small.Pixels[i];
        const int most = std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
        sum += most;
        different += most > visible;
    }
    const double mean = sum / static_cast<double>(kept.Pixels.size());
    const double share = 100.0 * different / static_cast<double>(kept.Pixels.size());
    if (mean < 3 && share < 1)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << name << " looks different: " << share << " % of it by more than " << visible
                                       << " of 255, " << mean << " on average";
}
