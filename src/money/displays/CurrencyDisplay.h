#pragma once

#include "economy/CurrencyAmount.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "view/screens/ABaseViewBehaviour.h"

namespace skarn
{

/// Shows so much of a currency: the amount, and whatever its definition has for icon, title and colours.
///
///     Price->SetAmount(offer->GetPrice());
class CurrencyDisplay : public vexa::AViewBehaviour
{
public:
    bool UpdateText = true;
    bool UpdateIcon = true;
    bool UpdateTitle = false;
    bool UpdateTextColor = false;
    bool UpdateIconColor = false;
    bool UpdateTitleColor = false;
    bool UpdateBkgColor = false;
    bool UseTextAdditions = false;
    std::string Prefix;
    std::string Suffix;
    vexa::ABaseCurrencyDefinition::SpriteSize SpriteSize = vexa::ABaseCurrencyDefinition::SpriteSize::Normal;
    /// "1,250" instead of "1250".
    bool UsePresetFormat = true;
    engine::Ref<engine::Label> TextField;
    engine::Ref<engine::Label> TitleField;
    engine::Ref<engine::Image> CurrencyImage;
    engine::Ref<engine::Image> Background;

    const vexa::ABaseCurrencyDefinition* CurrencyDefinition() const { return _definition.Get(); }
    virtual void SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition);

    // Whole and real amounts are two numbers; each display uses one.

    std::int64_t LongAmount() const { return _longAmount; }
    std::int32_t IntAmount() const { return static_cast<std::int32_t>(_longAmount); }
    double DoubleAmount() const { return _doubleAmount; }
    void SetAmount(std::int64_t amount);
    void SetAmount(std::int32_t amount) { SetAmount(std::int64_t{amount}); }
    void SetAmount(double amount);
    void SetAmount(const vexa::ICurrencyAmount& amount);
    /// In this colour from then on.
    void SetAmount(const vexa::ICurrencyAmount& amount, const engine::Color& color);
    void AddCurrency(std::int64_t amount) { SetAmount(_longAmount + amount); }
    void AddCurrency(std::int32_t amount) { AddCurrency(std::int64_t{amount}); }
    void AddCurrency(double amount) { SetAmount(_doubleAmount + amount); }
    /// What SetAmount would write.
    std::string GetFormattedValue(double amount) const;

    void SetCurrencyText(const std::string& text);
    void SetCurrencyText(const vexa::ABaseCurrencyDefinition* definition, const std::string& text,
                         const engine::Color& color);
    void SetTextColor(const engine::Color& color);
    /// All but the amount.
    virtual void UpdateGraphic();

    engine::Event<CurrencyDisplay&> OnDisplayUpdateEvent;

    static void Describe(engine::TypeDescription<CurrencyDisplay>& type);

protected:
    void OnShow() override;

private:
    std::string Format(double amount) const;
    std::string WithAdditions(const std::string& text) const
    {
        return UseTextAdditions ? Prefix + text + Suffix : text;
    }

    engine::Ref<const vexa::ABaseCurrencyDefinition> _definition;
    std::int64_t _longAmount = 0;
    double _doubleAmount = 0;
};

/// Counts up or down to the amount.
engine::TweenHandle DOSetAmount(CurrencyDisplay& display, std::int32_t newAmount, float duration);

} // namespace skarn
