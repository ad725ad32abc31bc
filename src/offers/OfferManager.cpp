#include "offers/OfferManager.h"

#include "economy/CurrencyManager.h"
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

bool OfferManager::IsWithinReach(const vexa::CurrencyAmountInt& price) const
{
    const auto* own = vexa::AGame::Service<vexa::ICurrencyManager>();
    if (!own || own->HasEnoughCurrency(price))
        return true;
    const auto* pocket = own->GetIntCurrencyPocket(price.UniqueID());
    const OfferHandle swap = TryGetCurrencyOffer(price.CopySet(price.Value - (pocket ? pocket->Value() : 0)));
    return swap && own->HasEnoughCurrency(GetOffer(swap->OfferID())->GetPrice());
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
        const auto top = windows ? windows->GetTopWindow() : nullptr;
        // One that he can't take either has told him where all of it comes from.
        if (top && top->GetWindowDefinition().ID == SingleOfferWindow->ID &&
            !IsWithinReach(GetOffer(found->Offers.front()->OfferID())->GetPrice()))
            return false;
        return windows && windows->OpenWindowOnRoot(SingleOfferWindow.Get(), found);
    }
    if (auto* toasts = vexa::AGame::Service<vexa::IInGameNotificationManager>(); toasts && !currenciesNeeded.empty())
        toasts->ShowNotification(std::make_shared<vexa::LocalizedInGameNotification>(
            NothingToOfferTitleTerm, NothingToOfferTextTerm, NothingToOfferColor, NothingToOfferIcon));
    return false;
}

} // namespace skarn
