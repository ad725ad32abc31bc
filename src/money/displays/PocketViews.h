#pragma once

#include "economy/CurrencyManager.h"

namespace skarn
{

/// A view that follows a pocket as long as it is shown.
template <class Base>
class TPocketView : public Base
{
public:
    bool AutoUpdate() const { return _autoUpdate; }
    void SetAutoUpdate(bool autoUpdate)
    {
        _autoUpdate = autoUpdate;
        Listen();
    }

    vexa::ACurrencyPocket* CurrencyPocket() const { return _pocket.Get(); }
    virtual void LinkCurrencyPocket(vexa::ACurrencyPocket* pocket)
    {
        _pocket = pocket;
        Listen();
    }

    static void Describe(engine::TypeDescription<TPocketView>& type)
    {
        type.template Extends<Base>();
        type.Property("AutoUpdate", &TPocketView::AutoUpdate, &TPocketView::SetAutoUpdate);
    }

protected:
    /// Adds what it wants to hear of the pocket.
    virtual void ListenTo(vexa::ACurrencyPocket* pocket, engine::Connections& listening) = 0;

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
            ListenTo(_pocket.Get(), _listening);
    }

    bool _autoUpdate = true;
    engine::Ref<vexa::ACurrencyPocket> _pocket;
    engine::Connections _listening;
};

/// Follows its currency in a wallet that somebody hands over: a level's.
template <class Base>
class TWalletView : public Base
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
        Base::SetCurrencyDefinition(definition);
        this->LinkCurrencyPocket(_wallet ? _wallet->GetCurrencyPocket(definition) : nullptr);
    }

private:
    engine::Ref<vexa::Wallet> _wallet;
};

/// Follows its currency in the player's own wallet.
template <class Base>
class TOwnWalletView : public Base
{
public:
    void SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition) override
    {
        Base::SetCurrencyDefinition(definition);
        LinkOwnPocket();
    }

protected:
    void OnShow() override
    {
        LinkOwnPocket();
        Base::OnShow();
    }

private:
    void LinkOwnPocket() { this->LinkCurrencyPocket(vexa::ICurrencyManager::OwnPocket(this->CurrencyDefinition())); }
};

} // namespace skarn
