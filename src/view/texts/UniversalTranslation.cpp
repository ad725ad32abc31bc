#include "view/texts/UniversalTranslation.h"

#include "engine/describe/TypeDescription.h"
#include "engine/text/Localize.h"
#include "engine/ui/Label.h"

#include <algorithm>

namespace vexa
{

std::string CurrencyAmountText(const CurrencyAmountInt& amount, bool numberInBold, bool numberColored, bool iconColored)
{
    RichTextBuilder text;
    const std::string number = std::to_string(amount.Value);
    const auto& currency = amount.CurrencyDefinition;
    if (!currency)
        return number;
    if (numberInBold)
        text.BeginBold();
    if (numberColored)
        text.BeginColorRGB(currency->TextColor).AddText(number).EndColor();
    else
        text.AddText(number);
    if (numberInBold)
        text.EndBold();
    if (currency->TextSpriteName.empty())
        return text.Export();
    if (iconColored)
        text.AddColoredRGBSprite(currency->TextSpriteName, currency->IconColor);
    else
        text.AddSprite(currency->TextSpriteName);
    return text.Export();
}

namespace
{

void Refresh(const engine::Component& source)
{
    if (auto* localize = source.GetSceneObject().GetComponent<engine::Localize>())
        localize->Refresh();
}

} // namespace

// --- Sources of parameters ---

std::optional<std::string> UniversalParamProvider::ParameterText(std::string_view name) const
{
    const auto at = std::ranges::find_if(Params, [&](const auto& param) { return param && param->ParamName == name; });
    return at == Params.end() ? std::nullopt : std::optional((*at)->GetParamValue());
}

void UniversalParamProvider::OnLocalize()
{
    Refresh(*this);
}

void SingleIntParam::SetValue(int value)
{
    _value = value;
    Refresh(*this);
}

void SingleIntParam::Describe(engine::TypeDescription<SingleIntParam>& type)
{
    type.Property("Value", &SingleIntParam::Value, &SingleIntParam::SetValue);
    type.Method("SetValue", &SingleIntParam::SetValue);
}

void SingleStringParam::SetValue(std::string value)
{
    _value = std::move(value);
    Refresh(*this);
}

std::optional<std::string> SingleStringParam::ParameterText(std::string_view name) const
{
    return CheckParamName && name != ParamName ? std::nullopt : std::optional(_value);
}

void SingleStringParam::Describe(engine::TypeDescription<SingleStringParam>& type)
{
    type.Field("CheckParamName", &SingleStringParam::CheckParamName);
    type.Field("ParamName", &SingleStringParam::ParamName);
    type.Field("Value", &SingleStringParam::_value);
}

void CurrencyParam::SetCurrencyAmount(const CurrencyAmountInt& amount)
{
    _amount = amount;
    Refresh(*this);
}

std::optional<std::string> CurrencyParam::ParameterText(std::string_view name) const
{
    if (CheckParamName && name != ParamName)
        return std::nullopt;
    return CurrencyAmountText(_amount, DisplayNumberInBold, ApplyCurrencyColor, ApplyIconColor);
}

void CurrencyParam::Describe(engine::TypeDescription<CurrencyParam>& type)
{
    type.Field("CheckParamName", &CurrencyParam::CheckParamName);
    type.Field("ParamName", &CurrencyParam::ParamName);
    type.Field("ApplyCurrencyColor", &CurrencyParam::ApplyCurrencyColor);
    type.Field("ApplyIconColor", &CurrencyParam::ApplyIconColor);
    type.Field("DisplayNumberInBold", &CurrencyParam::DisplayNumberInBold);
    type.Field("CurrencyAmount", &CurrencyParam::_amount);
}

// --- Texts ---

void UniversalTranslation::Describe(engine::TypeDescription<UniversalTranslation>& type)
{
    type.Field("Term", &UniversalTranslation::Term);
    type.Field("ChangeColor", &UniversalTranslation::ChangeColor);
    type.Field("TextColor", &UniversalTranslation::TextColor);
    type.Field("Priority", &UniversalTranslation::Priority);
}

UniversalTranslation UniversalTranslationPreset::GetUniversalTranslation(std::int32_t overridePriority) const
{
    UniversalTranslation translation(Term, overridePriority);
    translation.ChangeColor = ChangeColor;
    translation.TextColor = ColorStyle ? ColorStyle->Color : TextColor;
    return translation;
}

void UniversalTranslationPreset::Describe(engine::TypeDescription<UniversalTranslationPreset>& type)
{
    type.Field("Term", &UniversalTranslationPreset::Term);
    type.Field("ChangeColor", &UniversalTranslationPreset::ChangeColor);
    type.Field("ColorStyle", &UniversalTranslationPreset::ColorStyle);
    type.Field("TextColor", &UniversalTranslationPreset::TextColor);
    type.Field("Priority", &UniversalTranslationPreset::Priority);
}

void UniversalTranslationBehaviour::KeepDefaultColor()
{
    const auto* label = GetSceneObject().GetComponent<engine::Label>();
    if (label && !_defaultColor)
        _defaultColor = label->GetColor();
}

void UniversalTranslationBehaviour::SetTranslation(const UniversalTranslation& translation)
{
    // Texts are set on objects, too, that have not been active yet.
    KeepDefaultColor();
    if (auto* label = GetSceneObject().GetComponent<engine::Label>())
        label->SetColor(translation.ChangeColor ? translation.TextColor : *_defaultColor);
    // Parameters first: the text asks for them as soon as the term is there.
    SetParams(translation.LocalizeParams);
    if (auto* localize = GetSceneObject().GetComponent<engine::Localize>())
        localize->SetTerm(translation.Term);
}

void UniversalTranslationBehaviour::SetParams(const LocalizeParams& params)
{
    engine::SceneObject& text = GetSceneObject();
    if (!params.empty() || text.GetComponent<UniversalParamProvider>())
        text.GetOrAddComponent<UniversalParamProvider>().Params = params;
}

void ColoredTermSelector::ApplyTo(engine::Localize* localize) const
{
    if (!localize)
        return;
    localize->SetTerm(Term);
    localize->SetEnabled(true);
    auto* label = localize->GetSceneObject().GetComponent<engine::Label>();
    if (label && UseColor)
        label->SetColor(Color);
    if (label && UseSecondaryColor)
        label->SetOutlineColor(SecondaryColor);
}

void TermSelector::Describe(engine::TypeDescription<TermSelector>& type)
{
    type.Field("Term", &TermSelector::Term);
}

void ColoredTermSelector::Describe(engine::TypeDescription<ColoredTermSelector>& type)
{
    type.Extends<TermSelector>();
    type.Field("UseColor", &ColoredTermSelector::UseColor);
    type.Field("Color", &ColoredTermSelector::Color);
    type.Field("UseSecondaryColor", &ColoredTermSelector::UseSecondaryColor);
    type.Field("SecondaryColor", &ColoredTermSelector::SecondaryColor);
}

} // namespace vexa
