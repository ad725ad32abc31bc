#pragma once

#include "engine/base/Described.h"
#include "engine/base/Signal.h"

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// The player's choice is kept under this name.
inline constexpr std::string_view LanguagePreference = "Language";

/// Knows things that texts speak about, such as the number of coins: put one beside a Localize.
class ITextParameters
{
public:
    virtual ~ITextParameters() = default;
    /// None when it does not know this parameter.
    virtual std::optional<std::string> ParameterText(std::string_view name) const = 0;
};

/// One of them, for a text that code puts together.
class TextParameter : public ITextParameters
{
public:
    TextParameter(std::string name, std::string text) : _name(std::move(name)), _text(std::move(text)) {}
    std::optional<std::string> ParameterText(std::string_view name) const override
    {
        return name == _name ? std::optional(_text) : std::nullopt;
    }

private:
    std::string _name, _text;
};

/// What the game says, in the language that the player chose. Code and content name their texts by terms; a file for
/// each language says what a term means there.
class Languages
{
public:
    static Languages& Get();

    /// Reads all languages of this folder and chooses the first of the preferred ones that is there, or English. They
    /// are told by their names or by codes such as "de" and "pt-BR".
    void Load(const std::filesystem::path& folder, const std::vector<std::string>& preferred = {});

    /// The names of all languages, as content calls them.
    std::vector<std::string> Names() const;
    /// The current language's name.
    const std::string& Current() const { return _current; }
    /// Does nothing when there is no such language.
    void SetCurrent(std::string_view name);

    /// The text for a term, with its parameters as they stand in the file. What has no translation is shown in English,
    /// and a term that nobody knows as itself.
    const std::string& Translate(const std::string& term) const;
    bool Knows(const std::string& term) const;
    /// Plain digits, with a point before decimals, as the current language writes them: 1241.5 is 1,241.5 or 1.241,5 or
    /// 1 241,5.
    std::string WriteNumber(std::string_view digits) const;

    /// The player chose another language.
    Signal<> Changed;

private:
    struct Language
    {
        std::string Name;
        std::string Code;
        /// How this number is written there.
        std::string Number = "1,234,567.8";
        std::map<std::string, std::string> Terms;

        void Check();
        /// What stands behind this digit of the number.
        std::string_view Behind(char digit) const;
        static void Describe(TypeDescription<Language>& type);
    };

    const Language* Find(std::string_view name) const;
    /// Null when it has no translation in that language.
    const std::string* FindText(std::string_view language, const std::string& term) const;

    std::vector<Language> _languages;
    std::string _current = "English";
};

/// Replaces `{name}` in a text by what one of the sources knows about it; the first that does counts. What nobody knows
/// stays as it is.
std::string FillIn(std::string_view text, const std::vector<ITextParameters*>& sources);

} // namespace engine
