#include "level/spells/HeroMoves.h"

#include "engine/object/SceneObject.h"
#include "hexmap/coordinates/HeadingExtensions.h"
#include "hexmap/events/MapEventAggregator.h"
#include "level/heroes/SkarnPlayerHeroUnit.h"

#include <algorithm>

namespace skarn
{

namespace
{

/// How a model stands that looks that way. Heroes lean back, for a camera that looks down on them from the south, and
/// would lie on their side when turned.
glm::quat Upright(const engine::Transform& model, const glm::quat& way)
{
    const engine::SceneObject* leaning = model.GetSceneObject().FindChild("Hero/Lean");
    if (!leaning)
        return way;
    const glm::quat lean = leaning->GetTransform().LocalRotation(), south = vexa::ToQuaternion(vexa::Direction::S);
    return south * lean * glm::inverse(south) * way * glm::inverse(lean);
}

} // namespace

engine::Routine Pass(float seconds, const float& deltaTime)
{
    for (float left = seconds; left > 0; left -= deltaTime)
        co_await engine::NextFrame();
}

engine::Routine TurnHero(const SkarnPlayerHeroUnit& hero, glm::quat to, float seconds, const float& deltaTime)
{
    engine::Transform* model = hero.Graphic() ? hero.Graphic()->ModelTransform() : nullptr;
    const glm::quat from = model ? model->Rotation() : to;
    if (model)
        to = Upright(*model, to);
    for (float time = 0; time <= seconds; time += deltaTime)
    {
        if (model)
            model->SetRotation(glm::slerp(from, to, time / seconds));
        co_await engine::NextFrame();
    }
    if (model)
        model->SetRotation(to);
}

engine::Routine MoveHero(SkarnPlayerHeroUnit& hero, glm::vec3 to, float seconds, const float& deltaTime)
{
    const engine::Transform* model = hero.Graphic() ? hero.Graphic()->ModelTransform() : nullptr;
    const glm::vec3 from = model ? model->Position() : to;
    for (float time = 0; time <= seconds;)
    {
        time += deltaTime;
        // Faster and faster: one wants to see him go.
        const float share = std::min(1.0f, time / seconds);
        hero.MoveToPosition(glm::mix(from, to, share * share));
        co_await engine::NextFrame();
    }
}

} // namespace skarn
