#pragma once

#include "engine/text/Languages.h"
#include "foundation/values/PriorityList.h"
#include "view/controls/Styles.h"
#include "view/texts/RichTextBuilder.h"

#include <memory>
#include <optional>

namespace engine
{
class Label;
class Localize;
} // namespace engine

namespace vexa
{

/// The value of one parameter of a text.
class ILocalizeParam
{
public:
    explicit ILocalizeParam(std::string paramName) : ParamName(std::move(paramName)) {}
    virtual ~ILocalizeParam() = default;
    std::string ParamName;
    virtual std::string GetParamValue() const = 0;
};

class IntLocalizeParam : public ILocalizeParam
{
public:
    IntLocalizeParam(std::string paramName, int value) : ILocalizeParam(std::move(paramName)), Value(value) {}
    int Value;
    std::string GetParamValue() const override { return std::to_string(Value); }
};

/// Another term, in the language of the moment.
class TermLocalizeParam : public ILocalizeParam
{
public:
    TermLocalizeParam(std::string paramName, std::string term)
        : ILocalizeParam(std::move(paramName)), Term(std::move(term))
    {
    }
    std::string Term;
    std::string GetParamValue() const override { return engine::Languages::Get().Translate(Term); }
};

class ColoredTermLocalizeParam : public TermLocalizeParam
{
public:
    ColoredTermLocalizeParam(std::string paramName, std::string term, const engine::Color& color)
        : TermLocalizeParam(std::move(paramName), std::move(term)), Color(color)
    {
    }
    engine::Color Color;
    std::string GetParamValue() const override
    {
        return RichTextBuilder().BeginColorRGB(Color).AddText(TermLocalizeParam::GetParamValue()).EndColor().Export();
    }
};

class CurrencyAmountLocalizeParam : public ILocalizeParam
{
public:
    CurrencyAmountLocalizeParam(std::string paramName, const CurrencyAmountInt& amount, bool numberInBold,
                                bool numberColored, bool iconColored)
        : ILocalizeParam(std::move(paramName))
    {
        SetCurrencyAmount(amount, numberInBold, numberColored, iconColored);
    }
    void SetCurrencyAmount(const CurrencyAmountInt& amount, bool numberInBold, bool numberColored, bool iconColored)
    {
        _isRichText = numberInBold || numberColored || iconColored;
        _text = CurrencyAmountText(amount, numberInBold, numberColored, iconColored);
    }
    bool IsRichText() const { return _isRichText; }
    std::string GetParamValue() const override { return _text; }

private:
    std::string _text;
    bool _isRichText = false;
};

using LocalizeParams = std::vector<std::shared_ptr<ILocalizeParam>>;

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

/// A text with all that belongs to it: its parameters, its colour, and how important it is.
struct UniversalTranslation : IPriorityItem
{
    std::string Term;
    bool ChangeColor = false;
    engine::Color TextColor = engine::Color::White();
    std::int32_t Priority = 0;
    vexa::LocalizeParams LocalizeParams;

    UniversalTranslation() = default;
    UniversalTranslation(std::string term, std::int32_t priority, vexa::LocalizeParams params = {})
        : Term(std::move(term)), Priority(priority), LocalizeParams(std::move(params))
    {
    }
    std::int32_t ItemPriority() const override { return Priority; }
    /// Designers set what belongs to no moment: parameters come from code.
    static void Describe(engine::TypeDescription<UniversalTranslation>& type);
};

class UniversalTranslationPreset : public engine::Asset
{
public:
    std::string Term;
    bool ChangeColor = false;
    /// Counts before TextColor.
    engine::Ref<ColorStylePreset> ColorStyle;
    engine::Color TextColor;
    std::int32_t Priority = 0;

    UniversalTranslation GetUniversalTranslation() const { return GetUniversalTranslation(Priority); }
    UniversalTranslation GetUniversalTranslation(std::int32_t overridePriority) const;
    static void Describe(engine::TypeDescription<UniversalTranslationPreset>& type);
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
