/*
 * Registers the Sequencer of engine::Context as the ISequencer service unless there is one
 * already, then destroys itself, as it has nothing more to do.
 */
#include "foundation/sequencing/RegisterISequencer.h"

#include "core/AGame.h"
#include "engine/base/Context.h"
#include "engine/object/Scene.h"
#include "foundation/sequencing/Sequencer.h"

namespace vexa
{

void RegisterISequencer::OnStarted()
{
    if (!AGame::IsServiceRegistered<ISequencer>())
        AGame::RegisterService<ISequencer>(&engine::Context::Get<Sequencer>());
    engine::Destroy(this);
}

} // namespace vexa
