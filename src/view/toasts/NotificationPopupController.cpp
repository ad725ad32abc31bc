#include "view/toasts/NotificationPopupController.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/TransformTweens.h"
#include "engine/motion/UiTweens.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/CanvasGroup.h"

namespace vexa
{
namespace
{

constexpr float DropTime = 0.5f;

engine::RectTransform& RectOf(engine::SceneObject& object)
{
    return static_cast<engine::RectTransform&>(object.GetTransform());
}

} // namespace

void NotificationPopupController::OnCreated()
{
    if (BkgCanvasGroup)
        BkgCanvasGroup->SetAlpha(0);
}

void NotificationPopupController::StartAnimation(ISequencer& sequencer)
{
    if (!_view || !_view->Icon || !_view->IconBkg || !_view->IconTransform || !RootCanvasGroup || !BkgCanvasGroup)
    {
        // Nothing to show with: over at once, or it would keep its place for ever.
        engine::LogError("{} lacks parts of a toast", GetSceneObject().Name());
        Run(sequencer, engine::TweenSequence::Make());
        return;
    }
    Run(sequencer, GetShowSequence());
    RectOf(GetSceneObject()).SetSize(ClosedSize);
    RootCanvasGroup->SetAlpha(1);
    BkgCanvasGroup->SetAlpha(0);
    engine::RectTransform& icon = RectOf(*_view->IconTransform);
    icon.SetAnchoredPosition({icon.AnchoredPosition().x, -DropHeight});
    icon.SetLocalScale({1, 1, 1});
    _view->Icon->SetAlpha(0);
    _view->IconBkg->SetAlpha(0);
}

engine::TweenHandle NotificationPopupController::GetShowSequence()
{
    engine::RectTransform& icon = RectOf(*_view->IconTransform);
    auto show = engine::TweenSequence::Make();
    const auto dropped = engine::TweenAnchoredPosition(icon, {icon.AnchoredPosition().x, 0}, DropTime);
    show->Insert(0, dropped->SetEase(engine::Ease::OutQuad));
    show->Insert(0, engine::TweenPunchScale(icon, {IconPunch, IconPunch, 1}, DropTime, 1, 0));
    show->Insert(0, engine::TweenAlpha(*_view->Icon, 1, DropTime));
    show->Insert(IconBkgDelay, engine::TweenAlpha(*_view->IconBkg, 1, 0.2f));
    const auto filled = engine::TweenAlpha(*BkgCanvasGroup, 1, BkgScaleAnimDuration);
    show->Insert(DropTime, filled->SetEase(engine::Ease::InQuad));
    const auto widened = engine::TweenSize(RectOf(GetSceneObject()), OpenSize, BkgScaleAnimDuration);
    show->Insert(DropTime, widened->SetEase(engine::Ease::OutQuad));
    show->Insert(DropTime + BkgScaleAnimDuration + DisplayDuration,
                 engine::TweenAlpha(*RootCanvasGroup, 0, FadeDuration));
    return show;
}

void NotificationPopupController::Describe(engine::TypeDescription<NotificationPopupController>& type)
{
    type.Field("RootCanvasGroup", &NotificationPopupController::RootCanvasGroup);
    type.Field("BkgCanvasGroup", &NotificationPopupController::BkgCanvasGroup);
    type.Field("View", &NotificationPopupController::_view);
    type.Field("ClosedSize", &NotificationPopupController::ClosedSize);
    type.Field("OpenSize", &NotificationPopupController::OpenSize);
    type.Field("DropHeight", &NotificationPopupController::DropHeight);
    type.Field("IconPunch", &NotificationPopupController::IconPunch);
    type.Field("IconBkgDelay", &NotificationPopupController::IconBkgDelay);
    type.Field("BkgScaleAnimDuration", &NotificationPopupController::BkgScaleAnimDuration);
    type.Field("DisplayDuration", &NotificationPopupController::DisplayDuration);
    type.Field("FadeDuration", &NotificationPopupController::FadeDuration);
}

} // namespace vexa
