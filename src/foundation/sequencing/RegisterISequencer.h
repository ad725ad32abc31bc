#pragma once

#include "engine/object/Component.h"

namespace vexa
{

/// Sees to it that there is a sequencer, for scenes that are started without the game's own root.
class RegisterISequencer : public engine::Component
{
private:
    void OnStarted() override;
};

} // namespace vexa
