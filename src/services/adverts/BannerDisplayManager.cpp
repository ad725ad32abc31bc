#include "services/adverts/BannerDisplayManager.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/remote/RemoteConfigFetcher.h"
#include "services/adverts/IAds.h"
#include "services/adverts/IShowBannerControl.h"
#include "view/screens/ScreenManager.h"
#include "view/windows/BaseWindowController.h"

namespace vexa
{

void BannerDisplayManager::Describe(engine::TypeDescription<BannerDisplayManager>& type)
{
    type.Field("MoveUnderGlobalManager", &BannerDisplayManager::MoveUnderGlobalManager);
    type.Field("BannersEnabled", &BannerDisplayManager::BannersEnabled);
}

void BannerDisplayManager::OnCreated()
{
    if (AGame* root = AGame::Instance(); root && MoveUnderGlobalManager)
        GetSceneObject().SetParent(&root->GetSceneObject());
    RemoteConfigFetcher::GetValue("banners_enabled", {this, [this](const RemoteConfigValue& value)
                                                      {
                                                          if (value.HasValue())
                                                              BannersEnabled = value.BooleanValue();
                                                      }});
}

void BannerDisplayManager::OnStarted()
{
    if (auto* screens = AGame::Service<ScreenManager>())
        screens->OnScreenChangedSignal.Add(this, &BannerDisplayManager::OnScreenChanged);
    if (auto* windows = AGame::Service<WindowManager>())
        windows->OnWindowEventSignal.Add(this, &BannerDisplayManager::OnWindowEvent);
}

void BannerDisplayManager::OnWindowEvent(WindowEventType type, const WindowDetailHandle&)
{
    if (type == WindowEventType::Opening || type == WindowEventType::Closing)
        SetBannerAllowedInCurrentView(false);
    else
        AskTopView();
}

void BannerDisplayManager::AskTopView()
{
    const auto* windows = AGame::Service<WindowManager>();
    const auto* screens = AGame::Service<ScreenManager>();
    const WindowDetailHandle window = windows ? windows->GetTopWindow() : nullptr;
    const engine::Component* top = window    ? static_cast<engine::Component*>(window->WindowController())
                                   : screens ? screens->ActiveSceneController()
                                             : nullptr;
    const auto* control = dynamic_cast<const IShowBannerControl*>(top);
    SetBannerAllowedInCurrentView(control && control->ShowBanner());
}

void BannerDisplayManager::SetBannerAllowedInCurrentView(bool allowed)
{
    _isAllowed = allowed;
    Update();
}

void BannerDisplayManager::SetBannerSuspended(bool suspended)
{
    _isSuspended = suspended;
    Update();
}

void BannerDisplayManager::Update()
{
    const bool wanted = _isAllowed && !_isSuspended;
    auto* ads = AGame::Service<IAds>();
    if (!ads || wanted == _isBannerVisible)
        return;
    if (!wanted)
        ads->HideBanner(BannerPosition::All);
    _isBannerVisible = wanted && BannersEnabled && ads->ShowBannerIfReady(BannerPosition::Bottom, BannerSize::Normal);
}

} // namespace vexa
