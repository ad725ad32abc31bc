#pragma once

#include "engine/text/Languages.h"
#include "foundation/texts/RichTextBuilder.h"
#include "foundation/texts/Styles.h"
#include "foundation/values/PriorityList.h"

#include <memory>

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

using LocalizeParams = std::vector<std::shared_ptr<ILocalizeParam>>;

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

} // namespace vexa
