#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace engine
{

/// Writes the text for a term on the label beside it, in the player's language, and again when that changes. A text
/// such as "{coins} coins" asks every ITextParameters beside it for its parameters.
class Localize : public Component
{
public:
    const std::string& Term() const { return _term; }
    /// Without a term the label keeps the text that it has.
    void SetTerm(std::string term);
    /// A parameter has another value.
    void Refresh();

    static void Describe(TypeDescription<Localize>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override;

    std::string _term;
};

/// The button beside it chooses a language.
class SetLanguage : public Component
{
public:
    std::string Language;

    void Choose();

    static void Describe(TypeDescription<SetLanguage>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override;
};

} // namespace engine
