#include "money/flyins/CurrencyChunk.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/TextHelpers.h"

namespace skarn
{

void CurrencyChunk::Describe(engine::TypeDescription<CurrencyChunk>& type)
{
    type.Field("Value", &CurrencyChunk::Value);
    type.Field("Icon", &CurrencyChunk::Icon);
    type.Field("UpdateTextColor", &CurrencyChunk::UpdateTextColor);
    type.Field("UpdateIconColor", &CurrencyChunk::UpdateIconColor);
    type.Field("SpriteSize", &CurrencyChunk::SpriteSize);
}

void CurrencyChunk::SetValue(std::int32_t value)
{
    if (Value)
        Value->SetText(vexa::FormatHelper::FormatLargeNumber(value));
}

void CurrencyChunk::SetCurrency(const vexa::ABaseCurrencyDefinition& currency)
{
    if (Value && UpdateTextColor)
        Value->SetColor(currency.TextColor);
    if (!Icon)
        return;
    Icon->SetSprite(currency.GetSprite(SpriteSize));
    if (UpdateIconColor)
        Icon->SetColor(currency.IconColor);
}

} // namespace skarn
