#include "engine/ui/widgets/ScrollArea.h"

#include "engine/base/Clock.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine
{
namespace
{

/// Seconds in which it comes back most of the way from beyond its ends.
constexpr float ReturnTime = 0.09f;
/// Units a second at which it counts as standing still.
constexpr float Standstill = 4;
/// Units a second from which on a finger that comes down only wants to stop it.
constexpr float PlainlyMoving = 40;
/// Units for a step of the wheel.
constexpr float WheelStep = 60;
/// Shorter than this, a bar cannot be seen.
constexpr float ShortestBar = 0.08f;

/// How much of a finger's way counts beyond the ends.
constexpr float Give = 0.55f;

/// The further out, the harder it pulls; never further than the view is long.
float Resisted(float way, float length)
{
    if (length <= 0)
        return 0;
    return std::copysign((1 - 1 / (std::abs(way) * Give / length + 1)) * length, way);
}

/// The way of the finger that brought it so far out.
float FingerWay(float resisted, float length)
{
    const float left = length - std::abs(resisted);
    return left > 0 ? resisted * length / left / Give : resisted;
}

} // namespace

RectTransform& ScrollArea::Window() const
{
    return View ? *View : RectTransform::On(GetSceneObject());
}

Rect ScrollArea::ContentBox() const
{
    const RectTransform& window = Window();
    glm::vec2 min(INFINITY), max(-INFINITY);
    for (const glm::vec3& corner : Content->WorldCorners())
    {
        const glm::vec2 at(window.InverseTransformPoint(corner));
        min = glm::min(min, at);
        max = glm::max(max, at);
    }
    return Rect::FromCorners(min, max);
}

glm::vec2 ScrollArea::Gap(const glm::vec2& shift) const
{
    const Rect view = Window().GetRect();
    const Rect box = ContentBox();
    glm::vec2 gap(0);
    for (int axis = 0; axis < 2; ++axis)
    {
        if (!(axis == 0 ? Horizontal : Vertical))
            continue;
        const float low = box.Min()[axis] + shift[axis] - view.Min()[axis];
        const float high = box.Max()[axis] + shift[axis] - view.Max()[axis];
        // Content that is shorter than its view stays where it begins: left, or at the top.
        const bool fits = box.Size()[axis] <= view.Size()[axis];
        if (axis == 0 ? (fits || low > 0) : (!fits && low > 0))
            gap[axis] = -low;
        else if (axis == 1 ? (fits || high < 0) : high < 0)
            gap[axis] = -high;
    }
    return gap;
}

void ScrollArea::Move(const glm::vec2& shift)
{
    if (shift == glm::vec2(0) || !Content)
        return;
    // Seen from the view, but set as the content's parent counts.
    const RectTransform& window = Window();
    const glm::vec3 way = window.TransformPoint({shift, 0}) - window.TransformPoint(glm::vec3(0));
    Content->SetPosition(Content->Position() + way);
}

glm::vec2 ScrollArea::Position() const
{
    if (!Content)
        return {0, 1};
    const Rect view = Window().GetRect(), box = ContentBox();
    const glm::vec2 hidden = box.Size() - view.Size();
    return {hidden.x > 0 ? (view.x - box.x) / hidden.x : 0, hidden.y > 0 ? (view.y - box.y) / hidden.y : 1};
}

void ScrollArea::SetPosition(const glm::vec2& position)
{
    _speed = glm::vec2(0);
    if (!Content)
        return;
    const glm::vec2 hidden = glm::max(ContentBox().Size() - Window().GetRect().Size(), glm::vec2(0));
    const glm::vec2 shift = (Position() - position) * hidden;
    Move({Horizontal ? shift.x : 0, Vertical ? shift.y : 0});
    PlaceBars();
}

void ScrollArea::Show(const RectTransform& part)
{
    _speed = glm::vec2(0);
    const RectTransform& window = Window();
    const Rect view = window.GetRect();
    glm::vec2 shift(0);
    for (const glm::vec3& corner : part.WorldCorners())
    {
        const glm::vec2 at = glm::vec2(window.InverseTransformPoint(corner)) + shift;
        shift += glm::max(view.Min() - at, glm::vec2(0)) + glm::min(view.Max() - at, glm::vec2(0));
    }
    Move({Horizontal ? shift.x : 0, Vertical ? shift.y : 0});
    PlaceBars();
}

bool ScrollArea::OnMayStartDrag(const PointerEvent& pointer)
{
    return glm::length(std::exchange(_speed, glm::vec2(0))) > PlainlyMoving && !_finger;
}

void ScrollArea::OnStartDrag(const PointerEvent& pointer)
{
    const auto point = Window().ScreenToLocal(pointer.Position);
    if (!point || !Content)
        return;
    _finger = pointer.Id;
    _grip = *point;
    _start = _last = ContentBox().Min();
    if (!Elastic)
        return;
    // Caught on its way back from beyond an end, it must not jump.
    const glm::vec2 gap = Gap(), view = Window().GetRect().Size();
    _start += gap - glm::vec2(FingerWay(gap.x, view.x), FingerWay(gap.y, view.y));
}

void ScrollArea::OnDrag(const PointerEvent& pointer)
{
    // Another finger that dragged it is gone: this one goes on from here.
    if (!_finger)
        OnStartDrag(pointer);
    const auto point = Window().ScreenToLocal(pointer.Position);
    if (_finger != pointer.Id || !point || !Content)
        return;
    glm::vec2 shift = _start + *point - _grip - ContentBox().Min();
    if (!Horizontal)
        shift.x = 0;
    if (!Vertical)
        shift.y = 0;
    const glm::vec2 gap = Gap(shift);
    const glm::vec2 view = Window().GetRect().Size();
    shift += gap;
    if (Elastic)
        shift -= glm::vec2(Resisted(gap.x, view.x), Resisted(gap.y, view.y));
    Move(shift);
}

void ScrollArea::OnEndDrag(const PointerEvent& pointer)
{
    if (_finger == pointer.Id)
        _finger.reset();
}

void ScrollArea::OnDisabled()
{
    _finger.reset();
    _speed = glm::vec2(0);
}

bool ScrollArea::WantsDrag(const glm::vec2& direction) const
{
    return std::abs(direction.x) > std::abs(direction.y) ? Horizontal : Vertical;
}

void ScrollArea::OnWheel(const PointerEvent& pointer)
{
    if (!Content)
        return;
    const glm::vec2 shift = -pointer.Wheel * WheelStep;
    const glm::vec2 wanted(Horizontal ? (Vertical ? shift.x : shift.x + shift.y) : 0, Vertical ? shift.y : 0);
    _speed = glm::vec2(0);
    Move(wanted + Gap(wanted));
}

void ScrollArea::OnFrame()
{
    if (!Content)
        return;
    const float seconds = Clock::Get().UnscaledDeltaTime();
    if (seconds > 0 && _finger)
    {
        // A finger is never steady: the speed follows it softly, so that the last moment does not decide alone. The
        // first one does, or a short flick would count for little.
        const glm::vec2 place = ContentBox().Min();
        const float share = _speed == glm::vec2(0) ? 1.0f : std::min(seconds * 15, 1.0f);
        _speed = glm::mix(_speed, (place - _last) / seconds, share);
        _last = place;
    }
    else if (seconds > 0)
    {
        const glm::vec2 gap = Gap();
        glm::vec2 shift = _speed * seconds;
        for (int axis = 0; axis < 2; ++axis)
        {
            if (std::abs(gap[axis]) > 0.05f)
            {
                // Out of bounds it slows down at once and is drawn back.
                _speed[axis] *= std::exp(-seconds / (ReturnTime * 0.5f));
                shift[axis] = _speed[axis] * seconds + gap[axis] * (1 - std::exp(-seconds / ReturnTime));
            }
            else
            {
                _speed[axis] *= std::pow(Glide, seconds);
                shift[axis] += gap[axis];
            }
            if (std::abs(_speed[axis]) < Standstill)
                _speed[axis] = 0;
        }
        if (!Elastic)
            shift += Gap(shift);
        Move(shift);
    }
    PlaceBars();
}

void ScrollArea::PlaceBars()
{
    const glm::vec2 position = Position();
    const glm::vec2 share = Window().GetRect().Size() / glm::max(ContentBox().Size(), glm::vec2(1));
    if (position == _told && share == _share)
        return;
    _share = share;
    for (const int axis : {0, 1})
    {
        RectTransform* bar = (axis == 0 ? HorizontalBar : VerticalBar).Get();
        if (!bar)
            continue;
        if (RectTransform* track = bar->ParentRect())
            track->GetSceneObject().SetActive(share[axis] < 1);
        const float length = std::clamp(share[axis], ShortestBar, 1.0f);
        const float begin = std::clamp(position[axis], 0.0f, 1.0f) * (1 - length);
        glm::vec2 min = bar->AnchorMin(), max = bar->AnchorMax();
        min[axis] = begin;
        max[axis] = begin + length;
        bar->SetAnchors(min, max);
    }
    if (std::exchange(_told, position) != position)
        OnScrolled.DispatchGuarded("Scrolling " + Name(), position);
}

} // namespace engine
