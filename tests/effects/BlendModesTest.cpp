#include "effects/materials/DynamicMaterial.h"
#include "engine/base/Context.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/SpriteRenderer.h"
#include "skarn/GameContent.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <gtest/gtest.h>

using namespace engine;
using namespace pellmore;

namespace
{

using Channel = std::function<double(double, double)>;
using Mixed = std::function<glm::dvec3(glm::dvec3, glm::dvec3)>;

double Luma(const glm::dvec3& c)
{
    return 0.3 * c.r + 0.59 * c.g + 0.11 * c.b;
}
double Lowest(const glm::dvec3& c)
{
    return std::min({c.r, c.g, c.b});
}
double Highest(const glm::dvec3& c)
{
    return std::max({c.r, c.g, c.b});
}
glm::dvec3 SetLuma(glm::dvec3 c, double luma)
{
    c += luma - Luma(c);
    const double low = Lowest(c), high = Highest(c);
    if (low < 0)
        c = luma + (c - luma) * luma / (luma - low);
    if (high > 1)
        c = luma + (c - luma) * (1 - luma) / (high - luma);
    return c;
}
glm::dvec3 SetSaturation(const glm::dvec3& c, double saturation)
{
    const double spread = Highest(c) - Lowest(c);
    return spread > 0 ? (c - Lowest(c)) * saturation / spread : glm::dvec3(0);
}

Mixed Each(Channel channel)
{
    return [channel](const glm::dvec3& a, const glm::dvec3& b)
    { return glm::dvec3(channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b)); };
}

/// The formulas of painting programs: a is behind, b in front.
const std::pair<pellmore::AdvancedBlendMode, Mixed> Formulas[] = {
    {AdvancedBlendMode::Darken, Each([](double a, double b) { return std::min(a, b); })},
    {AdvancedBlendMode::Multiply, Each([](double a, double b) { return a * b; })},
    {AdvancedBlendMode::ColorBurn, Each([](double a, double b) { return b > 0   ? 1 - (1 - a) / b
                                                                        : a < 1 ? 0
                                                                                : 1; })},
    {AdvancedBlendMode::LinearBurn, Each([](double a, double b) { return a + b - 1; })},
    {AdvancedBlendMode::DarkerColor,
     [](const glm::dvec3& a, const glm::dvec3& b) { return Luma(a) < Luma(b) ? a : b; }},
    {AdvancedBlendMode::Lighten, Each([](double a, double b) { return std::max(a, b); })},
    {AdvancedBlendMode::Screen, Each([](double a, double b) { return a + b - a * b; })},
    {AdvancedBlendMode::ColorDodge, Each([](double a, double b) { return b < 1   ? a / (1 - b)
                                                                         : a > 0 ? 1
                                                                                 : 0; })},
    {AdvancedBlendMode::LinearDodge, Each([](double a, double b) { return a + b; })},
    {AdvancedBlendMode::LighterColor,
     [](const glm::dvec3& a, const glm::dvec3& b) { return Luma(a) > Luma(b) ? a : b; }},
    {AdvancedBlendMode::Overlay,
     Each([](double a, double b) { return a < 0.5 ? 2 * a * b : 1 - 2 * (1 - a) * (1 - b); })},
    {AdvancedBlendMode::SoftLight,
     Each([](double a, double b)
          { return b < 0.5 ? 2 * a * b + a * a * (1 - 2 * b) : 2 * a * (1 - b) + std::sqrt(a) * (2 * b - 1); })},
    {AdvancedBlendMode::HardLight,
     Each([](double a, double b) { return b < 0.5 ? 2 * a * b : 1 - 2 * (1 - a) * (1 - b); })},
    {AdvancedBlendMode::VividLight, Each(
                                        [](double a, double b)
                                        {
                                            if (b < 0.5)
                                                return b > 0 ? 1 - (1 - a) / (2 * b) : a < 1 ? 0.0 : 1.0;
                                            return b < 1 ? a / (2 * (1 - b)) : a > 0 ? 1.0 : 0.0;
                                        })},
    {AdvancedBlendMode::LinearLight, Each([](double a, double b) { return a + 2 * b - 1; })},
    {AdvancedBlendMode::PinLight,
     Each([](double a, double b) { return b < 0.5 ? std::min(a, 2 * b) : std::max(a, 2 * b - 1); })},
    {AdvancedBlendMode::HardMix, Each([](double a, double b) { return a + b >= 1 ? 1 : 0; })},
    {AdvancedBlendMode::Difference, Each([](double a, double b) { return std::abs(a - b); })},
    {AdvancedBlendMode::Exclusion, Each([](double a, double b) { return a + b - 2 * a * b; })},
    {AdvancedBlendMode::Subtract, Each([](double a, double b) { return a - b; })},
    {AdvancedBlendMode::Divide, Each([](double a, double b) { return b > 0   ? a / b
                                                                     : a > 0 ? 1
                                                                             : 0; })},
    {AdvancedBlendMode::Hue, [](const glm::dvec3& a, const glm::dvec3& b)
     { return SetLuma(SetSaturation(b, Highest(a) - Lowest(a)), Luma(a)); }},
    {AdvancedBlendMode::Saturation, [](const glm::dvec3& a, const glm::dvec3& b)
     { return SetLuma(SetSaturation(a, Highest(b) - Lowest(b)), Luma(a)); }},
    {AdvancedBlendMode::Color, [](const glm::dvec3& a, const glm::dvec3& b) { return SetLuma(b, Luma(a)); }},
    {AdvancedBlendMode::Luminosity, [](const glm::dvec3& a, const glm::dvec3& b) { return SetLuma(a, Luma(b)); }},
};

