#pragma once

#include "economy/CurrencyManager.h"
#include "money/flyins/CurrencyChunksManager.h"

namespace skarn
{

/// A view that shows what flies into a pocket, as long as it is shown. What arrived is told with `UpdateCurrency`, and
/// counted in the pocket's shown balance.
template <class Base>
class TPocketChunks : public Base
{
public:
    const vexa::ABaseCurrencyDefinition* CurrencyDefinition() const { return _definition.Get(); }
    virtual void SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition) { _definition = definition; }

    bool AutoUpdate() const { return _autoUpdate; }
    void SetAutoUpdate(bool autoUpdate)
    {
        _autoUpdate = autoUpdate;
        Listen();
    }

    vexa::ACurrencyPocket* CurrencyPocket() const { return _pocket.Get(); }
    void LinkCurrencyPocket(vexa::ACurrencyPocket* pocket)
    {
        _pocket = pocket;
        Listen();
    }

    void UpdateCurrency(std::int32_t chunkSize)
    {
        vexa::WithPocket(_pocket.Get(), [&](auto& own) { own.AddDisplayValue(chunkSize); });
    }

    static void Describe(engine::TypeDescription<TPocketChunks>& type)
    {
        type.template Extends<Base>();
        type.Field("CurrencyDefinition", &TPocketChunks::_definition);
        type.Property("AutoUpdate", &TPocketChunks::AutoUpdate, &TPocketChunks::SetAutoUpdate);
    }

protected:
    virtual void OnAnimatedChange(std::int32_t difference, const std::optional<glm::vec3>& fromPosition) = 0;

    void OnShow() override
    {
        Base::OnShow();
        Listen();
    }
    void OnHide() override
    {
        Base::OnHide();
        _listening.Clear();
    }

private:
    void Listen()
    {
        _listening.Clear();
        if (_autoUpdate && this->IsVisible())
            vexa::WithPocket(_pocket.Get(), [this]<class T>(vexa::TCurrencyPocket<T>& own)
                             { _listening.Add(own.SignalOnCurrencyAnimateChange, this, &TPocketChunks::OnChange<T>); });
    }
    template <class T>
    void OnChange(vexa::TCurrencyPocket<T>&, const typename vexa::TCurrencyPocket<T>::CurrencyAnimatedChange& change)
    {
        OnAnimatedChange(static_cast<std::int32_t>(change.Change.Difference()), change.FromPosition);
    }

    engine::Ref<const vexa::ABaseCurrencyDefinition> _definition;
    bool _autoUpdate = true;
    engine::Ref<vexa::ACurrencyPocket> _pocket;
    engine::Connections _listening;
};

/// The same for a wallet that somebody hands over: a level's.
template <class Base>
class TWalletChunks : public TPocketChunks<Base>
{
public:
    vexa::Wallet* Wallet() const { return _wallet.Get(); }
    void SetWallet(vexa::Wallet* wallet) { SetWalletAndCurrency(wallet, this->CurrencyDefinition()); }
    void SetWalletAndCurrency(vexa::Wallet* wallet, const vexa::ABaseCurrencyDefinition* definition)
    {
        _wallet = wallet;
        SetCurrencyDefinition(definition);
    }
    /// The same wallet's pocket.
    void SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition) override
    {
        TPocketChunks<Base>::SetCurrencyDefinition(definition);
        this->LinkCurrencyPocket(_wallet ? _wallet->GetCurrencyPocket(definition) : nullptr);
    }

private:
    engine::Ref<vexa::Wallet> _wallet;
};

/// Chunks that fly into a pocket.
template <class Base>
class TFlyingChunks : public Base
{
protected:
    void OnAnimatedChange(std::int32_t difference, const std::optional<glm::vec3>& fromPosition) override
    {
        this->OnCurrencyChanged(difference, fromPosition, this->CurrencyDefinition());
    }
    void Deliver(std::int32_t chunkSize, const vexa::ABaseCurrencyDefinition*) override
    {
        this->UpdateCurrency(chunkSize);
    }
};
using WalletChunksManager = TFlyingChunks<TWalletChunks<CurrencyChunksManager>>;

/// Chunks that fly into the player's own wallet.
class GlobalCurrencyChunksManager : public TFlyingChunks<TPocketChunks<CurrencyChunksManager>>
{
public:
    void SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition) override;

protected:
    void OnShow() override;

private:
    void LinkOwnPocket();
};

/// Hands changes on to somebody who flies chunks of his own, and calls `UpdateCurrency` for each that arrives.
class WalletChunksWrapper : public TWalletChunks<vexa::AViewBehaviour>
{
public:
    engine::Event<std::int32_t, const std::optional<glm::vec3>&, const vexa::ABaseCurrencyDefinition*>
        OnCurrencyChanged;

protected:
    void OnAnimatedChange(std::int32_t difference, const std::optional<glm::vec3>& fromPosition) override
    {
        OnCurrencyChanged.Dispatch(difference, fromPosition, CurrencyDefinition());
    }
};

} // namespace skarn
