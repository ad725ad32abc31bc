#pragma once

#include "money/windows/ExtendedControllers.h"

namespace skarn
{

/// The shop. Its cards sell by themselves; the currency that it is opened with is what the player lacks.
class ShopWindowController : public WindowControllerExtended
{
};

} // namespace skarn
