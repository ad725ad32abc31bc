/*
 * Supplies localized texts with parameter values, and sets their terms and colours. The parameter
 * components answer ParameterText by name, and their setters refresh the Localize on the same
 * object so that the text picks up the new value. UniversalTranslationBehaviour applies a whole
 * translation in a fixed order: colour, parameters, then term. ColoredTermSelector is the simpler
 * way, with a term and optional colours for a given Localize.
 */
#include "view/texts/UniversalTranslation.h"

#include "engine/describe/TypeDescription.h"
#include "engine/text/Localize.h"
#include "engine/ui/Label.h"

#include <algorithm>

namespace vexa
{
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
    // Empty entries are skipped, and of several with the same name the first counts.
    const auto at = std::ranges::find_if(Params, [&](const auto& param) { return param && param->ParamName == name; });
    // No value at all, rather than an empty text, tells the caller that the name is unknown here.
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
    // Tied to the setter rather than to the field, so that a value set this way refreshes the text
    // as well.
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
    // Without CheckParamName the value answers to every name, which suits a text with a single
    // parameter.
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
    // Built at each request from the present amount and flags; no finished text is kept.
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

void UniversalTranslationBehaviour::KeepDefaultColor()
{
    const auto* label = GetSceneObject().GetComponent<engine::Label>();
    // Kept only once, before the first translation colours the label. Taken later, the colour of a
    // translation would pass for the default.
    if (label && !_defaultColor)
        _defaultColor = label->GetColor();
}

void UniversalTranslationBehaviour::SetTranslation(const UniversalTranslation& translation)
{
    // Texts are set on objects, too, that have not been active yet.
    KeepDefaultColor();
    // A translation without a colour of its own brings the default back, so the colour of the one
    // before doesn't stick. KeepDefaultColor has filled the default whenever there is a label.
    if (auto* label = GetSceneObject().GetComponent<engine::Label>())
        label->SetColor(translation.ChangeColor ? translation.TextColor : *_defaultColor);
    // Parameters first: the text asks for them as soon as the term is there.
    SetParams(translation.LocalizeParams);
    if (auto* localize = GetSceneObject().GetComponent<engine::Localize>())
        localize->SetTerm(translation.Term);
}

// Only replaces the list and refreshes nothing; SetTranslation relies on the SetTerm that follows.
void UniversalTranslationBehaviour::SetParams(const LocalizeParams& params)
{
    engine::SceneObject& text = GetSceneObject();
    // An empty list adds no provider, but it still has to reach an existing one, or the old
    // parameters would stay.
    if (!params.empty() || text.GetComponent<UniversalParamProvider>())
        text.GetOrAddComponent<UniversalParamProvider>().Params = params;
}

// A colour whose flag is off stays as the label has it; unlike SetTranslation, nothing returns to
// a default.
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
