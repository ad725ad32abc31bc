#pragma once

#include "engine/object/Component.h"

namespace vexa
{

/// Sees to it that there are pools for everybody, for scenes that are started without the game's own root.
class RegisterGlobalSceneObjectPools : public engine::Component
{
private:
    void OnStarted() override;
};

} // namespace vexa
