#include "economy/Wallet.h"
#include "core/DefaultGame.h"
#include "economy/EconomyTypes.h"
#include "engine/base/Context.h"
#include "engine/describe/Json.h"
#include "engine/describe/TypeRegistry.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

struct Saving : ISaveObjectDirty
{
    DirtyFlag Flag = DirtyFlag::NoChange;
    void SetDirty(DirtyFlag flag) override { Flag = flag; }
    DirtyFlag GetDirtyFlag() const override { return Flag; }
};

/// Writes down what a wallet reports.
struct Listener : engine::Object
{
    std::vector<std::string> Heard;

    explicit Listener(Wallet& wallet)
    {
        wallet.SignalOnCurrencyChange.Add(this, &Listener::OnValue);
        wallet.SignalOnCurrencyDisplayValueChange.Add(this, &Listener::OnDisplay);
        wallet.SignalOnAnimatedValueChange.Add(this, &Listener::OnAnimate);
    }
    void OnValue(ACurrencyPocket&, const engine::Value& value)
    {
        if (auto* record = value.As<Wallet::ChangeRecord<std::int32_t>>())
            Heard.push_back(fmt::format("{}->{}", record->Change.PreviousValue, record->Change.CurrentValue));
        else
            Heard.push_back(fmt::format("was {}", *value.AsReal()));
    }
    void OnDisplay(ACurrencyPocket&, const engine::Value& value)
    {
        Heard.push_back(fmt::format("showed {}", *value.AsReal()));
    }
    void OnAnimate(ACurrencyPocket&, const engine::Value& value, const std::optional<glm::vec3>&)
    {
        Heard.push_back(fmt::format("flies {}", *value.AsReal()));
    }
};

class WalletTest : public testing::Test
{
protected:
    void SetUp() override
    {
        engine::Context::Reset();
        RegisterEconomyTypes(engine::TypeRegistry::Get());
        coins.UniqueID = "coins";
        coins.InitialAmount = 50;
        mana.UniqueID = "mana";
        mana.InitialAmount = 1.5;
        auto& root = engine::SceneObject::Create("game");
        root.AddComponent<DefaultGame>();
        root.AddComponent<CurrencyDefinitions>().AvailableCurrencies = {&coins, &mana};
    }
    void TearDown() override { engine::Context::Reset(); }

    Wallet Make() { return Wallet("Global", data, &saving, std::vector<ABaseCurrencyDefinition*>{&coins, &mana}); }

    CurrencyDefinitionInt coins;
    CurrencyDefinitionDouble mana;
    BaseWalletData data;
    Saving saving;
};

using Lines = std::vector<std::string>;

TEST_F(WalletTest, TellsEachChangeOnItsSignals)
{
    Wallet wallet = Make();
    Listener listener(wallet);
    const auto heard = [&] { return std::exchange(listener.Heard, {}); };

    wallet.SpendCurrency("coins", 70, DirtyFlag::WithinOneSecond);
    EXPECT_EQ(heard(), (Lines{"was 50", "50->-20", "showed 50"}));
    EXPECT_EQ(wallet.GetIntCurrencyPocket("coins")->Value(), -20);
    EXPECT_EQ(saving.Flag, DirtyFlag::WithinOneSecond);

    const auto entry = wallet.AddCurrencySilent(CurrencyAmountInt("coins", 10), DirtyFlag::OnEndOfFrame);
    EXPECT_EQ(heard(), (Lines{"was -20", "-20->-10"}));
    EXPECT_EQ(wallet.GetIntCurrencyPocket("coins")->DisplayValue(), -20);
    entry.Animate(std::nullopt, 0);
    entry.ApplyToDisplayValue();
    EXPECT_EQ(heard(), (Lines{"flies 10", "showed -20"}));
    EXPECT_EQ(wallet.GetIntCurrencyPocket("coins")->DisplayValue(), -10);

    saving.Flag = DirtyFlag::NoChange;
    EXPECT_FALSE(wallet.AddCurrencySilent("gems", 3, DirtyFlag::Immediate).IsValid());
    EXPECT_FALSE(wallet.AddCurrencySilent("coins", 3.0, DirtyFlag::Immediate).IsValid());
    wallet.SetCurrency(CurrencyAmountInt("gems", 3), DirtyFlag::Immediate);
    EXPECT_EQ(heard(), Lines{});
    EXPECT_EQ(saving.Flag, DirtyFlag::NoChange);

    const ICurrencyAmount& any = CurrencyAmountDouble("mana", 1.0);
    wallet.AddCurrency(any, DirtyFlag::Manual);
    EXPECT_TRUE(wallet.HasEnoughCurrency("mana", 2.5));
    EXPECT_TRUE(wallet.HasEnoughCurrency(&any));
    EXPECT_FALSE(wallet.HasEnoughCurrency("coins", 1));
    EXPECT_TRUE(wallet.HasEnoughCurrency(std::vector<CurrencyAmountInt>{}));
}

