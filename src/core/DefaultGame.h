#pragma once

#include "core/AGame.h"

namespace vexa
{

/// A root without services of its own.
class DefaultGame : public AGame
{
public:
    std::string GetNameForInstanceCreation() const override { return "[Game]"; }

protected:
    bool KeepAcrossScenes() const override { return true; }
};

} // namespace vexa
