#include "offers/OffersTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "offers/HexSpecialOfferManager.h"
#include "offers/OfferManager.h"
#include "offers/ShortcutOfferController.h"
#include "offers/SpecialOfferAvailableNotificationPreset.h"
#include "offers/TimedOutVideoReward.h"
#include "offers/windows/OfferUsedTracking.h"
#include "offers/windows/ShopSpecialOfferDisplay.h"
#include "offers/windows/SingleOfferWindowController.h"
#include "offers/windows/SpecialOfferWindowController.h"

namespace skarn
{

void RegisterOffersTypes(engine::TypeRegistry& types)
{
    types.Add<VirtualCurrencyOfferDefinition>("VirtualCurrencyOfferDefinition");
    types.AddAbstract<AOfferGenerator>("AOfferGenerator");
    types.Add<BasicOfferGenerator>("BasicOfferGenerator");
    types.Add<FragmentOfferGenerator>("FragmentOfferGenerator");
    types.Add<OfferManager>("OfferManager");

    types.Add<SpecialOfferDefinition>("SpecialOfferDefinition");
    types.Add<HexSpecialOfferManager>("HexSpecialOfferManager");
    types.Add<SpecialOfferAvailableNotificationPreset>("SpecialOfferAvailableNotificationPreset");

    types.Add<DiminishingTimedOfferDefinition>("DiminishingTimedOfferDefinition");
    types.Add<DiminishingTimedFragmentOfferDefinition>("DiminishingTimedFragmentOfferDefinition");
    types.Add<ShortcutOfferController>("ShortcutOfferController");
    types.Add<TimedOutVideoReward>("TimedOutVideoReward");

    types.Add<OfferUsedTracking>("OfferUsedTracking");
    types.Add<SingleOfferWindowController>("SingleOfferWindowController");
    types.Add<HexSpecialOfferRewardsDisplay>("HexSpecialOfferRewardsDisplay");
    types.Add<SpecialOfferDisplay>("SpecialOfferDisplay");
    types.Add<SpecialOfferWindowController>("SpecialOfferWindowController");
    types.Add<ShopSpecialOfferDisplay>("ShopSpecialOfferDisplay");
    types.Add<SpecialOfferButton>("SpecialOfferButton");
}

} // namespace skarn
