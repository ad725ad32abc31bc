#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace vexa
{

/// Shows the game's version on the label beside it.
class GameVersionTextController : public engine::Component
{
public:
    int VersionDepth = 4;
    std::string Prefix = "v_";
    std::string ZeroFormatting = "0002";

    static void Describe(engine::TypeDescription<GameVersionTextController>& type);

private:
    void OnStarted() override;
};

} // namespace vexa
