#include "money/exchange/PaidButton.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Sprite.h"

#include <algorithm>

namespace skarn
{
namespace
{

bool IsMissing(const CurrencyDisplay& price)
{
    // Of the two amounts one is 0.
    const double needed = static_cast<double>(price.LongAmount()) + price.DoubleAmount();
    bool enough = !price.CurrencyDefinition();
    vexa::WithPocket(vexa::ICurrencyManager::OwnPocket(price.CurrencyDefinition()),
                     [&](const auto& own) { enough = static_cast<double>(own.Value()) >= needed; });
    return !enough;
}

} // namespace

void PaidButton::OnCreated()
{
    const engine::SceneObject& object = GetSceneObject();
    _button = object.GetComponent<engine::Button>();
    _image = object.GetComponent<engine::Image>();
    _sprite = _image->GetSprite();
    _pressedSprite = _button->PressedSprite;
    for (const auto& price : Prices)
        _colors.push_back(price->TextField->GetColor());
    _missing.resize(Prices.size());
    _button->Hears = engine::HeardTaps::AfterRest;
}

void PaidButton::OnFrame()
{
    for (std::size_t i = 0; i < Prices.size(); ++i)
    {
        const bool missing = IsMissing(*Prices[i]);
        if (missing == _missing[i])
            continue;
        _missing[i] = missing;
        engine::Label* text = Prices[i]->TextField.Get();
        // It may still shake and fade back to the colour that it had.
        engine::Tweens::Get().Kill(text, true);
        text->SetColor(missing ? MissingColor : _colors[i]);
    }
    const bool dull = std::ranges::count(_missing, true) > 0;
    if (dull == std::exchange(_dull, dull) || !DullSprite)
        return;
    _image->SetSprite(dull ? DullSprite : _sprite);
    _button->PressedSprite = dull ? DullSprite : _pressedSprite;
}

void PaidButton::Describe(engine::TypeDescription<PaidButton>& type)
{
    type.Field("Prices", &PaidButton::Prices);
    type.Field("DullSprite", &PaidButton::DullSprite);
    type.Field("MissingColor", &PaidButton::MissingColor);
}

} // namespace skarn
