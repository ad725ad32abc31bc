#pragma once

#include "foundation/loading/GameLoader.h"

namespace vexa
{

/// The game's loader: its first screen is the main menu.
class HalvorneLoader : public GameLoader
{
public:
    std::string InitialScreen = "SkarnMenu";

    static void Describe(engine::TypeDescription<HalvorneLoader>& type);

protected:
    engine::Routine OpenFirstScreen() override;
};

} // namespace vexa
