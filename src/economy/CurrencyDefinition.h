#pragma once

#include "core/AServiceManager.h"
#include "engine/base/Color.h"
#include "engine/base/Described.h"
#include "engine/content/Asset.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Sprite;
}

namespace vexa
{

class ACurrencyPocket;
class ACurrencyPocketSO;
class ISaveObjectDirty;

/// A currency of the game, as a designer describes it.
class ABaseCurrencyDefinition : public engine::Asset
{
public:
    enum class SpriteSize
    {
        Small,
        Normal,
        Large,
        Huge,
        Outline,
        Reward
    };

    /// What saves, prices and rewards call the currency.
    std::string UniqueID;
    std::string CurrencyTitleTerm;
    engine::Color TextColor;
    engine::Color IconColor;
    engine::Color BackgroundColor;
    /// The sprite that stands for the currency inside a text.
    std::string TextSpriteName;
    engine::Ref<engine::Sprite> SmallSprite;
    engine::Ref<engine::Sprite> NormalSprite;
    engine::Ref<engine::Sprite> LargeSprite;
    engine::Ref<engine::Sprite> HugeSprite;
    engine::Ref<engine::Sprite> OutlineSprite;
    engine::Ref<engine::Sprite> RewardSprite;
    /// Counted within a level: the player owns nothing of it.
    bool OnlyInLevels = false;

    const engine::Ref<engine::Sprite>& GetSprite(SpriteSize size) const;

    /// Is a saved record of this currency's kind?
    virtual bool CanInitializeFrom(const ACurrencyPocketSO& record) const = 0;
    /// A pocket over a saved record, and one with a new record that holds the initial amount.
    virtual std::unique_ptr<ACurrencyPocket> InitCurrencyPocket(std::shared_ptr<ACurrencyPocketSO> record,
                                                                ISaveObjectDirty* saving) const = 0;
    virtual std::unique_ptr<ACurrencyPocket> CreateNewCurrencyPocket(ISaveObjectDirty* saving) const = 0;

    static void Describe(engine::TypeDescription<ABaseCurrencyDefinition>& type);
};

/// A currency that is counted in T: whole numbers or real ones.
template <class T>
class ACurrencyDefinition : public ABaseCurrencyDefinition
{
public:
    /// What a wallet holds when it first gets this currency.
    T InitialAmount = 0;

    bool CanInitializeFrom(const ACurrencyPocketSO& record) const override;
    std::unique_ptr<ACurrencyPocket> InitCurrencyPocket(std::shared_ptr<ACurrencyPocketSO> record,
                                                        ISaveObjectDirty* saving) const override;
    std::unique_ptr<ACurrencyPocket> CreateNewCurrencyPocket(ISaveObjectDirty* saving) const override;
    std::unique_ptr<ACurrencyPocket> CreateNewCurrencyPocket(ISaveObjectDirty* saving, T initialAmount) const;

    static void Describe(engine::TypeDescription<ACurrencyDefinition>& type);
};
using CurrencyDefinitionInt = ACurrencyDefinition<std::int32_t>;
using CurrencyDefinitionDouble = ACurrencyDefinition<double>;

class ICurrencyDefinitions
{
public:
    virtual ~ICurrencyDefinitions() = default;
    virtual ABaseCurrencyDefinition* GetCurrencyDefinition(const std::string& uniqueID) const = 0;
};

/// All currencies that can be found by their id.
class CurrencyDefinitions : public AService<ICurrencyDefinitions>, public ICurrencyDefinitions
{
public:
    /// An empty list means all that there are.
    std::vector<engine::Ref<ABaseCurrencyDefinition>> AvailableCurrencies;

    ABaseCurrencyDefinition* GetCurrencyDefinition(const std::string& uniqueID) const override;
    static void Describe(engine::TypeDescription<CurrencyDefinitions>& type);

protected:
    void RegisterOnCreate() override;
};

namespace CurrencyHelper
{

/// What a list of the player's currencies means: those in it, or all that he can own when it is empty.
std::vector<engine::Ref<ABaseCurrencyDefinition>>
ListedOrOwned(const std::vector<engine::Ref<ABaseCurrencyDefinition>>& listed);

/// The currency with this id when it is a T; null when it is not, or when nobody knows currencies.
template <class T>
T* GetDefinition(const std::string& uniqueID)
{
    const auto* definitions = AGame::Service<ICurrencyDefinitions>();
    return definitions ? dynamic_cast<T*>(definitions->GetCurrencyDefinition(uniqueID)) : nullptr;
}

} // namespace CurrencyHelper

} // namespace vexa
