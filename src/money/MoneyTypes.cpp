#include "money/MoneyTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "money/displays/CurrencyControllers.h"
#include "money/displays/CurrencyRewardsDisplay.h"
#include "money/exchange/PaidButton.h"
#include "money/exchange/VCExchangeButton.h"
#include "money/flyins/CurrencyChunk.h"
#include "money/flyins/WalletChunks.h"
#include "money/overlay/CurrencyChangeParticles.h"
#include "money/overlay/GivesWayToMoney.h"
#include "money/windows/ExtendedControllers.h"
#include "money/windows/RateAppWindowController.h"
#include "money/windows/WindowExtensions.h"

namespace skarn
{

void RegisterMoneyTypes(engine::TypeRegistry& types)
{
    using SpriteSize = vexa::ABaseCurrencyDefinition::SpriteSize;
    types.AddEnum<SpriteSize>("SpriteSize", {{"Small", SpriteSize::Small},
                                             {"Normal", SpriteSize::Normal},
                                             {"Large", SpriteSize::Large},
                                             {"Huge", SpriteSize::Huge},
                                             {"Outline", SpriteSize::Outline},
                                             {"Reward", SpriteSize::Reward}});
    types.AddEnum<MoneyPlace>("MoneyPlace", {{"Corner", MoneyPlace::Corner},
                                             {"BesideCorner", MoneyPlace::BesideCorner},
                                             {"BelowTop", MoneyPlace::BelowTop}});
    types.Add<CurrencyDisplay>("CurrencyDisplay");
    types.Add<CurrencyController>("CurrencyController");
    types.Add<GlobalCurrencyController>("GlobalCurrencyController");
    types.Add<CurrencyDisplayPunch>("CurrencyDisplayPunch");
    types.Add<CurrencyControllerChangeSound>("CurrencyControllerChangeSound");
    types.Add<CurrencyRewardsDisplay>("CurrencyRewardsDisplay");

    types.Add<CurrencyChunk>("CurrencyChunk");
    types.Add<WalletChunksManager>("WalletChunksManager");
    types.Add<GlobalCurrencyChunksManager>("GlobalCurrencyChunksManager");
    types.Add<WalletChunksWrapper>("WalletChunksWrapper");
    types.Add<GlobalMultiCurrencyChunksManager>("GlobalMultiCurrencyChunksManager");

    types.Add<AnimatedLayout>("AnimatedLayout");
    types.Add<CurrencyOverlayItem>("CurrencyOverlayItem");
    types.Add<CurrencyOverlay>("CurrencyOverlay");
    types.Add<DynamicCurrencyOverlayItem>("DynamicCurrencyOverlayItem");
    types.Add<DynamicCurrencyOverlay>("DynamicCurrencyOverlay");
    types.Add<CurrencyChangeParticles>("CurrencyChangeParticles");
    types.Add<GivesWayToMoney>("GivesWayToMoney");

    types.Add<VCExchangeDisplay>("VCExchangeDisplay");
    types.Add<VCExchangeButton>("VCExchangeButton");
    types.Add<PaidButton>("PaidButton");

    types.Add<HexConfirmationWindowController>("HexConfirmationWindowController");
    types.Add<OpenShopButton>("OpenShopButton");
    types.Add<RateAppWindowController>("RateAppWindowController");
    types.Add<ScreenControllerExtended>("ScreenControllerExtended");
    types.Add<WindowControllerExtended>("WindowControllerExtended");
    types.Add<WindowExtensions>("WindowExtensions");
}

} // namespace skarn
