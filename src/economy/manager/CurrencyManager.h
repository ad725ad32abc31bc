#pragma once

#include "core/AServiceManager.h"
#include "economy/manager/ICurrencyManager.h"
#include "foundation/saving/JsonDataStorageDirtyExternal.h"

namespace vexa
{

/// The player's currencies in their save file.
class CurrencySO : public AJsonSaveObjectDirty
{
public:
    BaseWalletData GlobalWalletData;

    void WriteDefaults() override { GlobalWalletData.WriteDefaults(); }
    static void Describe(engine::TypeDescription<CurrencySO>& type);
};

/// Reads the player's currencies and keeps them.
class CurrencyManager : public AServiceManager<ICurrencyManager>, public ICurrencyManager
{
public:
    /// What the save file is called.
    std::string DataStorageSaveName = "_CRC";
    std::string GlobalWalletID = "Global";
    /// All that the player can own, in the order in which a new player gets them.
    std::vector<engine::Ref<ABaseCurrencyDefinition>> CurrencyDefinitions;
    /// Without holding up the start.
    bool UseAsyncLoad = false;

    Wallet* GlobalWallet() const override { return _globalWallet.get(); }

    static void Describe(engine::TypeDescription<CurrencyManager>& type);

protected:
    using Storage = JsonDataStorageDirtyExternal<CurrencySO>;

    void RegisterOnCreate() override;
    /// The currencies are there.
    virtual void OnWalletReady() {}
    Storage& DataStorage() const { return *_storage; }

private:
    void MakeWallet();

    std::unique_ptr<Storage> _storage;
    std::unique_ptr<Wallet> _globalWallet;
};

/// Hands all currencies over as a text, and takes them in.
class CurrencyManagerExternal : public CurrencyManager
{
public:
    std::string ExternalSaveData(bool disableEncryption);
    /// What is taken in counts from the next start on. False leaves everything as it was.
    bool ExternalLoadData(const std::string& data, bool overrideExisting, bool disableEncryption);
};

} // namespace vexa
