#include "ui/gallery/GalleryControls.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "view/toasts/InGameNotificationManager.h"

using namespace vexa;

namespace skarn
{

void GalleryControls::FindCoins()
{
    constexpr int Coins = 250;
    const engine::Color gold = Currency->TextColor;
    ++_found;
    Purse->SetCurrencyAmount({Currency.Get(), _found * Coins});
    UniversalTranslation sentence("Gallery/Found", 0);
    sentence.LocalizeParams = {
        std::make_shared<CurrencyAmountLocalizeParam>("coins", CurrencyAmountInt(Currency.Get(), Coins), true, true,
                                                      true),
        std::make_shared<ColoredTermLocalizeParam>("place", _found % 2 ? "Gallery/Forest" : "Gallery/Summit", gold),
        std::make_shared<IntLocalizeParam>("times", _found)};
    Sentence->SetTranslation(sentence);
}

void GalleryControls::ShowToasts()
{
    auto* toasts = AGame::Service<IInGameNotificationManager>();
    if (!toasts)
        return;
    toasts->ShowNotification(std::make_shared<LocalizedInGameNotification>("Gallery/ToastTitle", "Gallery/ToastText",
                                                                           ToastTitle->Color, ToastIcon));
    toasts->ShowNotification(std::make_shared<LocalizedInGameInfoNotification>("Gallery/Toast", ToastIcon));
}

void GalleryControls::Describe(engine::TypeDescription<GalleryControls>& type)
{
    type.Field("Currency", &GalleryControls::Currency);
    type.Field("Purse", &GalleryControls::Purse);
    type.Field("Sentence", &GalleryControls::Sentence);
    type.Field("ToastIcon", &GalleryControls::ToastIcon);
    type.Field("ToastTitle", &GalleryControls::ToastTitle);
    type.Method("FindCoins", &GalleryControls::FindCoins);
    type.Method("ShowToasts", &GalleryControls::ShowToasts);
}

} // namespace skarn
