#include "campaign/SkarnLevelManager.h"
#include "mapgen/SkarnNodeMapGenerator.h"
#include "support/Complaints.h"
#include "ui/Person.h"
#include "ui/PlayedGame.h"

#include <cstdlib>
#include <fmt/format.h>
#include <gmock/gmock.h>

namespace skarn
{
namespace
{

class JourneyTest : public PlayedGame
{
protected:
    static vexa::ScreenManager& Screens() { return Service<vexa::ScreenManager>(); }
};

/// From the first start on, by touches alone. JOURNEY=60 plays so many levels, and JOURNEY_SCREEN=768x1024 on such a
/// screen.
TEST_F(JourneyTest, GoesFromLevelToLevel)
{
    const auto setting = [](const char* name, const char* usual)
    {
        const char* value = std::getenv(name);
        return std::string(value ? value : usual);
    };
    const int wanted = std::stoi(setting("JOURNEY", "3"));
    const std::string screen = setting("JOURNEY_SCREEN", "360x780");

    SaveFolder fresh(false);
    engine::Screen::Get().SetSize({std::stof(screen), std::stof(screen.substr(screen.find('x') + 1))});
    engine::Random::SeedRun(wanted);
    StartGame(60, true);
    const engine::LogCapture log;
    Person person(wanted);
    int steps = 0;
    for (int lastWin = 0; Person::WonLevels() < wanted && steps - lastWin < 3000; ++steps)
    {
        const int before = Person::WonLevels();
        person.Step();
        if (Person::WonLevels() > before)
            lastWin = steps;
    }
    EXPECT_GE(Person::WonLevels(), wanted) << "stuck with " << person.Story();
    EXPECT_THAT(Complaints(log), testing::IsEmpty());
    if (wanted < 10)
        return;
    fmt::print("{} steps\n", steps);
    for (const auto& [what, times] : person.Tapped())
        fmt::print("{:5} {}\n", times, what);
}

TEST_F(JourneyTest, StartsOneLevelAtATime)
{
    auto& levels = Service<SkarnLevelManager>();
    levels.GenerateLevel(0, 0, true);
    const int heights = levels.WorldPresets[0]->MapGenerator->GetHeightsCount();
    levels.GenerateLevel(0, 19, true);
    Frames(60);
    EXPECT_EQ(OnScreen<SkarnGameWorld>().Data().LevelNumber(), 0);
    EXPECT_EQ(OnScreen<SkarnGameWorld>().Data().NumberOfHeights(), heights);
    EXPECT_FALSE(GlobalData::MainCampaignData()->TryGetLevelData(19));
}

} // namespace
} // namespace skarn
