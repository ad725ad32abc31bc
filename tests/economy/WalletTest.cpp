#include "economy/Wallet.h"
#include "core/DefaultGame.h"
#include "economy/EconomyTypes.h"
#include "engine/base/Context.h"
#include "engine/content/Content.h"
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
        else if (const auto before = value.AsReal())
            Heard.push_back(fmt::format("was {}", *before));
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

    Wallet Make()
    {
        return Wallet("Global", data, &saving, std::vector<engine::Ref<ABaseCurrencyDefinition>>{&coins, &mana});
    }

    CurrencyDefinitionInt coins;
    CurrencyDefinitionDouble mana;
    BaseWalletData data;
    Saving saving;
};

using Lines = std::vector<std::string>;

TEST_F(WalletTest, ChangesInEveryForm)
{
    constexpr auto Flag = DirtyFlag::WithinOneSecond;
    const CurrencyAmountInt coins20(&coins, 20), gems20("gems", 20);
    const CurrencyAmountDouble mana20(&mana, 20);
    const ICurrencyAmount& any = coins20;
    struct Case
    {
        const char* Name;
        std::function<void(Wallet&)> Change;
        int Value, Shown;
        Lines Heard;
    };
    const Case cases[] = {
        {"set", [&](Wallet& w) { w.SetCurrency("coins", 20, Flag); }, 20, 20, {"was 50", "50->20", "showed 50"}},
        {"add", [&](Wallet& w) { w.AddCurrency(coins, 20, Flag); }, 70, 70, {"was 50", "50->70", "showed 50"}},
        {"spend", [&](Wallet& w) { w.SpendCurrency("coins", 70, Flag); }, -20, -20, {"was 50", "50->-20", "showed 50"}},
        {"set to the same",
         [&](Wallet& w) { w.SetCurrency("coins", 50, Flag); },
         50,
         50,
         {"was 50", "50->50", "showed 50"}},
        {"set silently", [&](Wallet& w) { w.SetCurrencySilent(coins20, Flag); }, 20, 50, {"was 50", "50->20"}},
        {"add silently", [&](Wallet& w) { w.AddCurrencySilent(coins20, Flag); }, 70, 50, {"was 50", "50->70"}},
        {"spend silently", [&](Wallet& w) { w.SpendCurrencySilent(coins20, Flag); }, 30, 50, {"was 50", "50->30"}},
        {"add any amount", [&](Wallet& w) { w.AddCurrency(any, Flag); }, 70, 70, {"was 50", "50->70", "showed 50"}},
        {"add silently, show later",
         [&](Wallet& w) { w.AddCurrencySilent(any, Flag)->ApplyToDisplayValue(); },
         70,
         70,
         {"was 50", "50->70", "showed 50"}},
        {"add silently, let it fly in",
         [&](Wallet& w) { w.AddCurrencySilent(coins20, Flag).Animate(std::nullopt, 0); },
         70,
         50,
         {"was 50", "50->70", "flies 20"}},
        {"add more than fits",
         [&](Wallet& w) { w.AddCurrencySilent("coins", INT32_MAX, Flag).Animate(std::nullopt, 0); },
         INT32_MIN + 49,
         50,
         {"was 50", "50->-2147483599", "flies 2147483647"}},
        {"add what it does not hold", [&](Wallet& w) { w.AddCurrency(gems20, Flag); }, 50, 50, {}},
        {"add by the wrong kind", [&](Wallet& w) { w.AddCurrency("coins", 20.0, Flag); }, 50, 50, {}},
        {"add another currency", [&](Wallet& w) { w.AddCurrency(mana20, Flag); }, 50, 50, {"was 1.5", "showed 1.5"}},
    };
    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.Name);
        data.WriteDefaults();
        saving.Flag = DirtyFlag::NoChange;
        Wallet wallet = Make();
        Listener listener(wallet);
        each.Change(wallet);
        EXPECT_EQ(wallet.GetIntCurrencyPocket("coins")->Value(), each.Value);
        EXPECT_EQ(wallet.GetIntCurrencyPocket("coins")->DisplayValue(), each.Shown);
        EXPECT_EQ(listener.Heard, each.Heard);
        EXPECT_EQ(saving.Flag, each.Heard.empty() ? DirtyFlag::NoChange : Flag);
    }
}

