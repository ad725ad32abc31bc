#pragma once

#include "engine/object/Component.h"
#include "engine/ui/CanvasGroup.h"

namespace skarn
{

/// Fades its `CanvasGroup` for as long as the money at the top lies over it, as it does while more than usual flies in.
class GivesWayToMoney : public engine::Component
{
public:
    static void Describe(engine::TypeDescription<GivesWayToMoney>&) {}

private:
    void OnFrame() override;

    bool _isAway = false;
};

} // namespace skarn
