#pragma once

#include "view/texts/UniversalTranslation.h"

namespace skarn
{

/// What the gallery of controls cannot say by content alone: texts with changing parameters, and toasts.
class GalleryControls : public engine::Component
{
public:
    engine::Ref<vexa::CurrencyDefinitionInt> Currency;
    engine::Ref<vexa::CurrencyParam> Purse;
    engine::Ref<vexa::UniversalTranslationBehaviour> Sentence;
    engine::Ref<engine::Sprite> ToastIcon;
    engine::Ref<vexa::ColorStylePreset> ToastTitle;

    /// Fills the purse and tells where that came from.
    void FindCoins();
    /// One with a title and one of a single line.
    void ShowToasts();

    static void Describe(engine::TypeDescription<GalleryControls>& type);

private:
    void OnStarted() override { FindCoins(); }

    int _found = 0;
};

} // namespace skarn
