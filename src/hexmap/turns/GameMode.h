#pragma once

#include "engine/content/Asset.h"

namespace vexa
{

/// A way to play.
class AGameMode : public engine::Asset
{
public:
    /// The screen with a level of it.
    std::string GameModeSceneName;

    static void Describe(engine::TypeDescription<AGameMode>& type);
};

class ClassicGameMode : public AGameMode
{
};

} // namespace vexa
