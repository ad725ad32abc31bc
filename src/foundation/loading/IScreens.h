#pragma once

#include "foundation/loading/IHasLoadingRoutine.h"

#include <string>

namespace vexa
{

/// What the start of the game needs of whoever shows the screens.
class IScreens : public IHasLoadingRoutine
{
public:
    /// Changes to another screen. False while another change is running.
    virtual bool OpenScreen(const std::string& name) = 0;
    virtual bool IsChanging() const = 0;
    /// Empty when there is none.
    virtual std::string CurrentScreenID() const = 0;
    /// The screens that are kept ready have been loaded.
    virtual bool Preloaded() const = 0;
};

} // namespace vexa
