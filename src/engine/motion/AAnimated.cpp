#include "engine/motion/AAnimated.h"

#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Model.h"

#include <utility>

namespace engine
{

void AAnimated::Describe(TypeDescription<AAnimated>& type)
{
    type.Field("UnscaledTime", &AAnimated::UnscaledTime);
    type.Field("Model", &AAnimated::Model);
}

void AAnimated::OnEnabled()
{
    if (!std::exchange(_listed, true))
        Animations::Get()._all.emplace_back(this);
}

Animations::Animations()
{
    FrameLoop::Get().Add(FrameStep::Animators, "Animators", [this] { Run(); });
}

Animations& Animations::Get()
{
    return Context::Get<Animations>();
}

void Animations::Run()
{
    const Clock& clock = Clock::Get();
    const std::size_t count = _all.size();
    for (std::size_t i = 0; i < count; ++i)
        if (AAnimated* animated = _all[i].Get(); animated && animated->IsActiveAndEnabled())
            Guard([&] { return "Animation of " + animated->Name(); },
                  [&] { animated->Animate(animated->UnscaledTime ? clock.UnscaledDeltaTime() : clock.DeltaTime()); });

    std::erase_if(_all,
                  [](const Ref<AAnimated>& animated)
                  {
                      if (animated && animated->IsActiveAndEnabled())
                          return false;
                      if (animated)
                          animated->_listed = false;
                      return true;
                  });
}

} // namespace engine
