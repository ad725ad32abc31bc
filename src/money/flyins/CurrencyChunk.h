#pragma once

#include "economy/CurrencyDefinition.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace skarn
{

/// A little piece of a currency that flies or falls: how much it is, and what.
class CurrencyChunk : public engine::Component
{
public:
    // Both are optional.
    engine::Ref<engine::Label> Value;
    engine::Ref<engine::Image> Icon;
    bool UpdateTextColor = true;
    bool UpdateIconColor = true;
    vexa::ABaseCurrencyDefinition::SpriteSize SpriteSize = vexa::ABaseCurrencyDefinition::SpriteSize::Small;

    void SetValue(std::int32_t value);
    void SetCurrency(const vexa::ABaseCurrencyDefinition& currency);

    static void Describe(engine::TypeDescription<CurrencyChunk>& type);
};

} // namespace skarn
