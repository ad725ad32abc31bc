#pragma once

#include "engine/content/Asset.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Canvas.h"

#include <memory>

namespace pellmore
{

/// The screen that an interface was drawn for, and how far others may differ.
class CanvasScalerSettings : public engine::Asset
{
public:
    float RefrenceWidth = 540;
    float RefrenceHeight = 960;
    /// Strips that stay free, in pixels.
    float ShiftYTop = 0;
    float ShiftYBottom = 0;
    /// How far from the camera the canvas stands.
    float DefaultZ = 90;
    /// Width by height, between which the canvas is stretched. A screen in portrait has less than 1.
    float MaximumAspectRatio = 2.3f;
    float MinimumAspectRatio = 1.5f;
    /// Covers what is left over at the sides.
    bool BlackBorder = false;

    static void Describe(engine::TypeDescription<CanvasScalerSettings>& type);
};

/// Fits a canvas that stands in the world to the screen by stretching its width and height each on their own. For most
/// canvases the engine's CanvasScaler does, which keeps their proportions.
class CanvasScalerCustom : public engine::Component
{
public:
    engine::Ref<engine::Canvas> Canvas;
    /// Sees one unit for each pixel.
    engine::Ref<engine::Camera> Camera;
    engine::Ref<CanvasScalerSettings> Settings;

    /// The youngest one, or null.
    static CanvasScalerCustom* Instance();
    /// Done by itself at the start and when the screen changes.
    void Refresh();

    // Results of the last refresh: factors, and pixels.

    float CanvasScaleX() const { return _scale.x; }
    float CanvasScaleY() const { return _scale.y; }
    float ScreenWidth() const { return _screen.x; }
    float ScreenHeight() const { return _screen.y; }
    float DefaultOffsetX() const { return _offset.x; }
    float DefaultOffsetY() const { return _offset.y; }
    float ShiftY() const { return _shiftY; }

    static void Describe(engine::TypeDescription<CanvasScalerCustom>& type);

private:
    void OnCreated() override;
    void OnStarted() override { Refresh(); }
    void OnDestroyed() override;

    void RenderBorder();
    void PlaceBorder(engine::Ref<engine::SceneObject>& border, const char* name, const glm::vec2& size,
                     const glm::vec2& position, float thickness);
    engine::SceneObject& CreateSprite(const char* name);

    glm::vec2 _scale{1};
    glm::vec2 _screen{0};
    glm::vec2 _offset{0};
    float _shiftY = 0;
    engine::Ref<engine::SceneObject> _top, _bottom, _left, _right;
    /// One black pixel, for the borders.
    std::unique_ptr<engine::Texture> _pixel;
    std::unique_ptr<engine::Sprite> _sprite;
};

class ScreenSizeHelper
{
public:
    /// By how much the canvas was scaled; 1 as long as none was.
    static glm::vec3 GetCanvasScale();
};

} // namespace pellmore
