#pragma once

#include "engine/ui/RectTransform.h"

#include <vector>

namespace engine
{

/// How much room something wants along one axis; a negative value has no opinion.
struct LayoutSizes
{
    float Min = -1;
    float Preferred = -1;
    /// Its share of what is left over.
    float Flexible = -1;
};

/// Knows how much room its object wants: texts, images, arranged groups.
class ILayoutElement
{
public:
    virtual ~ILayoutElement() = default;
    /// `axis` is 0 for the width and 1 for the height; when the height is asked the width is settled.
    virtual LayoutSizes SizesAlong(int axis) const = 0;
    /// Where several on one object have an opinion, the highest priority wins, then the largest value.
    virtual int LayoutPriority() const { return 0; }
};

/// Sets the size of its own object or places its children.
class ILayoutController
{
public:
    virtual ~ILayoutController() = default;
    virtual void Arrange(int axis) = 0;
    /// Those that set their own object's size come first.
    virtual bool SetsOwnSize() const { return false; }
};

/// Arranges whatever has changed: in every frame, and as soon as somebody reads a rectangle.
class Layouts
{
public:
    static Layouts& Get();

    /// What `rect` shows, or what lies in it, wants another size or place.
    void Mark(RectTransform& rect);
    /// The same for the object's rectangle, unless it is still being made.
    static void MarkAround(const SceneObject& object);
    void Settle()
    {
        if (!_marked.empty() && !_running)
            Run();
    }

    /// What all elements on the object want together.
    static LayoutSizes SizesOf(const RectTransform& rect, int axis);

private:
    void Run();
    /// First sizes are fitted, from the inside out, because whoever places children has to know them; then places are
    /// given, from the outside in.
    void Arrange(RectTransform& rect, int axis, bool fitting);

    std::vector<Ref<RectTransform>> _marked;
    bool _running = false;
};

} // namespace engine
