#include "engine/ui/Image.h"

namespace engine
{

void Image::SetSprite(const Ref<Sprite>& value)
{
    if (_sprite == value)
        return;
    _sprite = value;
    Resized();
}

void Image::SetKind(ImageKind value)
{
    if (_kind == value)
        return;
    _kind = value;
    Resized();
}

void Image::SetKeepsAspect(bool value)
{
    if (_keepsAspect == value)
        return;
    _keepsAspect = value;
    Redraw();
}

void Image::SetFillAmount(float value)
{
    if (_fillAmount == value)
        return;
    _fillAmount = value;
    Redraw();
}

void Image::SetFillMethod(FillMethod value)
{
    if (_fillMethod == value)
        return;
    _fillMethod = value;
    Redraw();
}

void Image::SetFillOrigin(FillOrigin value)
{
    if (_fillOrigin == value)
        return;
    _fillOrigin = value;
    Redraw();
}

void Image::SetClockwise(bool value)
{
    if (_clockwise == value)
        return;
    _clockwise = value;
    Redraw();
}

void Image::SetNativeSize() {}

LayoutSizes Image::SizesAlong(int axis) const
{
    return {};
}

void RawImage::SetTexture(const Ref<Texture>& value)
{
    if (_texture == value)
        return;
    _texture = value;
    Redraw();
}

void RawImage::SetUvRect(const Rect& value)
{
    if (_uvRect == value)
        return;
    _uvRect = value;
    Redraw();
}

} // namespace engine
