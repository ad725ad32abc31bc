/*
 * Stretches a canvas of reference size over the room between two strips of the screen and can
 * cover what is left with black borders. Refresh works out scale, offset and shift in that order,
 * and RenderBorder then derives the borders from them. The borders are children of the canvas, so
 * their pixel sizes are divided by its scale. ScreenSizeHelper reads the scale of the scaler that
 * was created last.
 */
#include "effects/scaling/CanvasScalerCustom.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"

#include <algorithm>

namespace pellmore
{
namespace
{

// A single slot in the context, which each newly created scaler takes over.
struct Youngest
{
    engine::Ref<CanvasScalerCustom> Scaler;
};

} // namespace

CanvasScalerCustom* CanvasScalerCustom::Instance()
{
    return engine::Context::Get<Youngest>().Scaler.Get();
}

void CanvasScalerCustom::OnCreated()
{
    engine::Context::Get<Youngest>().Scaler = this;
    engine::Screen::Get().Changed.Add(this, &CanvasScalerCustom::Refresh);
}

void CanvasScalerCustom::OnDestroyed()
{
    // Borders hang below the canvas, which can outlive this component, and draw with the sprite
    // that this component owns.
    for (const auto& border : {_top, _bottom, _left, _right})
        engine::Destroy(border.Get());
}

void CanvasScalerCustom::Refresh()
{
    // Stored before the checks, so the screen size is current even when the rest keeps its old
    // values.
    _screen = engine::Screen::Get().Size();
    if (!Camera || !Canvas)
        return engine::LogWarning("{} object not setup", Camera ? "Canvas" : "Camera");
    if (!Settings)
        return;
    const CanvasScalerSettings& settings = *Settings;
    // Half the height makes one unit one pixel: a screen 960 high reaches from -480 to 480.
    Camera->OrthographicSize = _screen.y * 0.5f;

    const glm::vec2 reference(settings.RefrenceWidth, settings.RefrenceHeight);
    // The strips together must be lower than the screen, since this height is divided by and
    // scales the canvas.
    const float free = _screen.y - settings.ShiftYBottom - settings.ShiftYTop;
    const float ratio = _screen.x / free;
    _scale = glm::vec2(_screen.x, free) / reference;
    // Too wide a screen narrows the canvas, too tall a one lowers it. With limits of 2.3 and 1.5,
    // a free area of 2400 by 1000 gives a canvas of 2300 by 1000, and 1200 by 1000 gives 1200 by
    // 800.
    if (ratio > settings.MaximumAspectRatio)
        _scale.x *= settings.MaximumAspectRatio / ratio;
    else if (ratio < settings.MinimumAspectRatio)
        _scale.y = reference.x / reference.y / settings.MinimumAspectRatio * _scale.x;

    _offset = (_screen - _scale * reference) * 0.5f;
    // A centred canvas already leaves _offset.y at each end, so only what a strip needs beyond
    // that moves it. Height 1000, bottom strip 100 and canvas height 900 give offset 50 and shift
    // 50, which frees exactly the lowest 100.
    _shiftY = std::max(settings.ShiftYBottom - _offset.y, 0.0f) - std::max(settings.ShiftYTop - _offset.y, 0.0f);
    Canvas->GetTransform().SetLocalScale({_scale.x, _scale.y, _scale.y});
    Canvas->GetTransform().SetLocalPosition({0, _shiftY, settings.DefaultZ});
    RenderBorder();
}

void CanvasScalerCustom::RenderBorder()
{
    // When off, all thicknesses become 0, and PlaceBorder removes borders left from an earlier
    // refresh.
    const bool shown = Settings->BlackBorder;
    const float width = _screen.x / _scale.x, side = shown ? _offset.x / _scale.x : 0;
    // Moving the canvas up takes from the top and adds to the bottom: offset 50 and shift 50 leave
    // 0 and 100 pixels.
    const float top = shown ? (_offset.y - _shiftY) / _scale.y : 0;
    const float bottom = shown ? (_offset.y + _shiftY) / _scale.y : 0;
    const glm::vec2 half(Settings->RefrenceWidth / 2, Settings->RefrenceHeight / 2);
    // The centre lies half a thickness beyond the canvas edge: 20 thick at a reference height of
    // 960 gives 490. Top and bottom span the full screen width and so cover the corners.
    PlaceBorder(_top, "~Top", {width, top}, {0, top / 2 + half.y}, top);
    PlaceBorder(_bottom, "~Bottom", {width, bottom}, {0, -(bottom / 2 + half.y)}, bottom);
    PlaceBorder(_left, "~Left", {side, 2 * half.y}, {-(side / 2 + half.x), 0}, side);
    PlaceBorder(_right, "~Right", {side, 2 * half.y}, {side / 2 + half.x, 0}, side);
}

void CanvasScalerCustom::PlaceBorder(engine::Ref<engine::SceneObject>& border, const char* name, const glm::vec2& size,
                                     const glm::vec2& position, float thickness)
{
    if (thickness <= 0)
    {
        engine::Destroy(border.Get());
        border = nullptr;
        return;
    }
    if (!border)
        border = &CreateSprite(name);
    border->GetTransform().SetLocalScale({size, 1});
    border->GetTransform().SetLocalPosition({position, 0});
}

engine::SceneObject& CanvasScalerCustom::CreateSprite(const char* name)
{
    // Made with the first border and shared by the others, so both must live as long as any border
    // does.
    if (!_sprite)
    {
        _pixel = std::make_unique<engine::Texture>(1, 1, engine::Color32(0, 0, 0));
        _sprite = std::make_unique<engine::Sprite>(_pixel.get(), engine::Rect{0, 0, 1, 1});
    }
    engine::SceneObject& border = engine::SceneObject::Create(name, &Canvas->GetSceneObject());
    auto& renderer = border.AddComponent<engine::SpriteRenderer>();
    renderer.Sprite = _sprite.get();
    renderer.Order = 100;
    return border;
}

glm::vec3 ScreenSizeHelper::GetCanvasScale()
{
    const CanvasScalerCustom* scaler = CanvasScalerCustom::Instance();
    // Depth takes the vertical factor, as in Refresh.
    return scaler ? glm::vec3(scaler->CanvasScaleX(), scaler->CanvasScaleY(), scaler->CanvasScaleY()) : glm::vec3(1);
}

void CanvasScalerCustom::Describe(engine::TypeDescription<CanvasScalerCustom>& type)
{
    type.Field("Canvas", &CanvasScalerCustom::Canvas);
    type.Field("Camera", &CanvasScalerCustom::Camera);
    type.Field("Settings", &CanvasScalerCustom::Settings);
    type.Method("Refresh", &CanvasScalerCustom::Refresh);
}

void CanvasScalerSettings::Describe(engine::TypeDescription<CanvasScalerSettings>& type)
{
    type.Field("RefrenceWidth", &CanvasScalerSettings::RefrenceWidth);
    type.Field("RefrenceHeight", &CanvasScalerSettings::RefrenceHeight);
    type.Field("ShiftYTop", &CanvasScalerSettings::ShiftYTop);
    type.Field("ShiftYBottom", &CanvasScalerSettings::ShiftYBottom);
    type.Field("DefaultZ", &CanvasScalerSettings::DefaultZ);
    type.Field("MaximumAspectRatio", &CanvasScalerSettings::MaximumAspectRatio);
    type.Field("MinimumAspectRatio", &CanvasScalerSettings::MinimumAspectRatio);
    type.Field("BlackBorder", &CanvasScalerSettings::BlackBorder);
}

} // namespace pellmore
