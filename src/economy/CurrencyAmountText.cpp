#include "economy/CurrencyAmountText.h"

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

} // namespace vexa
