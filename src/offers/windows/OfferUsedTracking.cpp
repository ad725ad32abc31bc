#include "offers/windows/OfferUsedTracking.h"

#include "core/AGame.h"
#include "money/exchange/VCExchangeButton.h"
#include "services/analytics/IAnalytics.h"

namespace skarn
{

void OfferUsedTracking::OnCreated()
{
    if (auto* consumer = GetSceneObject().GetComponent<IOfferConsumer>())
        consumer->OnOfferConsumedEvent.Add(this, &OfferUsedTracking::OnOfferConsumed);
}

void OfferUsedTracking::OnOfferConsumed(IOfferConsumer&, const std::string& offerID)
{
    if (auto* analytics = vexa::AGame::Service<vexa::IAnalytics>())
        analytics->LogEvent("OfferConsumed", "offer", offerID);
}

} // namespace skarn