/// A picture of many colours, a pixel for a pixel, before another one.
class BlendModesTest : public testing::Test
{
protected:
    static constexpr int Side = 24;

    BlendModesTest()
    {
        Context::Reset();
        EXPECT_TRUE(Display::Get().Open({.Size = {Side, Side}, .Offscreen = true}));
        skarn::OpenGameContent();
        auto& camera = SceneObject::Create("Camera").AddComponent<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = Side / 2.0f;
        camera.GetTransform().SetLocalPosition({0, 0, -5});

        for (int y = 0; y < Side; ++y)
            for (int x = 0; x < Side; ++x)
            {
                // Two even numbers never make 255, where a formula jumps.
                const auto value = [](int step) { return static_cast<std::uint8_t>(2 + step * 83 % 125 * 2); };
                _behind.SetPixel(x, y, {value(x), value(2 * x + y), value(5 * y)});
                _front.SetPixel(x, y, {value(3 * y + 1), value(x + 4 * y), value(7 * x + 2)});
            }
        Show(_behind, _behindSprite, 0);
        _material = &Show(_front, _frontSprite, 1).GetSceneObject().AddComponent<DynamicMaterial>();
    }
    ~BlendModesTest() override { Context::Reset(); }

    static SpriteRenderer& Show(Texture& picture, std::unique_ptr<Sprite>& sprite, int order)
    {
        picture.SetFilter(TextureFilter::Point);
        sprite = std::make_unique<Sprite>(&picture, Rect{0, 0, Side, Side});
        auto& renderer = SceneObject::Create("Picture").AddComponent<SpriteRenderer>();
        renderer.Sprite = sprite.get();
        renderer.Order = order;
        return renderer;
    }

    /// How far the worst pixel is from what it should be, of 255.
    double Worst(const Mixed& formula, double alpha = 1)
    {
        _material->Refresh();
        const Bitmap seen = Display::Get().Capture();
        const auto colorOf = [](Color32 c) { return glm::dvec3(c.r, c.g, c.b) / 255.0; };
        double worst = 0;
        for (int y = 0; y < Side; ++y)
            for (int x = 0; x < Side; ++x)
            {
                const glm::dvec3 behind = colorOf(_behind.Pixel(x, y));
                const glm::dvec3 mixed = glm::clamp(formula(behind, colorOf(_front.Pixel(x, y))), 0.0, 1.0);
                const glm::dvec3 off = glm::abs(glm::mix(behind, mixed, alpha) - colorOf(seen.At(x, y)));
                worst = std::max(worst, Highest(off) * 255);
            }
        return worst;
    }

