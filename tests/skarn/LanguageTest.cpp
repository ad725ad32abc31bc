#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/text/Languages.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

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

std::multiset<std::string> Parameters(const std::string& text)
{
    static const std::regex parameter("\\{\\w+\\}");
    return {std::sregex_token_iterator(text.begin(), text.end(), parameter), {}};
}

nlohmann::json Terms(const std::filesystem::path& language)
{
    return nlohmann::json::parse(*ReadFile(language))["terms"];
}

} // namespace

TEST(LanguageTest, EveryLanguageSaysAllThatEnglishDoes)
{
    const nlohmann::json english = Terms(ContentFolder() / "languages/English.json");
    for (const auto& file : std::filesystem::directory_iterator(ContentFolder() / "languages"))
    {
        const nlohmann::json terms = Terms(file.path());
        std::string missing, different, left;
        for (const auto& [term, text] : english.items())
            // The engine's galleries speak English.
            if (term.starts_with("Gallery/"))
                continue;
            else if (!terms.contains(term))
                missing += " " + term;
            else if (Parameters(terms[term]) != Parameters(text))
                different += " " + term;
        for (const auto& [term, text] : terms.items())
            if (!english.contains(term))
                left += " " + term;
        const std::string name = file.path().filename();
        if (!missing.empty())
            ADD_FAILURE() << name << " lacks" << missing;
        if (!different.empty())
            ADD_FAILURE() << name << " has other {parameters} than English.json in" << different;
        if (!left.empty())
            ADD_FAILURE() << name << " has what English.json lacks:" << left;
    }
}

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
