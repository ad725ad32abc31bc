#pragma once

#include "engine/object/Component.h"
#include "view/windows/WindowManager.h"

namespace vexa
{

/// Shows a banner at the lower edge while the screen or window on top allows one. While windows move there is none.
class BannerDisplayManager : public engine::Component
{
public:
    bool MoveUnderGlobalManager = true;
    /// The remote value "banners_enabled" overrules it.
    bool BannersEnabled = false;

    /// Until the next screen or window comes or goes.
    void SetBannerAllowedInCurrentView(bool allowed);
    /// Whatever the views say.
    void SetBannerSuspended(bool suspended);

    static void Describe(engine::TypeDescription<BannerDisplayManager>& type);

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnScreenChanged(const std::string& screenName) { AskTopView(); }
    void OnWindowEvent(WindowEventType type, const WindowDetailHandle& detail);
    void AskTopView();
    void Update();

    bool _isBannerVisible = false;
    bool _isAllowed = false;
    bool _isSuspended = false;
};

} // namespace vexa
