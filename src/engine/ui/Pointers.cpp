#include "engine/ui/Pointers.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/widgets/Selectable.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace engine
{
namespace
{

/// How far a finger goes before it drags, in inches.
constexpr float DragThreshold = 0.07f;

template <class Handler>
SceneObject* HandlerFrom(SceneObject* object)
{
    for (; object; object = object->Parent())
        for (Handler* handler : object->GetComponents<Handler>())
            if (dynamic_cast<Component&>(*handler).IsActiveAndEnabled())
                return object;
    return nullptr;
}

/// The same for a tap, unless it was not meant for that object.
template <class Handler>
SceneObject* TappedFrom(SceneObject& object)
{
    SceneObject* tapped = HandlerFrom<Handler>(&object);
    const auto* selectable = tapped ? tapped->GetComponent<Selectable>() : nullptr;
    return selectable && !selectable->HearsTap() ? nullptr : tapped;
}

/// The nearest one that takes a drag on this way. A finger does not go straight: a list scrolls up too when it mostly
/// went aside, as long as nobody else wants that.
SceneObject* DraggerFor(SceneObject* first, const glm::vec2& way, float threshold)
{
    const bool isLevel = std::abs(way.x) > std::abs(way.y);
    for (const glm::vec2 direction : {way, isLevel ? glm::vec2(0, way.y) : glm::vec2(way.x, 0)})
        if (glm::length(direction) > threshold)
            for (SceneObject* object = first; object; object = HandlerFrom<IDragHandler>(object->Parent()))
                for (const IDragHandler* handler : object->GetComponents<IDragHandler>())
                    if (handler->WantsDrag(direction))
                        return object;
    return nullptr;
}

/// Calls every handler of a kind on the object; one that throws is logged.
template <class Handler, class Call>
void Tell(const Ref<SceneObject>& target, const char* what, Call call)
{
    if (!target)
        return;
    std::vector<std::pair<Ref<Component>, Handler*>> handlers;
    for (Handler* handler : target->GetComponents<Handler>())
        handlers.emplace_back(&dynamic_cast<Component&>(*handler), handler);
    for (const auto& [component, handler] : handlers)
        if (component && component->IsActiveAndEnabled())
            Guard([&] { return fmt::format("{} on {}", what, component->Name()); }, [&] { call(*handler); });
}

} // namespace

Pointers& Pointers::Get()
{
    return Context::Get<Pointers>();
}

Pointers::Held* Pointers::Find(int id)
{
    const auto at = std::ranges::find(_held, id, [](const Held& held) { return held.Event.Id; });
    return at == _held.end() ? nullptr : &*at;
}

bool Pointers::IsTaken(int id) const
{
    return std::ranges::any_of(_held, [id](const Held& held) { return held.Event.Id == id && held.Taken; });
}

Graphic* Pointers::GraphicAt(const glm::vec2& point) const
{
    for (Canvas* canvas : Canvases::Get().FromAbove())
        if (Graphic* graphic = canvas->GraphicAt(point))
            return graphic;
    return nullptr;
}

bool Pointers::Down(int id, const glm::vec2& point, PointerButton button)
{
    Cancel(id);
    Held held;
    held.Event.Id = id;
    held.Event.Button = button;
    held.Event.Position = held.Event.PressPosition = point;
    const Ref<Graphic> graphic = GraphicAt(point);
    Pressed.DispatchGuarded("Press", graphic ? &graphic->GetSceneObject() : nullptr);
    if (!graphic)
        return false;
    held.Taken = true;
    held.Event.Pressed = &graphic->GetSceneObject();
    held.Dragger = HandlerFrom<IDragHandler>(&graphic->GetSceneObject());
    bool stopped = false;
    for (Ref<SceneObject> at = held.Dragger; at; at = HandlerFrom<IDragHandler>(at->Parent()))
        Tell<IDragHandler>(at, "Drag", [&](auto& handler) { stopped |= handler.OnMayStartDrag(held.Event); });
    if (!stopped && graphic)
    {
        held.Presser = TappedFrom<IPointerPressHandler>(graphic->GetSceneObject());
        held.Clicker = TappedFrom<IPointerClickHandler>(graphic->GetSceneObject());
    }
    _held.push_back(held);
    Tell<IPointerPressHandler>(held.Presser, "Press", [&](auto& handler) { handler.OnPointerDown(held.Event); });
    return true;
}

bool Pointers::Move(int id, const glm::vec2& point)
{
    Held* found = Find(id);
    if (!found)
        return false;
    found->Event.Delta = point - found->Event.Position;
    found->Event.Position = point;
    if (found->Event.Delta == glm::vec2(0))
        return true;

    // What handlers do may add and remove pointers: from here on only copies are used.
    const glm::vec2 way = point - found->Event.PressPosition;
    const float threshold = DragThreshold * Screen::Get().Density();
    bool starts = false;
    if (!found->Dragging && found->Dragger)
        if (SceneObject* dragger = DraggerFor(found->Dragger.Get(), way, threshold))
        {
            found->Dragger = dragger;
            found->Dragging = starts = true;
        }
    const Graphic* under = GraphicAt(point);
    const bool inside = under && found->Presser && under->GetSceneObject().IsWithin(*found->Presser);
    const bool crossed = inside != found->Inside;
    found->Inside = inside;
    Held held = *found;

    if (starts)
    {
        // A drag is no click any more: whatever was pressed is let go.
        if (held.Presser != held.Dragger)
        {
            found->Presser = nullptr;
            Tell<IPointerPressHandler>(held.Presser, "Release",
                                       [&](auto& handler) { handler.OnPointerUp(held.Event, false); });
        }
        // It begins where it was recognised, however far the finger came in one step.
        PointerEvent start = held.Event;
        start.Position = start.PressPosition + way * (threshold / glm::length(way));
        Tell<IDragHandler>(held.Dragger, "Drag", [&](auto& handler) { handler.OnStartDrag(start); });
    }
    else if (crossed)
        Tell<IPointerPressHandler>(held.Presser, "Press",
                                   [&](auto& handler) { handler.OnPointerOver(held.Event, inside); });
    if (held.Dragging)
        Tell<IDragHandler>(held.Dragger, "Drag", [&](auto& handler) { handler.OnDrag(held.Event); });
    return true;
}

bool Pointers::Up(int id, const glm::vec2& point)
{
    Move(id, point);
    return Release(id, false);
}

bool Pointers::Cancel(int id)
{
    return Release(id, true);
}

bool Pointers::Release(int id, bool cancelled)
{
    Held* found = Find(id);
    if (!found)
        return false;
    const Held held = *found;
    _held.erase(_held.begin() + (found - _held.data()));

    const Graphic* under = cancelled ? nullptr : GraphicAt(held.Event.Position);
    SceneObject* clicker = under ? HandlerFrom<IPointerClickHandler>(&under->GetSceneObject()) : nullptr;
    const bool inside = under && held.Presser && under->GetSceneObject().IsWithin(*held.Presser);
    Tell<IPointerPressHandler>(held.Presser, "Release",
                               [&](auto& handler) { handler.OnPointerUp(held.Event, inside); });
    if (!held.Dragging && clicker && held.Clicker == clicker)
        Tell<IPointerClickHandler>(held.Clicker, "Click", [&](auto& handler) { handler.OnPointerClick(held.Event); });
    if (held.Dragging)
        Tell<IDragHandler>(held.Dragger, "Drag", [&](auto& handler) { handler.OnEndDrag(held.Event); });
    return true;
}

bool Pointers::Wheel(const glm::vec2& point, const glm::vec2& turns)
{
    Graphic* graphic = GraphicAt(point);
    if (!graphic)
        return false;
    PointerEvent event;
    event.Position = point;
    event.Wheel = turns;
    Tell<IWheelHandler>(HandlerFrom<IWheelHandler>(&graphic->GetSceneObject()), "Wheel",
                        [&](auto& handler) { handler.OnWheel(event); });
    return true;
}

} // namespace engine
