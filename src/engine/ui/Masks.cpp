#include "engine/ui/Masks.h"

#include "engine/ui/Canvas.h"

namespace engine
{

void RectMask::Changed()
{
    Canvas::RegatherAt(GetSceneObject());
}

void PictureMask::Changed()
{
    Canvas::RegatherAt(GetSceneObject());
}

void PictureMask::SetShowsPicture(bool shows)
{
    _showsPicture = shows;
    Changed();
}

} // namespace engine
