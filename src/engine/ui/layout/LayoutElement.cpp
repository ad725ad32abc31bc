/*
 * Stores the minimum, preferred and flexible size of one object and hands them out by axis, 0 for
 * width and 1 for height. Setters store first and then mark the layouts around the object, even
 * when the value stays the same.
 */
#include "engine/ui/layout/LayoutElement.h"

#include "engine/object/SceneObject.h"

namespace engine
{

void LayoutElement::SetMinimumSize(const glm::vec2& size)
{
    _minimumSize = size;
    Changed();
}

void LayoutElement::SetPreferredSize(const glm::vec2& size)
{
    _preferredSize = size;
    Changed();
}

void LayoutElement::SetFlexibleSize(const glm::vec2& size)
{
    _flexibleSize = size;
    Changed();
}

void LayoutElement::SetIgnoresLayout(bool ignores)
{
    _ignoresLayout = ignores;
    Changed();
}

void LayoutElement::Changed()
{
    Layouts::MarkAround(GetSceneObject());
}

LayoutSizes LayoutElement::SizesAlong(int axis) const
{
    return {_minimumSize[axis], _preferredSize[axis], _flexibleSize[axis]};
}

} // namespace engine