    Texture _behind{Side, Side}, _front{Side, Side};
    std::unique_ptr<Sprite> _behindSprite, _frontSprite;
    DynamicMaterial* _material = nullptr;
};

TEST_F(BlendModesTest, AdvancedModesFollowTheirFormulas)
{
    // Dividing makes more of what is rounded.
    constexpr double most = 2.5;
    for (const auto& [mode, formula] : Formulas)
    {
        _material->SetBlendMode(mode);
        _material->SetAlpha(1);
        EXPECT_LE(Worst(formula), most) << static_cast<int>(mode);
        _material->SetAlpha(0.5f);
        EXPECT_LE(Worst(formula, 128 / 255.0), most) << static_cast<int>(mode) << ", half transparent";
    }
}

TEST_F(BlendModesTest, FastModesFollowTheirFormulas)
{
    const Mixed front = [](const glm::dvec3&, const glm::dvec3& b) { return b; };
    const std::pair<pellmore::BlendMode, Mixed> modes[] = {
        {BlendMode::NoAlpha, front},
        {BlendMode::Alpha, front},
        {BlendMode::Additive, Each([](double a, double b) { return a + b; })},
        {BlendMode::Multiply, Each([](double a, double b) { return a * b; })},
        {BlendMode::Overlay, Each([](double a, double b) { return 2 * a * b; })},
    };
    for (const auto& [mode, formula] : modes)
    {
        _material->SetBlendMode(mode);
        EXPECT_LE(Worst(formula), 2) << static_cast<int>(mode);
        // The same with a material of its own, whose operation changes next to nothing, and with the one for masks.
        _material->SetBrightnessAddictive(0.0001f);
        EXPECT_LE(Worst(formula), 2) << static_cast<int>(mode) << ", own material";
        _material->SetMaskGui(true);
        EXPECT_LE(Worst(formula), 2) << static_cast<int>(mode) << ", behind a mask";
        _material->SetBrightnessAddictive(0);
        _material->SetMaskGui(false);
    }
}

TEST_F(BlendModesTest, ColorOperationsFollowTheirFormulas)
{
    using Setter = void (DynamicMaterial::*)(float, bool);
    const auto grey = [](const glm::dvec3& c) { return 0.299 * c.r + 0.587 * c.g + 0.114 * c.b; };
    const struct
    {
        Setter Set;
        float Value;
        Mixed Formula;
    } cases[] = {
        {&DynamicMaterial::SetSaturation, -1,
         [=](const glm::dvec3&, const glm::dvec3& b) { return glm::dvec3(grey(b)); }},
        {&DynamicMaterial::SetSaturation, 0.5f,
         [=](const glm::dvec3&, const glm::dvec3& b) { return b + 1.5 * (b - grey(b)); }},
        {&DynamicMaterial::SetContrast, 0.2f, Each([](double, double b) { return (b - 0.5) * 3 + 0.5; })},
        {&DynamicMaterial::SetContrast, -0.2f, Each([](double, double b) { return (b - 0.5) * 0.8 + 0.5; })},
        {&DynamicMaterial::SetBrightnessMultiply, 0.2f, Each([](double, double b) { return 2 * b; })},
        {&DynamicMaterial::SetBrightnessMultiply, -0.5f, Each([](double, double b) { return 0.5 * b; })},
        {&DynamicMaterial::SetBrightnessAddictive, 0.25f, Each([](double, double b) { return b + 0.25; })},
        // Two thirds of half a turn carry red to green, green to blue and blue to red.
        {&DynamicMaterial::SetHue, 2 / 3.0f,
         [](const glm::dvec3&, const glm::dvec3& b) { return glm::dvec3(b.b, b.r, b.g); }},
    };
    for (const auto& [set, value, formula] : cases)
        for (const bool isOffset : {false, true})
        {
            (_material->*set)(value, isOffset);
            EXPECT_LE(Worst(formula), 2) << value;
            (_material->*set)(0, isOffset);
        }
}

} // namespace
