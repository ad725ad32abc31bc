/*
 * Keeps balances in pockets, one for each currency definition, laid over the records in the wallet
 * data. Opening a pocket reuses a saved record that the definition accepts, or creates one and
 * files it, then subscribes the wallet to the pocket's signals. A change finds the pocket by id,
 * lets it do the arithmetic, passes its reports on through the wallet's own signals and last marks
 * the save dirty. Amounts whose number kind is known only at run time are sorted into int or
 * double first and then take the same path.
 */
#include "economy/Wallet.h"

#include "engine/base/Log.h"
#include "engine/describe/TypeDescription.h"
#include "engine/describe/TypeRegistry.h"
#include "foundation/saving/ISaveObjectDirty.h"

#include <algorithm>
#include <stdexcept>
#include <typeinfo>

namespace vexa
{

using engine::Value;

// --- What is saved ---

void BaseWalletData::AddCurrencyPocketSO(std::shared_ptr<ACurrencyPocketSO> record)
{
    // Checked before the list is touched, so a duplicate throws and leaves the data unchanged.
    // Lookups take the first match by id, so a second record with the same id would never be
    // found.
    if (std::ranges::any_of(_items, [&](const auto& item) { return item->CurrencyID == record->CurrencyID; }))
        throw std::invalid_argument("[WalletSO] already contains definition for currency '" + record->CurrencyID + "'");
    _items.push_back(std::move(record));
}

// Works record by record, matched by id. With gold here and gold and gems in the other wallet,
// gold is overridden in place and gems is appended. Records that only this wallet has stay
// untouched.
void BaseWalletData::OverrideCurrencyPockets(const BaseWalletData& other)
{
    for (const auto& record : other._items)
    {
        const auto at =
            std::ranges::find_if(_items, [&](const auto& item) { return item->CurrencyID == record->CurrencyID; });
        // An appended record is shared, not cloned: both wallets then point to the same object. A
        // known one keeps its identity, so a pocket laid over it stays connected.
        if (at == _items.end())
            _items.push_back(record);
        else
            (*at)->OverrideWith(*record);
    }
}

/// A damaged save may name a record that is none.
void BaseWalletData::DropMissing()
{
    // The searches by id dereference every item without a check, so nulls must be gone before a
    // wallet is built on this list.
    std::erase(_items, nullptr);
}

void BaseWalletData::Describe(engine::TypeDescription<BaseWalletData>& type)
{
    type.Field("CItms", &BaseWalletData::_items).TypeAlways().ReplacedOnRead();
    type.AfterRead(&BaseWalletData::DropMissing);
}

// --- Pockets ---

Wallet::Wallet(std::string walletID, IWalletData& walletData, ISaveObjectDirty* saveObjectDirty,
               std::span<const engine::Ref<ABaseCurrencyDefinition>> currencyDefinitions)
    : WalletID(std::move(walletID)), _walletData(&walletData), _saveObjectDirty(saveObjectDirty)
{
    // Definitions must not be null, and their ids must differ: a repeated id throws out of the
    // constructor. Saved records without a definition get no pocket but remain in the data.
    for (const auto& definition : currencyDefinitions)
        InitCurrencyPocket(*definition);
}

// Returns the pocket, which the wallet owns. onNewPocket runs only for a pocket without a usable
// saved record, and before the wallet knows or listens to it: a lookup by id inside the callback
// still gives null, and changes made there do not reach the wallet's signals.
ACurrencyPocket* Wallet::InitCurrencyPocket(const ABaseCurrencyDefinition& definition,
                                            const std::function<void(ACurrencyPocket&)>& onNewPocket)
{
    if (_pockets.contains(definition.UniqueID))
        throw std::invalid_argument("The wallet already has a pocket for currency '" + definition.UniqueID + "'");

    std::unique_ptr<ACurrencyPocket> made = TryLoadCurrencyPocket(definition);
    if (!made)
    {
        made = definition.CreateNewCurrencyPocket(_saveObjectDirty);
        // The record is shared between pocket and wallet data, which is how later balances get
        // into the save.
        _walletData->AddCurrencyPocketSO(made->PocketSO());
        if (onNewPocket)
            onNewPocket(*made);
    }
    // Taken before the move: the map takes over the pointer, while the pocket itself stays where
    // it is.
    ACurrencyPocket& pocket = *made;
    _pockets.emplace(definition.UniqueID, std::move(made));
    // Comes before ListenTo, so bringing the shown value in line with the balance is not passed on
    // as a display change.
    pocket.SyncDisplayValue();
    WithPocket(&pocket, [this](auto& own) { ListenTo(own); });
    return &pocket;
}

// Null means that the caller has to start a new pocket, either because no record has this id or
// because the record does not fit the definition.
std::unique_ptr<ACurrencyPocket> Wallet::TryLoadCurrencyPocket(const ABaseCurrencyDefinition& definition) const
{
    const auto& records = _walletData->CurrencyPocketSOs();
    const auto at =
        std::ranges::find_if(records, [&](const auto& record) { return record->CurrencyID == definition.UniqueID; });
    if (at == records.end())
        return nullptr;
    if (!definition.CanInitializeFrom(**at))
    {
        // Better one balance that begins anew than no wallet at all. The old one stays in the save under another name.
        const auto& types = engine::TypeRegistry::Get();
        ACurrencyPocketSO& record = **at;
        engine::LogError("Currency type mismatch for '{}'. Definition is {}, SO is {}", definition.UniqueID,
                         types.NameOf(typeid(definition)), types.NameOf(typeid(record)));
        // A mismatched "gold" becomes "gold_replaced". Without the new name, adding the fresh
        // "gold" record would throw as a duplicate.
        record.CurrencyID += "_replaced";
        return nullptr;
    }
    return definition.InitCurrencyPocket(*at, _saveObjectDirty);
}

ACurrencyPocket* Wallet::GetCurrencyPocket(const std::string& id) const
{
    const auto at = _pockets.find(id);
    return at == _pockets.end() ? nullptr : at->second.get();
}

ACurrencyPocket* Wallet::GetCurrencyPocket(const ABaseCurrencyDefinition* definition) const
{
    return definition ? GetCurrencyPocket(definition->UniqueID) : nullptr;
}

// Listeners go first, so that nobody hears from the wallet while its pockets are destroyed. Pocket
// pointers handed out earlier dangle from here on. Lookups then give null and changes give invalid
// entries, but InitCurrencyPocket must not be called, as it needs the wallet data.
void Wallet::Dispose()
{
    SignalOnCurrencyChange.Clear();
    SignalOnCurrencyDisplayValueChange.Clear();
    SignalOnAnimatedValueChange.Clear();
    _pockets.clear();
    _walletData = nullptr;
    _saveObjectDirty = nullptr;
}

// --- Changes ---

template <class T>
Wallet::Entry<T> Wallet::Change(const std::string& id, T value,
                                Entry<T> (TCurrencyPocket<T>::*change)(const typename TCurrencyPocket<T>::Masked&),
                                DirtyFlag flag)
{
    auto* pocket = GetPocket<T>(id);
    if (!pocket)
        return Entry<T>::GetInvalid();
    // The pocket's own signal reaches OnChange from within this call. Adding 50 to a balance of
    // 100 thus reports the previous 100 first, and the full record follows below.
    const Entry<T> entry = (pocket->*change)(typename TCurrencyPocket<T>::Masked(value));
    // The pocket is gone when a listener has ended the wallet.
    if (entry.CurrencyPocket && !SignalOnCurrencyChange.Empty())
        SignalOnCurrencyChange.Dispatch(*pocket, std::make_shared<ChangeRecord<T>>(entry.CurrencyChange));
    // Saving comes after the listeners, and a pocket without a save object is simply not marked.
    if (auto* saving = entry.CurrencyPocket ? pocket->Saving() : nullptr)
        saving->SetDirty(flag);
    return entry;
}

// The header's templates call Change, but its body is visible only here. These two instantiations
// let other sources link; a further number type would need its own.
template Wallet::Entry<std::int32_t> Wallet::Change(const std::string&, std::int32_t,
                                                    Entry<std::int32_t> (TCurrencyPocket<std::int32_t>::*)(const SInt&),
                                                    DirtyFlag);
template Wallet::Entry<double> Wallet::Change(const std::string&, double,
                                              Entry<double> (TCurrencyPocket<double>::*)(const SDouble&), DirtyFlag);

/// Calls with the amount as what its currency is.
template <class Call>
std::shared_ptr<IUpdateCurrencyDisplayValue> Wallet::ByKind(const ICurrencyAmount& amount, Call call)
{
    const ACurrencyPocket* pocket = GetCurrencyPocket(amount.GetID());
    if (!pocket)
        return nullptr;
    // The pocket's kind decides, not the amount's. An int amount for a double currency fails the
    // reference cast and throws std::bad_cast before any balance changes.
    if (dynamic_cast<const CurrencyPocketDouble*>(pocket))
        return std::make_shared<TPendingChange<double>>(call(dynamic_cast<const CurrencyAmountDouble&>(amount)));
    return std::make_shared<TPendingChange<std::int32_t>>(call(dynamic_cast<const CurrencyAmountInt&>(amount)));
}

std::shared_ptr<IUpdateCurrencyDisplayValue> Wallet::SetCurrencySilent(const ICurrencyAmount& amount, DirtyFlag flag)
{
    // Here `own` has its concrete type, so the call picks the typed overload and not this function
    // again.
    return ByKind(amount, [&](const auto& own) { return SetCurrencySilent(own, flag); });
}

std::shared_ptr<IUpdateCurrencyDisplayValue> Wallet::AddCurrencySilent(const ICurrencyAmount& amount, DirtyFlag flag)
{
    return ByKind(amount, [&](const auto& own) { return AddCurrencySilent(own, flag); });
}

std::shared_ptr<IUpdateCurrencyDisplayValue> Wallet::SpendCurrencySilent(const ICurrencyAmount& amount, DirtyFlag flag)
{
    return ByKind(amount, [&](const auto& own) { return SpendCurrencySilent(own, flag); });
}

void Wallet::SetCurrency(const ICurrencyAmount& amount, DirtyFlag flag)
{
    // Null when the wallet has no such pocket; then there is nothing to show.
    if (const auto entry = SetCurrencySilent(amount, flag))
        entry->ApplyToDisplayValue();
}

void Wallet::AddCurrency(const ICurrencyAmount& amount, DirtyFlag flag)
{
    if (const auto entry = AddCurrencySilent(amount, flag))
        entry->ApplyToDisplayValue();
}

void Wallet::SpendCurrency(const ICurrencyAmount& amount, DirtyFlag flag)
{
    if (const auto entry = SpendCurrencySilent(amount, flag))
        entry->ApplyToDisplayValue();
}

// Here the amount's kind decides. Null, an unknown currency or a pocket of the other kind all give
// false, where a change with the wrong kind would throw.
bool Wallet::HasEnoughCurrency(const ICurrencyAmount* amount) const
{
    if (auto* real = dynamic_cast<const CurrencyAmountDouble*>(amount))
        return HasEnoughCurrency(*real);
    auto* whole = dynamic_cast<const CurrencyAmountInt*>(amount);
    return whole && HasEnoughCurrency(*whole);
}

// --- What pockets report ---

template <class T>
void Wallet::ListenTo(TCurrencyPocket<T>& pocket)
{
    pocket.SignalOnCurrencyChange.Add(this, &Wallet::OnChange<T>);
    pocket.SignalOnCurrencyDisplayValueChange.Add(this, &Wallet::OnDisplayChange<T>);
    // This subscription counts as one listener, which OnAnimate allows for.
    pocket.SignalOnCurrencyAnimateChange.Add(this, &Wallet::OnAnimate<T>);
}

template <class T>
void Wallet::OnChange(TCurrencyPocket<T>& pocket, const typename TCurrencyPocket<T>::CurrencyChange& change)
{
    SignalOnCurrencyChange.Dispatch(pocket, change.PreviousValue);
}

template <class T>
void Wallet::OnDisplayChange(TCurrencyPocket<T>& pocket, const typename TCurrencyPocket<T>::CurrencyChange& change)
{
    SignalOnCurrencyDisplayValueChange.Dispatch(pocket, change.PreviousValue);
}

template <class T>
void Wallet::OnAnimate(TCurrencyPocket<T>& pocket, const typename TCurrencyPocket<T>::CurrencyAnimatedChange& change)
{
    // Without a display nothing will arrive, and whoever waits for the shown balance would wait for ever.
    const bool onlyTheWalletListens = pocket.SignalOnCurrencyAnimateChange.Count() <= 1;
    // The count includes the wallet itself, so 1 means no display on the pocket. If the wallet's
    // signal has no listener either, the shown value is moved at once. With a display on the
    // pocket the count is 2, and showing the change is left to the listeners.
    if (onlyTheWalletListens && SignalOnAnimatedValueChange.Empty())
        pocket.ApplyChangeToDisplayValue(change.Change);
    else
        SignalOnAnimatedValueChange.Dispatch(pocket, change.Change.Difference(), change.FromPosition);
}

} // namespace vexa
