#pragma once

#include "engine/object/Routine.h"

namespace vexa
{

/// A component on a root object of a scene that has work to do before the game begins. The loader runs it behind the
/// loading screen when the scene's entry asks for that.
class IHasLoadingRoutine
{
public:
    virtual ~IHasLoadingRoutine() = default;
    virtual engine::Routine LoadingRoutine() = 0;
    /// From 0 to 1, which means done.
    virtual float GetLoadingProgress() const = 0;
};

} // namespace vexa
