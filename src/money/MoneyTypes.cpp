#include "money/MoneyTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "money/windows/ExtendedControllers.h"
#include "money/windows/RateAppWindowController.h"
#include "money/windows/WindowExtensions.h"

namespace skarn
{

void RegisterMoneyTypes(engine::TypeRegistry& types)
{
    types.Add<HexConfirmationWindowController>("HexConfirmationWindowController");
    types.Add<OpenShopButton>("OpenShopButton");
    types.Add<RateAppWindowController>("RateAppWindowController");
    types.Add<ScreenControllerExtended>("ScreenControllerExtended");
    types.Add<WindowControllerExtended>("WindowControllerExtended");
    types.Add<WindowExtensions>("WindowExtensions");
}

} // namespace skarn
