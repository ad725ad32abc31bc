#pragma once

#include "economy/CurrencyAmount.h"
#include "foundation/texts/UniversalTranslation.h"

namespace vexa
{

/// How the amount of a currency is written: the number, then the currency's picture. Without a currency the bare
/// number.
std::string CurrencyAmountText(const CurrencyAmountInt& amount, bool numberInBold, bool numberColored,
                               bool iconColored);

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

} // namespace vexa
