#include "services/adverts/BannerDisplayManager.h"
#include "services/adverts/IAds.h"
#include "services/adverts/IShowBannerControl.h"
#include "view/ViewGame.h"
#include "view/windows/BaseWindowController.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

struct WindowWithBanner : BaseWindowController, IShowBannerControl
{
    bool ShowBanner() const override { return true; }
};
struct WindowWithoutBanner : BaseWindowController, IShowBannerControl
{
    bool ShowBanner() const override { return false; }
};
struct ScreenWithBanner : BaseScreenController, IShowBannerControl
{
    bool ShowBanner() const override { return true; }
};

struct Screens : engine::ISceneSource
{
    bool Has(const std::string&) const override { return true; }
    void Build(const std::string& name, engine::Scene&) override
    {
        engine::SceneObject& root = engine::SceneObject::Create("root");
        if (name == "Banner")
            root.AddComponent<ScreenWithBanner>();
        else
            root.AddComponent<BaseScreenController>();
    }
};

struct Banners : engine::Object, IAds
{
    bool IsShown = false;

    bool IsRewardedVideoReady() const override { return false; }
    bool IsRewardedVideoTurnedOff() const override { return false; }
    bool ShowRewardedVideoIfReady(const std::string&) override { return false; }
    bool IsRewardedVideoPlaying() const override { return false; }
    bool ShowInterstitialIfReady(const std::string&) override { return false; }
    bool ShowBannerIfReady(BannerPosition, BannerSize) override { return IsShown = true; }
    void HideBanner(BannerPosition) override { IsShown = false; }
};

/// A banner stands under what lies on top, if that allows one.
TEST(BannerDisplay, FollowsTheViewOnTop)
{
    std::map<std::string, WindowDefinition> definitions;
    ViewGame game;
    engine::TypeRegistry::Get().Add<WindowWithBanner>("WindowWithBanner");
    engine::TypeRegistry::Get().Add<WindowWithoutBanner>("WindowWithoutBanner");
    game.OpenContent({{"Yes.template.json", R"({ "WindowWithBanner": {} })"},
                      {"No.template.json", R"({ "WindowWithoutBanner": {} })"},
                      {"Silent.template.json", R"({ "BaseWindowController": {} })"}});
    engine::Scenes::Get().SetSource(std::make_unique<Screens>());
    Banners banners;
    AGame::RegisterService<IAds>(&banners);
    auto& manager = engine::SceneObject::Create("banners").AddComponent<BannerDisplayManager>();
    manager.BannersEnabled = true;
    game.Frames(2);

    const auto change = [&](const char* screen)
    {
        game.Manager->ChangeScreen(screen);
        game.Frames(10);
        return banners.IsShown;
    };
    EXPECT_FALSE(change("Plain"));
    EXPECT_TRUE(change("Banner"));

    const auto open = [&](const std::string& name)
    {
        definitions[name].ID = definitions[name].ResourcePath = name;
        game.Windows->OpenWindowOnRoot(&definitions[name]);
        game.Frames(5);
        return banners.IsShown;
    };
    const auto close = [&]
    {
        game.Windows->CloseWindow(game.Windows->GetTopWindow());
        game.Frames(5);
        return banners.IsShown;
    };
    EXPECT_FALSE(open("No"));
    EXPECT_TRUE(open("Yes"));
    EXPECT_FALSE(open("Silent"));
    EXPECT_TRUE(close());
    EXPECT_FALSE(close());
    EXPECT_TRUE(close());

    manager.SetBannerSuspended(true);
    EXPECT_FALSE(banners.IsShown);
    EXPECT_FALSE(open("Yes"));
    manager.SetBannerSuspended(false);
    EXPECT_TRUE(banners.IsShown);
}

} // namespace
