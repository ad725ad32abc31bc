#include "level/spells/HeroMoves.h"

#include "hexmap/events/MapEventAggregator.h"
#include "level/heroes/SkarnPlayerHeroUnit.h"

#include <algorithm>

namespace skarn
{

engine::Routine Pass(float seconds, const float& deltaTime)
{
    for (float left = seconds; left > 0; left -= deltaTime)
        co_await engine::NextFrame();
}

engine::Routine TurnHero(const SkarnPlayerHeroUnit& hero, glm::quat to, float seconds, const float& deltaTime)
{
    engine::Transform* model = hero.Graphic() ? hero.Graphic()->ModelTransform() : nullptr;
    const glm::quat from = model ? model->Rotation() : to;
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
        hero.MoveToPosition(glm::mix(from, to, std::min(1.0f, time / seconds)));
        co_await engine::NextFrame();
    }
}

} // namespace skarn
