#pragma once

#include "view/toasts/InGameNotificationManager.h"

namespace engine
{
class CanvasGroup;
}

namespace vexa
{

/// A toast that drops in as an icon, opens to its full width, stays, and fades.
class NotificationPopupController : public AInGameNotificationController
{
public:
    engine::Ref<engine::CanvasGroup> RootCanvasGroup;
    /// All but the icon.
    engine::Ref<engine::CanvasGroup> BkgCanvasGroup;
    glm::vec2 ClosedSize{140, 140};
    glm::vec2 OpenSize{500, 140};
    /// How far below its place the icon begins.
    float DropHeight = 40;
    /// How much larger the icon gets on its way.
    float IconPunch = 1.5f;
    /// Seconds until what lies behind the icon appears.
    float IconBkgDelay = 0.3f;
    float BkgScaleAnimDuration = 0.6f;
    float DisplayDuration = 1.5f;
    float FadeDuration = 0.5f;

    InGameNotificationView* View() const override { return _view.Get(); }
    void StartAnimation(ISequencer& sequencer) override;

    static void Describe(engine::TypeDescription<NotificationPopupController>& type);

private:
    void OnCreated() override;
    engine::TweenHandle GetShowSequence();

    engine::Ref<InGameNotificationView> _view;
};

} // namespace vexa
