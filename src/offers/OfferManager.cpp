#include "offers/OfferManager.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Sprite.h"
#include "view/toasts/InGameNotificationManager.h"
#include "view/windows/WindowManager.h"

namespace skarn
{

void OfferManager::Describe(engine::TypeDescription<OfferManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("SingleOfferWindow", &OfferManager::SingleOfferWindow);
    type.Field("OfferGenerators", &OfferManager::OfferGenerators);
    type.Field("NothingToOfferTitleTerm", &OfferManager::NothingToOfferTitleTerm);
    type.Field("NothingToOfferTextTerm", &OfferManager::NothingToOfferTextTerm);
    type.Field("NothingToOfferColor", &OfferManager::NothingToOfferColor);
    type.Field("NothingToOfferIcon", &OfferManager::NothingToOfferIcon);
}

OfferHandle OfferManager::GetOffer(const std::string& offerID) const
{
    for (const auto& each : OfferGenerators)
        if (const OfferHandle offer = each ? each->GetOffer(offerID) : nullptr)
            return offer;
    return nullptr;
}

std::shared_ptr<const vexa::IVirtualCurrencyOfferDefinition>
OfferManager::GetVirtualCurrencyOffer(const std::string& offerID) const
{
    return GetOffer(offerID);
}

OfferHandle OfferManager::TryGetCurrencyOffer(const vexa::CurrencyAmountInt& needed) const
{
    ClosestOffer closest(needed);
    for (const auto& each : OfferGenerators)
        if (each)
            closest.Consider(each->GetClosestOfferForCurrency(needed));
    return closest.Best();
}

bool OfferManager::DisplayOffer(const std::vector<std::shared_ptr<vexa::ICurrencyAmount>>& currenciesNeeded)
{
    const auto found = std::make_shared<OfferList>();
    for (const auto& each : currenciesNeeded)
        if (const auto* needed = dynamic_cast<const vexa::CurrencyAmountInt*>(each.get()))
            if (OfferHandle offer = TryGetCurrencyOffer(*needed))
                found->Offers.push_back(std::move(offer));
    if (!found->Offers.empty())
    {
        auto* windows = vexa::AGame::Service<vexa::WindowManager>();
        return windows && windows->OpenWindowOnRoot(SingleOfferWindow.Get(), found);
    }
    if (auto* toasts = vexa::AGame::Service<vexa::IInGameNotificationManager>(); toasts && !currenciesNeeded.empty())
        toasts->ShowNotification(std::make_shared<vexa::LocalizedInGameNotification>(
            NothingToOfferTitleTerm, NothingToOfferTextTerm, NothingToOfferColor, NothingToOfferIcon));
    return false;
}

} // namespace skarn
