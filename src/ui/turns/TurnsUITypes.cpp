#include "ui/turns/TurnsUITypes.h"

#include "engine/describe/TypeRegistry.h"
#include "ui/turns/GameUIPool.h"
#include "ui/turns/ItemViews.h"
#include "ui/turns/TurnViews.h"
#include "ui/turns/UnitUIView.h"

namespace skarn
{

void RegisterTurnsUITypes(engine::TypeRegistry& types)
{
    types.Add<BaseItemView>("BaseItemView");
    types.Add<ClickableBaseItemView>("ClickableBaseItemView");
    types.Add<ClosableUIView>("ClosableUIView");
    types.Add<DefaultObjectUIView>("DefaultObjectUIView");
    types.Add<GameUIPool>("GameUIPool");
    types.Add<IngameTopUIController>("IngameTopUIController");
    types.Add<NewTurnPopupController>("NewTurnPopupController");
    types.Add<SkipAnimationButtonController>("SkipAnimationButtonController");
    types.Add<UnitUIView>("UnitUIView");
}

} // namespace skarn
