#include "engine/content/Content.h"
#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "skarn/GameContent.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

TEST(GameContent, EveryFileLoads)
{
    engine::Context::Reset();
    skarn::OpenGameContent();
    for (const std::string& problem : engine::Content::Get().Check())
        ADD_FAILURE() << problem;
    engine::Context::Reset();
}

/// A field that was forgotten is no mistake to the game, but the player misses a picture, a title or a spell.
TEST(GameContent, HeroesAndCurrenciesSayWhatAllOthersSay)
{
    for (const char* file : {"heroes/heroes.assets.json", "economy/currencies.assets.json"})
    {
        const auto assets = nlohmann::json::parse(*engine::ReadFile(engine::ContentFolder() / file));
        for (const auto& [field, value] : assets.front().items())
        {
            std::vector<std::string> without;
            for (const auto& [name, asset] : assets.items())
                if (!asset.contains(field))
                    without.push_back(name);
            if (without.size() == 1)
                ADD_FAILURE() << file << ": " << without.front() << " has no " << field << ", which all others have";
        }
    }
}
