#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"
#include "foundation/loading/IHasLoadingRoutine.h"

namespace skarn
{

/// The last work behind the loading screen: counts this start of the application, gets the screens ready and sets the
/// frame rate.
class GameLoadFinalization : public engine::Component, public vexa::IHasLoadingRoutine
{
public:
    /// Until the player chooses one.
    int DefaultFrameRate = 60;

    engine::Routine LoadingRoutine() override;
    float GetLoadingProgress() const override;

    static void Describe(engine::TypeDescription<GameLoadFinalization>& type);
};

} // namespace skarn
