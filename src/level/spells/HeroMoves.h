#pragma once

#include "engine/object/Routine.h"
#include "engine/object/Transform.h"

namespace skarn
{

class SkarnPlayerHeroUnit;

// Parts of a spell, for `co_await` in its action. `deltaTime` is the action's own time of the current step.

/// So many seconds go by.
engine::Routine Pass(float seconds, const float& deltaTime);
/// The hero turns there.
engine::Routine TurnHero(const SkarnPlayerHeroUnit& hero, glm::quat to, float seconds, const float& deltaTime);
/// The hero's model moves there in a straight line.
engine::Routine MoveHero(SkarnPlayerHeroUnit& hero, glm::vec3 to, float seconds, const float& deltaTime);

} // namespace skarn
