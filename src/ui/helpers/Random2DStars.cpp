/*
 * Fills the root with star images of random size and place, once on creation and again on request.
 * GenerateStars adds to what is there, so a fresh set needs Clear first, which destroys the root's
 * other children too.
 */
#include "ui/helpers/Random2DStars.h"

#include "core/TransformExtensions.h"
#include "engine/describe/TypeDescription.h"
#include "engine/ui/Image.h"
#include "foundation/helpers/MathHelper.h"

#include <cmath>
#include <fmt/format.h>

namespace skarn
{

void Random2DStars::GenerateStars(int count)
{
    // This generator starts afresh from the seed in each call, so a repeated call with a seed puts
    // its stars in the same places.
    engine::Random own(Seed);
    engine::Random& random = Seed == 0 ? vexa::MathHelper::SharedRandom() : own;
    const auto draw = [&random](const glm::vec2& limits)
    {
        const auto share = static_cast<float>(random.NextDouble());
        // Limits of -100 and 100 with a share of 0.25 give -50.
        return limits.x + (limits.y - limits.x) * share;
    };
    for (int i = 0; i < count; ++i)
    {
        auto& star = engine::SceneObject::Create(fmt::format("Star_{:03}", i), &RootTransform->GetSceneObject(),
                                                 std::make_unique<engine::RectTransform>());
        engine::RectTransform& place = engine::RectTransform::On(star);
        // One draw serves both sides, so the star is square; 2.3 is rounded up to 3.
        place.SetSize(glm::vec2(std::ceil(draw(LimitSize))));
        // The braces fix the order of the draws, x before y, on which a seeded picture depends.
        place.SetAnchoredPosition({draw(LimitX), draw(LimitY)});
        auto& image = star.AddComponent<engine::Image>();
        image.SetSprite(StarSprite);
        image.SetColor(StarColor);
        image.SetTakesTaps(false);
    }
}

void Random2DStars::Clear()
{
    vexa::DestroyChildrenImmediate(RootTransform->GetSceneObject());
}

void Random2DStars::Describe(engine::TypeDescription<Random2DStars>& type)
{
    type.Field("RootTransform", &Random2DStars::RootTransform);
    type.Field("LimitX", &Random2DStars::LimitX);
    type.Field("LimitY", &Random2DStars::LimitY);
    type.Field("LimitSize", &Random2DStars::LimitSize);
    type.Field("StarSprite", &Random2DStars::StarSprite);
    type.Field("StarColor", &Random2DStars::StarColor);
    type.Field("Count", &Random2DStars::Count);
    type.Field("Seed", &Random2DStars::Seed);
}

} // namespace skarn
