#include "mapgen/noise/Noise.h"
#include "mapgen/nodes/HeightMapNode.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

TEST(Noise, IsSmoothAndFollowsItsSeed)
{
    const Noise noise(1);
    float lowest = 0;
    float highest = 0;
    for (int i = 0; i < 20'000; ++i)
    {
        const glm::vec3 at(i * 0.013f, -i * 0.007f, i * 0.003f);
        const float here = noise.Evaluate(at);
        lowest = std::min(lowest, here);
        highest = std::max(highest, here);
        ASSERT_NEAR(here, noise.Evaluate(at + glm::vec3(0.001f)), 0.02f);
    }
    EXPECT_LT(lowest, -0.7f);
    EXPECT_GT(highest, 0.7f);
    EXPECT_GT(lowest, -1.01f);
    EXPECT_LT(highest, 1.01f);

    const glm::vec3 at(0.3f, 7.1f, -2.6f);
    EXPECT_NE(noise.Evaluate(at), Noise(2).Evaluate(at));
    EXPECT_EQ(noise.Evaluate(at), Noise(256).Evaluate(at));
    EXPECT_EQ(Noise(0).Evaluate(at), Noise(257).Evaluate(at));
}

TEST(TerrainSettings, StackLayers)
{
    SimpleNoiseSettings hills;
    RigidNoiseSettings ridges;
    TerrainSettings land;
    const glm::vec3 at(0.4f, 0, 1.7f);
    EXPECT_EQ(land.GetGenerator(3).CalculateHeight(at), 0);

    const float noise = Noise(3).Evaluate(at);
    land.NoiseLayers = {{.NoiseSettings = &hills}};
    const float hill = land.GetGenerator(3).CalculateHeight(at);
    EXPECT_FLOAT_EQ(hill, (noise + 1) * 0.5f);
    land.NoiseLayers = {{.NoiseSettings = &ridges}};
    const float ridge = land.GetGenerator(3).CalculateHeight(at);
    EXPECT_FLOAT_EQ(ridge, (1 - std::abs(noise)) * (1 - std::abs(noise)));

    // A first layer that is switched off still masks the second.
    land.NoiseLayers = {{.Enabled = false, .NoiseSettings = &hills},
                        {.UseFirstLayerAsMask = true, .NoiseSettings = &ridges}};
    EXPECT_FLOAT_EQ(land.GetGenerator(3).CalculateHeight(at), hill * ridge);
    hills.MinValue = 2;
    EXPECT_EQ(land.GetGenerator(3).CalculateHeight(at), 0);
}

TEST(HexGridPositionGenerator, LaysCellsOut)
{
    const MapTypeSettings wide({4, 3}, HexGridType::even_q);
    const glm::vec2 one(1);
    const glm::vec2 none(0);
    const HexGridPositionGenerator cells(wide, ScalingMode::CustomOuterRadius, 1, one, none);
    EXPECT_EQ(cells.GetPosition2D(1, 0), glm::vec3(1.5f, 0, 0.8660254f));
    EXPECT_EQ(cells.GetPosition2D(0, 1), glm::vec3(0, 0, 1.7320508f));
    const MapTypeSettings odd({4, 3}, HexGridType::odd_q);
    EXPECT_EQ(HexGridPositionGenerator(odd, ScalingMode::CustomOuterRadius, 1, one, none).GetPosition2D(1, 0).z,
              -0.8660254f);
    EXPECT_EQ(HexGridPositionGenerator(wide, ScalingMode::FitIn1x1Resolution, 0, one, {5, 0}).GetPosition2D(2, 0),
              glm::vec3(5.5f, 0, 0));
    EXPECT_FLOAT_EQ(
        HexGridPositionGenerator(wide, ScalingMode::ClampSmallerSizeAt1, 0, {1, 3}, none).GetPosition2D(0, 1).z, 1);
}

TEST(HeightMapNode, FillsRectanglesAndHexagons)
{
    SimpleNoiseSettings hills;
    TerrainSettings land;
    land.NoiseLayers = {{.NoiseSettings = &hills}};
    const auto heights = [&](const MapTypeSettings& settings)
    {
        const HexGridPositionGenerator cells(settings, ScalingMode::CustomOuterRadius, 0.3f, glm::vec2(1), {});
        return HeightMapNode::CalculateHeights(land, cells, 7, true);
    };
    const auto square = heights({{4, 4}, HexGridType::even_q});
    EXPECT_EQ(std::ranges::min(square->Values()), 0);
    EXPECT_EQ(std::ranges::max(square->Values()), 1);
    EXPECT_EQ(heights({{1, 1}, HexGridType::even_q})->Values(), std::vector<float>{0});

    MapTypeSettings hexagon;
    hexagon.Topography = MapTopography::Hex;
    hexagon.Radius = 2;
    EXPECT_EQ(hexagon.GetSize(), Size(5, 5));
    const auto inside = heights(hexagon);
    EXPECT_EQ(std::ranges::count_if(inside->Values(), [](float height) { return height >= 0; }), 19);
}

} // namespace