TEST_F(WalletTest, SurvivesARestart)
{
    {
        Wallet wallet = Make();
        wallet.SetCurrency("coins", 1234, DirtyFlag::Manual);
        wallet.SetCurrency("mana", 0.1, DirtyFlag::Manual);
    }
    const std::string saved = engine::ToJson(data);
    EXPECT_EQ(saved.find("1234"), std::string::npos);
    BaseWalletData loaded;
    loaded.AddCurrencyPocketSO(std::make_shared<CurrencyPocketIntSO>());
    engine::FromJson(saved, loaded);
    ASSERT_EQ(loaded.CurrencyPocketSOs().size(), 2u);

    CurrencyDefinitionInt gems;
    gems.UniqueID = "gems";
    Wallet again("Global", loaded, &saving, std::vector<ABaseCurrencyDefinition*>{&gems, &coins, &mana});
    EXPECT_EQ(again.GetIntCurrencyPocket("coins")->Value(), 1234);
    EXPECT_EQ(again.GetIntCurrencyPocket("coins")->DisplayValue(), 1234);
    EXPECT_EQ(again.GetDoubleCurrencyPocket("mana")->Value(), 0.1);
    EXPECT_EQ(loaded.CurrencyPocketSOs().back()->CurrencyID, "gems");

    CurrencyDefinitionDouble wrong;
    wrong.UniqueID = "coins";
    try
    {
        Wallet("Global", loaded, &saving, std::vector<ABaseCurrencyDefinition*>{&wrong});
        FAIL();
    }
    catch (const std::exception& error)
    {
        EXPECT_STREQ(error.what(), "Currency type mismatch for 'coins'. Definition is CurrencyDefinitionDouble, SO is "
                                   "CurrencyPocketIntSO");
    }
}

TEST_F(WalletTest, AmountsCompareAndAddWithinOneCurrency)
{
    const CurrencyAmountInt four("coins", 4), five("coins", 5), none("gems", 5);
    EXPECT_EQ(four.CompareTo(five), -1);
    EXPECT_EQ(five.CompareTo(five), 1);
    EXPECT_EQ(five.CompareTo(none), 0);
    const CurrencyAmountDouble real("mana", 1);
    EXPECT_EQ(CompareTo(&four, &real), 0);
    EXPECT_EQ((four + five).Value, 9);
    EXPECT_EQ((four + none).Value, 4);
    EXPECT_EQ(CopyAdd(CurrencyAmountInt("coins", INT32_MAX), 1).Value, INT32_MIN);
    EXPECT_EQ(none.UniqueID(), "_undefInt");

    CurrencyAmountInt read;
    engine::FromJson(engine::ToJson(five), read);
    EXPECT_EQ(read.UniqueID(), "coins");
    EXPECT_EQ(read.Value, 5);
}

} // namespace
