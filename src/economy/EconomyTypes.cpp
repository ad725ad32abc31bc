/*
 * Enters the economy's types into the type registry, each under a text name equal to its class
 * name. The list covers currency definitions, amounts and saved records, then rewards, the claimer
 * and the managers. Currency and reward types come in an int and a double variant, so a new number
 * kind needs an entry in each group.
 */
#include "economy/EconomyTypes.h"

#include "economy/CurrencyManagerExternal.h"
#include "economy/rewards/ARewardDisplay.h"
#include "economy/rewards/CurrencyRewards.h"
#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/describe/TypeRegistry.h"

namespace vexa
{

void RegisterEconomyTypes(engine::TypeRegistry& types)
{
    // AddAbstract is for the bases, here and for ARewardDisplay below; the concrete types go
    // through Add.
    types.AddAbstract<ABaseCurrencyDefinition>("ABaseCurrencyDefinition");
    types.Add<CurrencyDefinitionInt>("CurrencyDefinitionInt");
    types.Add<CurrencyDefinitionDouble>("CurrencyDefinitionDouble");
    types.Add<CurrencyDefinitions>("CurrencyDefinitions");
    types.Add<CurrencyAmountInt>("CurrencyAmountInt");
    types.Add<CurrencyAmountDouble>("CurrencyAmountDouble");
    // The wallet takes names from the type registry when it logs a saved record that does not fit
    // its definition.
    types.Add<CurrencyPocketIntSO>("CurrencyPocketIntSO");
    types.Add<CurrencyPocketDoubleSO>("CurrencyPocketDoubleSO");
    types.Add<BaseWalletData>("BaseWalletData");

    types.Add<MultiRewardInstance>("MultiRewardInstance");
    types.Add<CurrencyIntRewardInstance>("CurrencyIntRewardInstance");
    types.Add<CurrencyDoubleRewardInstance>("CurrencyDoubleRewardInstance");
    types.Add<MultiRewardDefinition>("MultiRewardDefinition");
    types.Add<CurrencyIntRewardDefinition>("CurrencyIntRewardDefinition");
    types.Add<CurrencyDoubleRewardDefinition>("CurrencyDoubleRewardDefinition");
    types.Add<CurrencyMultiRewardDefinition>("CurrencyMultiRewardDefinition");
    types.AddAbstract<ARewardDisplay>("ARewardDisplay");
    types.Add<GlobalCurrencyClaimer>("GlobalCurrencyClaimer");
    types.Add<HexCurrencyManager>("HexCurrencyManager");
    types.Add<CurrencyManagerExternal>("CurrencyManagerExternal");
}

} // namespace vexa
