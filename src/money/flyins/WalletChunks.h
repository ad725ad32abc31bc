#pragma once

#include "money/displays/PocketViews.h"
#include "money/flyins/CurrencyChunksManager.h"

namespace skarn
{

/// A view that shows what flies into a pocket, as long as it is shown. What arrived is told with `UpdateCurrency`, and
/// counted in the pocket's shown balance.
template <class Base>
class TPocketChunks : public TPocketView<Base>
{
public:
    const vexa::ABaseCurrencyDefinition* CurrencyDefinition() const { return _definition.Get(); }
    virtual void SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* definition) { _definition = definition; }

    void UpdateCurrency(std::int32_t chunkSize)
    {
        vexa::WithPocket(this->CurrencyPocket(), [&](auto& own) { own.AddDisplayValue(chunkSize); });
    }

    static void Describe(engine::TypeDescription<TPocketChunks>& type)
    {
        type.template Extends<TPocketView<Base>>();
        type.Field("CurrencyDefinition", &TPocketChunks::_definition);
    }

protected:
    virtual void OnAnimatedChange(std::int32_t difference, const std::optional<glm::vec3>& fromPosition) = 0;

private:
    void ListenTo(vexa::ACurrencyPocket* pocket, engine::Connections& listening) override
    {
        vexa::WithPocket(pocket, [&]<class T>(vexa::TCurrencyPocket<T>& own)
                         { listening.Add(own.SignalOnCurrencyAnimateChange, this, &TPocketChunks::OnChange<T>); });
    }
    template <class T>
    void OnChange(vexa::TCurrencyPocket<T>&, const typename vexa::TCurrencyPocket<T>::CurrencyAnimatedChange& change)
    {
        OnAnimatedChange(static_cast<std::int32_t>(change.Change.Difference()), change.FromPosition);
    }

    engine::Ref<const vexa::ABaseCurrencyDefinition> _definition;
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
using WalletChunksManager = TFlyingChunks<TWalletView<TPocketChunks<CurrencyChunksManager>>>;
using GlobalCurrencyChunksManager = TFlyingChunks<TOwnWalletView<TPocketChunks<CurrencyChunksManager>>>;

/// Hands changes on to somebody who flies chunks of his own, and calls `UpdateCurrency` for each that arrives.
class WalletChunksWrapper : public TWalletView<TPocketChunks<vexa::AViewBehaviour>>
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
