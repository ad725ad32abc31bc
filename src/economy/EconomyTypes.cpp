#include "economy/EconomyTypes.h"

#include "economy/manager/CurrencyManager.h"
#include "economy/Wallet.h"
#include "engine/describe/TypeRegistry.h"

namespace vexa
{

void RegisterEconomyTypes(engine::TypeRegistry& types)
{
    types.AddAbstract<ABaseCurrencyDefinition>("ABaseCurrencyDefinition");
    types.Add<CurrencyDefinitionInt>("CurrencyDefinitionInt");
    types.Add<CurrencyDefinitionDouble>("CurrencyDefinitionDouble");
    types.Add<CurrencyDefinitions>("CurrencyDefinitions");
    types.Add<CurrencyAmountInt>("CurrencyAmountInt");
    types.Add<CurrencyAmountDouble>("CurrencyAmountDouble");
    types.Add<CurrencyPocketIntSO>("CurrencyPocketIntSO");
    types.Add<CurrencyPocketDoubleSO>("CurrencyPocketDoubleSO");
    types.Add<BaseWalletData>("BaseWalletData");
    types.Add<CurrencySO>("CurrencySO");
    types.Add<CurrencyManager>("CurrencyManager");
    types.Add<CurrencyManagerExternal>("CurrencyManagerExternal");
}

} // namespace vexa
