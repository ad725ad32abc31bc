#pragma once

#include "engine/base/Rect.h"
#include "engine/ui/Canvas.h"
#include "view/screens/ScreenTransitions.h"

#include <glm/gtc/quaternion.hpp>

namespace vexa
{

/// The way in which the pictures move.
enum class SwipeDirection
{
    Left,
    Right,
    Down,
    Up
};

enum class SwipeMode
{
    Arriving,
    Leaving
};

/// Lets a camera draw a part of its picture on a part of the display, without distorting it.
class CameraCutout : public engine::Component
{
public:
    bool AutoUpdate = false;
    /// The part of the picture to show, and where on the display, both in fractions.
    engine::Rect CameraCutoutRect{0, 0, 1, 1};
    engine::Rect ViewportCutoutRect{0, 0, 1, 1};

    void TakeSettingsSnapshot();
    void RestoreSettingsSnapshot();
    void Apply();

    static void Describe(engine::TypeDescription<CameraCutout>& type);

private:
    void OnCreated() override { TakeSettingsSnapshot(); }
    void OnFrame() override;
    engine::Camera* GetCamera() const;

    float _orthographicSize = 0;
    float _aspectRatio = 1;
    float _fieldOfView = 0;
    glm::vec3 _position{0};
    glm::quat _rotation{1, 0, 0, 0};
};

/// Moves one screen's picture; beside the screen's controller.
class SwipeTransitionController : public engine::Component
{
public:
    engine::Ref<CameraCutout> Cutout;
    engine::Ref<engine::Canvas> RootCanvas;
    SwipeDirection Direction = SwipeDirection::Left;
    SwipeMode Mode = SwipeMode::Arriving;

    void PrepareAnimation();
    void Animate(float progress);
    void CleanUpAfterAnimation();

    static void Describe(engine::TypeDescription<SwipeTransitionController>& type);

private:
    engine::CanvasMode _previousMode = engine::CanvasMode::Screen;
    bool _prevRaycasterEnabled = true;
    bool _prepared = false;
};

/// The old screen slides out and the new one in, both drawn by their own cameras. Needs a swipe controller on both.
class SwipeTransition : public AScreenTransition
{
public:
    SwipeDirection Direction = SwipeDirection::Left;
    engine::Ease Ease = engine::Ease::InOutQuad;
    float Duration = 0.5f;

    engine::Routine OnOldScreenClosing(ScreenDetail* oldScreen) override;
    engine::Routine OnNewScreenLoaded(ScreenDetail& newScreen) override;
    bool DisposeOldScreenBeforeAnimation() const override { return false; }
    engine::Routine Animate(bool deactivateOnComplete) override;
    void End() override;

    static void Describe(engine::TypeDescription<SwipeTransition>& type);

private:
    engine::Ref<SwipeTransitionController> _old;
    engine::Ref<SwipeTransitionController> _new;
};

} // namespace vexa
