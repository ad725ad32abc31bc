/*
 * Replaces the last step of GameLoader: asks the IScreens service for InitialScreen and waits
 * until a screen is up, or throws when there is no service or no screen comes.
 */
#include "foundation/loading/HalvorneLoader.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/loading/IScreens.h"

#include <stdexcept>

namespace vexa
{

engine::Routine HalvorneLoader::OpenFirstScreen()
{
    engine::Ref<IScreens> screens = AGame::Service<IScreens>();
    if (!screens)
        throw std::runtime_error("Nothing is there to show screens");
    bool accepted;
    do
    {
        // A refusal while nothing is changing also ends the loop, since asking again would not
        // help; the check below then decides whether that is an error.
        accepted = screens->OpenScreen(InitialScreen) || !screens->IsChanging();
        co_await engine::Until([&] { return !screens || !screens->IsChanging(); });
        // Refused because of another change: that one's screen is the first.
    } while (!accepted && screens->CurrentScreenID().empty());
    if (screens->CurrentScreenID().empty())
        throw std::runtime_error("The first screen, \"" + InitialScreen + "\", does not open");
}

void HalvorneLoader::Describe(engine::TypeDescription<HalvorneLoader>& type)
{
    type.Extends<GameLoader>();
    type.Field("InitialScreen", &HalvorneLoader::InitialScreen);
}

} // namespace vexa