TEST_F(WalletTest, ShowsAtOnceWhatNobodyLetsFlyIn)
{
    Wallet wallet = Make();
    wallet.AddCurrencySilent("coins", 20, DirtyFlag::WithinOneSecond).Animate(std::nullopt, 0);
    EXPECT_EQ(wallet.GetIntCurrencyPocket("coins")->DisplayValue(), 70);
}

TEST_F(WalletTest, MayBeEndedByWhoHearsOfAChange)
{
    for (int call = 1; call <= 3; ++call)
    {
        std::unique_ptr<Wallet> wallet(new Wallet(Make()));
        int heard = 0;
        const auto hear = [&](ACurrencyPocket&, const engine::Value&)
        {
            if (++heard == call)
                wallet = nullptr;
        };
        wallet->SignalOnCurrencyChange.Add(&heard, hear);
        wallet->SignalOnCurrencyDisplayValueChange.Add(&heard, hear);
        wallet->AddCurrency("coins", 20, DirtyFlag::Manual);
        EXPECT_EQ(wallet, nullptr);
    }
}

TEST_F(WalletTest, KnowsWhatThePlayerCanPay)
{
    const Wallet wallet = Make();
    EXPECT_TRUE(wallet.HasEnoughCurrency("coins", 50));
    EXPECT_FALSE(wallet.HasEnoughCurrency("coins", 51));
    EXPECT_FALSE(wallet.HasEnoughCurrency("gems", 0));
    const CurrencyAmountDouble enough(&mana, 1.5), tooMuch(&mana, 1.6);
    EXPECT_TRUE(wallet.HasEnoughCurrency(&enough));
    EXPECT_FALSE(wallet.HasEnoughCurrency(&tooMuch));
    EXPECT_TRUE(wallet.HasEnoughCurrency(std::vector<CurrencyAmountInt>{}));
    EXPECT_FALSE(wallet.HasEnoughCurrency(std::vector{CurrencyAmountInt(&coins, 1), CurrencyAmountInt("gems", 1)}));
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
    Wallet again("Global", loaded, &saving, std::vector<engine::Ref<ABaseCurrencyDefinition>>{&gems, &coins, &mana});
    EXPECT_EQ(again.GetIntCurrencyPocket("coins")->Value(), 1234);
    EXPECT_EQ(again.GetIntCurrencyPocket("coins")->DisplayValue(), 1234);
    EXPECT_EQ(again.GetDoubleCurrencyPocket("mana")->Value(), 0.1);
    EXPECT_EQ(loaded.CurrencyPocketSOs().back()->CurrencyID, "gems");

    BaseWalletData damaged;
    engine::FromJson(R"({"CItms":[null]})", damaged);
    EXPECT_TRUE(damaged.CurrencyPocketSOs().empty());

    // A currency that is counted in another way now begins anew, and takes nothing else down.
    CurrencyDefinitionDouble changed;
    changed.UniqueID = "coins";
    changed.InitialAmount = 0.5;
    const std::vector<engine::Ref<ABaseCurrencyDefinition>> definitions{&changed, &gems};
    for (int run = 0; run < 2; ++run)
        EXPECT_EQ(Wallet("Global", loaded, &saving, definitions).GetDoubleCurrencyPocket("coins")->Value(), 0.5);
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
    EXPECT_EQ(CurrencyAmountInt("coins", INT32_MAX).CopyAdd(1).Value, INT32_MIN);
    EXPECT_EQ(none.UniqueID(), "_undefInt");

    const std::string saved = engine::ToJson(five);
    EXPECT_EQ(saved, R"({"UID":"coins","V":5})");
    CurrencyAmountInt read;
    engine::FromJson(saved, read);
    EXPECT_EQ(read.UniqueID(), "coins");
    EXPECT_EQ(read.Value, 5);

    // Content names the asset, which is there before anybody knows its id.
    auto& gold = engine::Content::Get().Add("Gold", std::make_unique<CurrencyDefinitionInt>());
    engine::FromJson(R"({"CurrencyDefinition":"Gold","Value":20})", read);
    EXPECT_EQ(read.GetDefinition(), &gold);
    EXPECT_EQ(read.Value, 20);
}

} // namespace
