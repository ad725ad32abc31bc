/*
 * Reads languages from JSON files, keeps one of them current, and answers with its terms and its
 * way of writing numbers. Load picks the current language from a list of wishes, and SetCurrent
 * tells listeners of a change. Look-ups try the current language, then English, then fall back to
 * the term itself. FillIn stands apart and puts values into finished text.
 */
#include "engine/text/Languages.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/describe/Json.h"

#include <algorithm>
#include <stdexcept>

namespace engine
{
namespace
{

constexpr std::string_view English = "English";

/// "pt-BR" speaks "pt" too.
bool Speaks(std::string_view preferred, std::string_view code)
{
    // The index stays inside preferred: equal strings are settled before, so one that starts with
    // code is longer here.
    return preferred == code || (preferred.starts_with(code) && preferred[code.size()] == '-');
}

} // namespace

Languages& Languages::Get()
{
    return Context::Get<Languages>();
}

void Languages::Language::Check()
{
    if (Name.empty() || Code.empty())
        throw std::runtime_error("a language needs a \"name\" and a \"code\"");
    // Only the digits are checked; what stands between them is free. "1,234,567.8" and
    // "12,34,567.8" both pass, and Behind relies on finding each digit once and in order.
    std::string digits = Number;
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    if (digits != "12345678")
        throw std::runtime_error("\"number\" is not how one writes 1234567.8");
}

void Languages::Language::Describe(TypeDescription<Language>& type)
{
    type.Field("name", &Language::Name);
    type.Field("code", &Language::Code);
    type.Field("number", &Language::Number);
    type.Field("terms", &Language::Terms);
    type.AfterRead(&Language::Check);
}

void Languages::Load(const std::filesystem::path& folder, const std::vector<std::string>& preferred)
{
    // With an error code, a folder that cannot be opened gives an empty walk instead of an
    // exception.
    std::error_code missing;
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder, missing))
        if (entry.path().extension() == ".json")
            files.push_back(entry.path());
    if (files.empty())
        LogError("{}: there are no languages", folder.string());
    // A directory has no fixed order, and the first match wins in the look-ups below.
    std::ranges::sort(files);
    for (const std::filesystem::path& file : files)
        Guard("Languages",
              [&]
              {
                  Language language;
                  ReadJsonFile(file, language);
                  _languages.push_back(std::move(language));
              });

    // The order of wishes outweighs that of the files. If none matches, the current language stays
    // as it is.
    for (const std::string& code : preferred)
    {
        const auto speaks = [&](const Language& language)
        { return code == language.Name || Speaks(code, language.Code); };
        if (const auto at = std::ranges::find_if(_languages, speaks); at != _languages.end())
            return SetCurrent(at->Name);
    }
}

std::vector<std::string> Languages::Names() const
{
    std::vector<std::string> names;
    for (const Language& language : _languages)
        names.push_back(language.Name);
    return names;
}

const Languages::Language* Languages::Find(std::string_view name) const
{
    const auto at = std::ranges::find(_languages, name, &Language::Name);
    return at == _languages.end() ? nullptr : &*at;
}

void Languages::SetCurrent(std::string_view name)
{
    if (name == _current || !Find(name))
        return;
    // Set before the dispatch, so that listeners already read the new language.
    _current = name;
    Changed.DispatchGuarded("Another language");
}

const std::string* Languages::FindText(std::string_view name, const std::string& term) const
{
    const Language* language = Find(name);
    if (!language)
        return nullptr;
    const auto at = language->Terms.find(term);
    return at == language->Terms.end() ? nullptr : &at->second;
}

const std::string& Languages::Translate(const std::string& term) const
{
    if (const std::string* text = FindText(_current, term))
        return *text;
    // The result may be the argument itself, so it must not be kept longer than term lives.
    const std::string* text = FindText(English, term);
    return text ? *text : term;
}

bool Languages::Knows(const std::string& term) const
{
    return FindText(_current, term) || FindText(English, term);
}

std::string_view Languages::Language::Behind(char digit) const
{
    // In "1,234,567.8" the text behind 4 is ",", behind 7 it is ".", and behind 2 it is empty.
    const std::size_t begin = Number.find(digit) + 1;
    return std::string_view(Number).substr(begin, Number.find_first_of("12345678", begin) - begin);
}

std::string Languages::WriteNumber(std::string_view digits) const
{
    static const Language inEnglish;
    const Language* found = Find(_current);
    const Language& language = found ? *found : inEnglish;
    const std::size_t point = std::min(digits.find('.'), digits.size());
    std::string text(digits.substr(0, point));
    const std::size_t first = text.starts_with('-') ? 1 : 0;
    // Behind the thousands some count in hundreds.
    const std::size_t step = language.Behind('2').empty() ? 3 : 2;
    // Separators go in from the right, so places further left stay valid. 1234567 gets one at 4
    // and, with a step of 3, one at 1: "1,234,567". A step of 2 gives "12,34,567". A minus sign is
    // not counted, so "-123" stays whole.
    for (std::size_t place = text.size(), size = 3; place > first + size; size = step)
        text.insert(place -= size, language.Behind('4'));
    if (point < digits.size())
        text.append(language.Behind('7')).append(digits.substr(point + 1));
    return text;
}

std::string FillIn(std::string_view text, const std::vector<ITextParameters*>& sources)
{
    std::string filled;
    while (true)
    {
        const std::size_t open = text.find('{');
        const std::size_t close = text.find('}', open == text.npos ? open : open + 1);
        if (close == text.npos)
            return filled.append(text);
        filled.append(text.substr(0, open));
        // In "Hi {name}!" the braces are at 3 and 8, so four letters from 4 are the name. The
        // first source that knows it wins; an unknown one stays with its braces. Inserted text is
        // not searched again.
        const std::string_view name = text.substr(open + 1, close - open - 1);
        std::optional<std::string> known;
        for (const ITextParameters* source : sources)
            if ((known = source->ParameterText(name)))
                break;
        filled.append(known ? *known : text.substr(open, close + 1 - open));
        text.remove_prefix(close + 1);
    }
}

} // namespace engine
