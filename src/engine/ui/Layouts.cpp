#include "engine/ui/Layouts.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/object/SceneObject.h"

namespace engine
{
namespace
{

/// Layouts that keep changing each other are left as they are after so many rounds.
constexpr int MaximumRounds = 32;

bool IsOn(const Component& component)
{
    return component.IsActiveAndEnabled();
}

} // namespace

Layouts& Layouts::Get()
{
    return Context::Get<Layouts>();
}

void Layouts::Mark(RectTransform& rect)
{
    if (rect._marked)
        return;
    RectTransform* top = rect._arrangers > 0 || rect._fitters > 0 ? &rect : nullptr;
    for (RectTransform* parent = rect.ParentRect(); parent && parent->_arrangers > 0; parent = parent->ParentRect())
        top = parent;
    if (!top || top->_marked)
        return;
    top->_marked = true;
    _marked.emplace_back(top);
    // Whoever reads a place below has to ask first.
    top->Invalidate();
}

void Layouts::MarkAround(const SceneObject& object)
{
    if (object.ActiveInHierarchy())
        Get().Mark(RectTransform::On(object));
}

void Layouts::Run()
{
    _running = true;
    for (int round = 0; !_marked.empty(); ++round)
    {
        if (round == MaximumRounds)
        {
            LogWarning("The layout of {} does not come to rest", _marked.front() ? _marked.front()->Name() : "?");
            for (const auto& rect : _marked)
                if (rect)
                    rect->_marked = false;
            _marked.clear();
            break;
        }
        const std::vector<Ref<RectTransform>> marked = std::exchange(_marked, {});
        for (const auto& rect : marked)
        {
            if (!rect)
                continue;
            // What the arranging itself changes does not mark it again.
            for (const int axis : {0, 1})
            {
                Arrange(*rect, axis, true);
                Arrange(*rect, axis, false);
            }
            rect->_marked = false;
        }
    }
    _running = false;
}

void Layouts::Arrange(RectTransform& rect, int axis, bool fitting)
{
    if (rect._arrangers == 0 && rect._fitters == 0)
        return;
    const bool wasMarked = std::exchange(rect._marked, true);
    const auto arrangeChildren = [&]
    {
        for (std::size_t i = 0; i < rect.GetSceneObject().ChildCount(); ++i)
            if (auto* child = dynamic_cast<RectTransform*>(&rect.GetSceneObject().Child(i).GetTransform()))
                if (child->GetSceneObject().ActiveInHierarchy())
                    Arrange(*child, axis, fitting);
    };
    if (fitting)
        arrangeChildren();
    if ((fitting ? rect._fitters : rect._arrangers) > 0)
        for (ILayoutController* controller : rect.GetSceneObject().GetComponents<ILayoutController>())
            if (controller->SetsOwnSize() == fitting && IsOn(dynamic_cast<Component&>(*controller)))
                Guard([&] { return "The layout of " + rect.Name(); }, [&] { controller->Arrange(axis); });
    if (!fitting)
        arrangeChildren();
    rect._marked = wasMarked;
}

LayoutSizes Layouts::SizesOf(const RectTransform& rect, int axis)
{
    LayoutSizes sizes;
    int priorities[3] = {INT_MIN, INT_MIN, INT_MIN};
    const auto take = [&](float& size, int& priority, float offered, int offeredPriority)
    {
        if (offered < 0 || offeredPriority < priority)
            return;
        size = offeredPriority > priority ? offered : std::max(size, offered);
        priority = offeredPriority;
    };
    for (ILayoutElement* element : rect.GetSceneObject().GetComponents<ILayoutElement>())
    {
        if (!IsOn(dynamic_cast<Component&>(*element)))
            continue;
        const LayoutSizes offered = element->SizesAlong(axis);
        const int priority = element->LayoutPriority();
        take(sizes.Min, priorities[0], offered.Min, priority);
        take(sizes.Preferred, priorities[1], offered.Preferred, priority);
        take(sizes.Flexible, priorities[2], offered.Flexible, priority);
    }
    sizes.Min = std::max(sizes.Min, 0.0f);
    sizes.Preferred = std::max(sizes.Preferred, sizes.Min);
    sizes.Flexible = std::max(sizes.Flexible, 0.0f);
    return sizes;
}

} // namespace engine
