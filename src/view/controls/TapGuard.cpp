#include "view/controls/TapGuard.h"

#include "engine/base/Clock.h"
#include "engine/input/Taps.h"
#include "engine/ui/CanvasGroup.h"
#include "view/windows/BaseWindowController.h"

namespace vexa
{

void TapGuard::OnCreated()
{
    _window = GetSceneObject().GetComponentInParents<BaseWindowController>();
}

void TapGuard::OnFrame()
{
    const engine::CanvasGroup::Effect group = engine::CanvasGroup::On(GetSceneObject());
    const bool isInFront = !_window || _window->HasFocus();
    if (!isInFront || !group.Interactable || !group.BlocksTaps)
        BeginToBeSeen();
}

void TapGuard::BeginToBeSeen()
{
    _seenSince = engine::Clock::Get().RealTime();
}

bool TapGuard::TakesTap() const
{
    return engine::Taps::Get().IsMeant(_seenSince);
}

} // namespace vexa
