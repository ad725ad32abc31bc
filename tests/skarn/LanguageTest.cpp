#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/text/Languages.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace engine;

namespace
{

/// All texts of members that are called "Term" or "TitleTerm" and the like.
void CollectTerms(const nlohmann::json& json, std::vector<std::string>& terms)
{
    for (const auto& [name, value] : json.items())
        if (value.is_structured())
            CollectTerms(value, terms);
        else if (json.is_object() && name.ends_with("Term") && value.is_string() && value != "")
            terms.push_back(value);
}

} // namespace

TEST(LanguageTest, EnglishHasAllThatContentSays)
{
    Context::Reset();
    Languages::Get().Load(ContentFolder() / "languages");
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ContentFolder()))
    {
        if (entry.path().extension() != ".json")
            continue;
        std::vector<std::string> terms;
        CollectTerms(nlohmann::json::parse(*ReadFile(entry.path())), terms);
        for (const std::string& term : terms)
            EXPECT_TRUE(Languages::Get().Knows(term))
                << entry.path() << " says \"" << term << "\", which content/languages/English.json does not have";
    }
    Context::Reset();
}
