#include "effects/update/FastUpdate.h"

#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"

namespace pellmore
{

FastUpdate::FastUpdate()
{
    engine::FrameLoop::Get().Add(engine::FrameStep::Frame, "Effects", [this] { Run(); });
}

FastUpdate& FastUpdate::Get()
{
    return engine::Context::Get<FastUpdate>();
}

void FastUpdate::Run()
{
    _onBeforeUpdate.Dispatch();
    _onUpdate.Dispatch();
    _onAfterUpdate.Dispatch();
}

} // namespace pellmore
