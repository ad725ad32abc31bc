#include "engine/content/Content.h"
#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "skarn/GameContent.h"

#include <gtest/gtest.h>
#include <map>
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
        std::map<std::string, std::size_t> uses;
        for (const auto& asset : assets)
        {
            const auto fields = asset.flatten();
            for (const auto& [field, value] : fields.items())
                ++uses[field];
        }
        for (const auto& [name, asset] : assets.items())
            for (const auto& [field, count] : uses)
                if (count + 1 == assets.size() && !asset.contains(nlohmann::json::json_pointer(field)))
                    ADD_FAILURE() << file << ": " << name << " has no " << field << ", which all others have";
    }
}
