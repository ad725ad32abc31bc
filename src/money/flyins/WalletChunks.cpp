/*
 * Keeps a view linked to the player's own pocket of its currency: a new definition links it again,
 * and so does each show.
 */
#include "money/flyins/WalletChunks.h"

namespace skarn
{

void GlobalCurrencyChunksManager::SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition)
{
    TPocketChunks::SetCurrencyDefinition(definition);
    LinkOwnPocket();
}

void GlobalCurrencyChunksManager::OnShow()
{
    LinkOwnPocket();
    TPocketChunks::OnShow();
}

void GlobalCurrencyChunksManager::LinkOwnPocket()
{
    LinkCurrencyPocket(vexa::ICurrencyManager::OwnPocket(CurrencyDefinition()));
}

} // namespace skarn
