/*
 * Builds tweens that move, scale and turn a transform, in two kinds. Those with a goal read the
 * start value from the transform and write values on the way to the goal. The others tween a
 * change that starts at zero, and Over lays it on whatever the transform holds at that moment. The
 * lambdas keep the transform by reference, so each tween gets it as its target: that also makes it
 * an owner, and a tween that has lost an owner ends before it calls them again.
 */
#include "engine/motion/TransformTweens.h"

#include <functional>
#include <glm/common.hpp>
#include <glm/vector_relational.hpp>
#include <optional>

namespace engine
{
namespace
{

using Vector = glm::vec3;

/// Lays a change over what is there, with whatever else moves it meanwhile. When nothing did, it ends with exactly what
/// it began with: sums of small steps would drift.
template <class Get, class Set, class Add, class Remove>
std::function<void(const Vector&)> Over(Get get, Set set, Add add, Remove remove)
{
    using Value = decltype(get());
    // The state lives in the closure, so each tween has its own. `below` is the value without the
    // change, `last` the change that was laid on it.
    return [=, below = Value(), shown = std::optional<Value>(), last = Vector(0)](const Vector& now) mutable
    {
        // If x was 5 and the change 2, it showed 7. When something else has moved it to 8, `below`
        // becomes 8 - 2 = 6, and a change of 3 then gives 9. The first call finds `shown` empty
        // and takes the value as it is.
        if (const Value found = get(); shown != found)
            below = remove(found, last);
        set(add(below, now));
        // Read back instead of kept from the sum, since the getter may return a slightly different
        // value from the one set, which would look like a foreign move.
        shown = get();
        last = now;
    };
}

Vector Nothing()
{
    return Vector(0);
}

/// Writes only the axes that have a way to go, so that a punch may swing the others meanwhile.
template <class Get, class Set>
TweenHandle TweenAxes(Transform& transform, Get get, Set set, Vector to, float duration)
{
    // Shared, because the getter fills it and the setter reads it.
    auto moving = std::make_shared<glm::bvec3>();
    return TweenValue<Vector>(
               [get, to, moving]
               {
                   // The comparison is exact and made at the start. From (0, 5, 0) to (3, 5, 0)
                   // only x is marked; the setter writes y and z back as it finds them.
                   const Vector from = get();
                   *moving = glm::notEqual(from, to);
                   return from;
               },
               [get, set, moving](const Vector& now) { set(glm::mix(get(), now, *moving)); }, to, duration)
        ->SetTarget(&transform);
}

auto Mover(Transform& transform)
{
    return Over([&transform] { return transform.Position(); },
                [&transform](const Vector& position) { transform.SetPosition(position); }, std::plus<Vector>(),
                std::minus<Vector>());
}

auto Scaler(Transform& transform)
{
    return Over([&transform] { return transform.LocalScale(); },
                [&transform](const Vector& scale) { transform.SetLocalScale(scale); }, std::plus<Vector>(),
                std::minus<Vector>());
}

auto Turner(Transform& transform)
{
    // Turns do not commute: the change is multiplied on the right, so its conjugate must also go
    // on the right to cancel it. Normalizing keeps rounding from changing the quaternion's length.
    return Over([&transform] { return transform.LocalRotation(); },
                [&transform](const glm::quat& rotation) { transform.SetLocalRotation(rotation); },
                [](const glm::quat& below, const Vector& angles) { return below * Transform::FromEulerAngles(angles); },
                [](const glm::quat& found, const Vector& angles)
                { return glm::normalize(found * glm::conjugate(Transform::FromEulerAngles(angles))); });
}

TweenHandle TweenTurn(Transform& transform, std::function<glm::quat()> get, std::function<void(const glm::quat&)> set,
                      Vector to, float duration, RotateMode mode)
{
    // The angles are tweened as plain numbers, so a goal several turns away is reached through all
    // of them.
    if (mode == RotateMode::FullTurns)
        return TweenValue<Vector>([get] { return Transform::ToEulerAngles(get()); },
                                  [set](const Vector& angles) { set(Transform::FromEulerAngles(angles)); }, to,
                                  duration)
            ->SetTarget(&transform);
    return TweenValue<float>(
               [] { return 0.0f; },
               [get, set, goal = Transform::FromEulerAngles(to), from = std::optional<glm::quat>()](float share) mutable
               {
                   // Taken at the first write, not when the tween is made, so a delay or a place
                   // in a sequence counts. At a share of exactly 1 the goal itself is written,
                   // free of slerp's rounding.
                   if (!from)
                       from = get();
                   set(share == 1 ? goal : glm::slerp(*from, goal, share));
               },
               1, duration)
        ->SetTarget(&transform);
}

} // namespace

TweenHandle TweenPosition(Transform& transform, Vector to, float duration)
{
    return TweenAxes(
        transform, [&transform] { return transform.Position(); },
        [&transform](const Vector& position) { transform.SetPosition(position); }, to, duration);
}

TweenHandle TweenLocalPosition(Transform& transform, Vector to, float duration)
{
    return TweenAxes(
        transform, [&transform] { return transform.LocalPosition(); },
        [&transform](const Vector& position) { transform.SetLocalPosition(position); }, to, duration);
}

TweenHandle TweenScale(Transform& transform, Vector to, float duration)
{
    return TweenAxes(
        transform, [&transform] { return transform.LocalScale(); },
        [&transform](const Vector& scale) { transform.SetLocalScale(scale); }, to, duration);
}

TweenHandle TweenScale(Transform& transform, float to, float duration)
{
    return TweenScale(transform, Vector(to), duration);
}

TweenHandle TweenLocalRotation(Transform& transform, Vector to, float duration, RotateMode mode)
{
    return TweenTurn(
        transform, [&transform] { return transform.LocalRotation(); },
        [&transform](const glm::quat& rotation) { transform.SetLocalRotation(rotation); }, to, duration, mode);
}

TweenHandle TweenMoveBy(Transform& transform, Vector by, float duration)
{
    // It runs from zero to `by`, not between places, so several of these on one transform add up.
    return TweenValue<Vector>(Nothing, Mover(transform), by, duration)->SetTarget(&transform);
}

TweenHandle TweenScaleBy(Transform& transform, Vector by, float duration)
{
    return TweenValue<Vector>(Nothing, Scaler(transform), by, duration)->SetTarget(&transform);
}

TweenHandle TweenPunchPosition(Transform& transform, Vector punch, float duration, int vibrations, float elasticity)
{
    // Once the change is zero again, Over writes `below` itself, provided that nothing else moved
    // the transform.
    return TweenPunch(Nothing, Mover(transform), punch, duration, vibrations, elasticity)->SetTarget(&transform);
}

TweenHandle TweenPunchScale(Transform& transform, Vector punch, float duration, int vibrations, float elasticity)
{
    return TweenPunch(Nothing, Scaler(transform), punch, duration, vibrations, elasticity)->SetTarget(&transform);
}

TweenHandle TweenPunchRotation(Transform& transform, Vector punch, float duration, int vibrations, float elasticity)
{
    return TweenPunch(Nothing, Turner(transform), punch, duration, vibrations, elasticity)->SetTarget(&transform);
}

} // namespace engine
