#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/object/Component.h"

namespace skarn
{

/// The stars around the player, as one mesh for the filter beside it. Each is a diamond whose size is in pixels; its
/// material places it where the normal says, and may use the two random numbers in its colour.
class StarTester : public engine::Component
{
public:
    bool AutoGenerate = true;
    std::int32_t Count = 1000;
    /// In pixels of a screen with this density.
    std::int32_t MinSize = 10;
    std::int32_t MaxSize = 20;
    std::int32_t ReferenceDensity = 320;
    /// Where there is a seed, they are the same each time.
    std::int32_t Seed = 0;

    void GenerateStars(int count, int minSize, int maxSize, float referenceDensity, float radius);

    static void Describe(engine::TypeDescription<StarTester>& type);

private:
    void OnCreated() override;

    engine::Mesh _mesh;
};

} // namespace skarn
