#include "money/displays/CurrencyDisplay.h"

#include "engine/describe/TypeDescription.h"
#include "engine/text/Languages.h"
#include "foundation/helpers/TextHelpers.h"

namespace skarn
{

void CurrencyDisplay::Describe(engine::TypeDescription<CurrencyDisplay>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("UpdateText", &CurrencyDisplay::UpdateText);
    type.Field("UpdateIcon", &CurrencyDisplay::UpdateIcon);
    type.Field("UpdateTitle", &CurrencyDisplay::UpdateTitle);
    type.Field("UpdateTextColor", &CurrencyDisplay::UpdateTextColor);
    type.Field("UpdateIconColor", &CurrencyDisplay::UpdateIconColor);
    type.Field("UpdateTitleColor", &CurrencyDisplay::UpdateTitleColor);
    type.Field("UpdateBkgColor", &CurrencyDisplay::UpdateBkgColor);
    type.Field("UseTextAdditions", &CurrencyDisplay::UseTextAdditions);
    type.Field("Prefix", &CurrencyDisplay::Prefix);
    type.Field("Suffix", &CurrencyDisplay::Suffix);
    type.Field("SpriteSize", &CurrencyDisplay::SpriteSize);
    type.Field("UsePresetFormat", &CurrencyDisplay::UsePresetFormat);
    type.Field("TextField", &CurrencyDisplay::TextField);
    type.Field("TitleField", &CurrencyDisplay::TitleField);
    type.Field("CurrencyImage", &CurrencyDisplay::CurrencyImage);
    type.Field("Background", &CurrencyDisplay::Background);
    type.Field("CurrencyDefinition", &CurrencyDisplay::_definition);
}

void CurrencyDisplay::OnShow()
{
    AViewBehaviour::OnShow();
    UpdateGraphic();
}

void CurrencyDisplay::SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition)
{
    if (_definition == definition)
        return;
    _definition = definition;
    UpdateGraphic();
}

void CurrencyDisplay::SetAmount(std::int64_t amount)
{
    _longAmount = amount;
    SetCurrencyText(UsePresetFormat ? vexa::FormatHelper::FormatLargeNumber(amount) : std::to_string(amount));
}

std::string CurrencyDisplay::Format(double amount) const
{
    return UsePresetFormat ? vexa::FormatHelper::FormatLargeNumber(amount) : fmt::format("{}", amount);
}

void CurrencyDisplay::SetAmount(double amount)
{
    _doubleAmount = amount;
    SetCurrencyText(Format(amount));
}

std::string CurrencyDisplay::GetFormattedValue(double amount) const
{
    return WithAdditions(Format(amount));
}

void CurrencyDisplay::SetAmount(const vexa::ICurrencyAmount& amount)
{
    SetCurrencyDefinition(amount.GetDefinition());
    if (const auto* whole = dynamic_cast<const vexa::CurrencyAmountInt*>(&amount))
        SetAmount(whole->Value);
    else if (const auto* real = dynamic_cast<const vexa::CurrencyAmountDouble*>(&amount))
        SetAmount(real->Value);
}

void CurrencyDisplay::SetAmount(const vexa::ICurrencyAmount& amount, const engine::Color& color)
{
    SetAmount(amount);
    if (UpdateText)
        SetTextColor(color);
}

void CurrencyDisplay::SetCurrencyText(const vexa::ABaseCurrencyDefinition* definition, const std::string& text,
                                      const engine::Color& color)
{
    SetCurrencyDefinition(definition);
    SetCurrencyText(text);
    SetTextColor(color);
}

void CurrencyDisplay::SetCurrencyText(const std::string& text)
{
    if (!UpdateText)
        return;
    if (TextField)
        TextField->SetText(WithAdditions(text));
    OnDisplayUpdateEvent.Dispatch(*this);
}

void CurrencyDisplay::SetTextColor(const engine::Color& color)
{
    if (TextField)
        TextField->SetColor(color);
}

void CurrencyDisplay::UpdateGraphic()
{
    if (CurrencyImage)
        CurrencyImage->SetEnabled(_definition != nullptr);
    if (!_definition)
    {
        if (TextField && UpdateText)
            TextField->SetText("N/A");
        return;
    }
    if (CurrencyImage && UpdateIcon)
    {
        if (const auto& sprite = _definition->GetSprite(SpriteSize))
            CurrencyImage->SetSprite(sprite);
        CurrencyImage->GetSceneObject().SetActive(true);
    }
    if (CurrencyImage && UpdateIconColor)
        CurrencyImage->SetColor(_definition->IconColor);
    if (UpdateTextColor)
        SetTextColor(_definition->TextColor);
    if (Background && UpdateBkgColor)
        Background->SetColor(_definition->BackgroundColor);
    if (TitleField && UpdateTitle)
        TitleField->SetText(engine::Languages::Get().Translate(_definition->CurrencyTitleTerm));
    if (TitleField && UpdateTitleColor)
        TitleField->SetColor(_definition->TextColor);
}

engine::TweenHandle DOSetAmount(CurrencyDisplay& display, std::int32_t newAmount, float duration)
{
    return engine::TweenValue<std::int32_t>([&display] { return display.IntAmount(); },
                                            [&display](const std::int32_t& amount) { display.SetAmount(amount); },
                                            newAmount, duration)
        ->SetOwner(&display);
}

} // namespace skarn
