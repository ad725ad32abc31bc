#pragma once

#include "economy/CurrencyAmountText.h"

#include <optional>

namespace engine
{
class Label;
class Localize;
} // namespace engine

namespace vexa
{

/// Answers for the Localize component beside it.
class UniversalParamProvider : public engine::Component, public engine::ITextParameters
{
public:
    LocalizeParams Params;
    std::optional<std::string> ParameterText(std::string_view name) const override;
    /// The parameters changed: the text is written anew.
    void OnLocalize();
};

/// A number for every parameter that its text has.
class SingleIntParam : public engine::Component, public engine::ITextParameters
{
public:
    int Value() const { return _value; }
    void SetValue(int value);
    std::optional<std::string> ParameterText(std::string_view) const override { return std::to_string(_value); }
    static void Describe(engine::TypeDescription<SingleIntParam>& type);

private:
    int _value = 0;
};

class SingleStringParam : public engine::Component, public engine::ITextParameters
{
public:
    /// Answers only to its own name.
    bool CheckParamName = false;
    std::string ParamName;

    const std::string& Value() const { return _value; }
    void SetValue(std::string value);
    std::optional<std::string> ParameterText(std::string_view name) const override;
    static void Describe(engine::TypeDescription<SingleStringParam>& type);

private:
    std::string _value;
};

/// An amount of a currency with its picture.
class CurrencyParam : public engine::Component, public engine::ITextParameters
{
public:
    bool CheckParamName = false;
    std::string ParamName;
    bool ApplyCurrencyColor = true;
    bool ApplyIconColor = true;
    bool DisplayNumberInBold = true;

    const CurrencyAmountInt& CurrencyAmount() const { return _amount; }
    void SetCurrencyAmount(const CurrencyAmountInt& amount);
    std::optional<std::string> ParameterText(std::string_view name) const override;
    static void Describe(engine::TypeDescription<CurrencyParam>& type);

private:
    CurrencyAmountInt _amount;
};

/// Shows such texts on the label beside it.
class UniversalTranslationBehaviour : public engine::Component
{
public:
    void SetTranslation(const UniversalTranslation& translation);
    /// The text is not written anew.
    void SetParams(const LocalizeParams& params);

private:
    void OnCreated() override { KeepDefaultColor(); }
    void KeepDefaultColor();
    std::optional<engine::Color> _defaultColor;
};

/// A term that a designer chooses.
struct TermSelector
{
    std::string Term;
    static void Describe(engine::TypeDescription<TermSelector>& type);
};

/// A term with the colours that its label gets; the second one is for the outline.
struct ColoredTermSelector : TermSelector
{
    bool UseColor = false;
    engine::Color Color = engine::Color::White();
    bool UseSecondaryColor = false;
    engine::Color SecondaryColor = engine::Color::Black();

    ColoredTermSelector() = default;
    ColoredTermSelector(bool useColor, const engine::Color& color, bool useSecondaryColor,
                        const engine::Color& secondaryColor)
        : UseColor(useColor), Color(color), UseSecondaryColor(useSecondaryColor), SecondaryColor(secondaryColor)
    {
    }
    void ApplyTo(engine::Localize* localize) const;
    static void Describe(engine::TypeDescription<ColoredTermSelector>& type);
};

} // namespace vexa
