#pragma once

#include "engine/base/Color.h"
#include "engine/base/Described.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/RectTransform.h"

namespace skarn
{

/// Strews stars over a part of the interface.
class Random2DStars : public engine::Component
{
public:
    engine::Ref<engine::RectTransform> RootTransform;
    /// From here to there, seen from the middle of the root.
    glm::vec2 LimitX{0};
    glm::vec2 LimitY{0};
    glm::vec2 LimitSize{1};
    engine::Ref<engine::Sprite> StarSprite;
    engine::Color StarColor = engine::Color::White();
    /// That many are there from the start.
    int Count = 0;
    /// Where there is a seed, they are the same each time.
    int Seed = 0;

    void GenerateStars(int count);
    void Clear();

    static void Describe(engine::TypeDescription<Random2DStars>& type);

private:
    void OnCreated() override { GenerateStars(Count); }
};

} // namespace skarn
