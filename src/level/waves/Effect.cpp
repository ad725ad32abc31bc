/*
 * Puts copies of template objects into the scene for as long as an action shows them. An Effect
 * owns its copy and destroys it when it ends, unless Arrive has handed it to the map's sequencer,
 * which removes it after a delay. Bursts go to that sequencer from the start, so they outlive the
 * action that set them off.
 */
#include "level/waves/Effect.h"

#include "engine/content/Instantiate.h"
#include "engine/motion/TransformTweens.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "level/world/SkarnGameWorld.h"

namespace skarn
{
namespace
{

/// Whatever becomes of the action that showed it.
void DestroyLater(const SkarnGameWorld& world, engine::SceneObject& object, float seconds)
{
    world.MapSequencer->AddSingleImmediate(std::make_shared<vexa::CallbackSequenceAction>(
        &object, [&object] { engine::Destroy(&object); }, seconds));
}

} // namespace

Effect::Effect(const engine::Ref<engine::SceneObject>& original, engine::SceneObject& parent, const glm::vec3& position,
               const glm::quat& rotation)
{
    if (!original)
        return;
    constexpr float GrowSeconds = 0.12f;
    _object = &engine::Instantiate(*original, &parent, {.Position = position, .Rotation = rotation});
    engine::Transform& transform = _object->GetTransform();
    // Read before the copy is shrunk, as it is the size to grow back to: a template of scale 2
    // starts at 0.2.
    const glm::vec3 size = transform.LocalScale();
    transform.SetLocalScale(size * 0.1f);
    engine::TweenScale(transform, size, GrowSeconds);
    _object->SetActive(true);
}

Effect& Effect::operator=(Effect&& other) noexcept
{
    if (this != &other)
    {
        // The copy held so far has no other owner, so it goes first. The check above keeps a
        // self-assignment from destroying what it should keep.
        End();
        _object = std::exchange(other._object, nullptr);
    }
    return *this;
}

void Effect::MoveTo(const glm::vec3& position)
{
    if (_object)
        _object->GetTransform().SetPosition(position);
}

void Effect::Arrive(const SkarnGameWorld& world)
{
    constexpr float ShrinkSeconds = 0.1f;
    constexpr float TrailSeconds = 0.4f;
    // Ownership is given up at once, so the destructor cannot cut the trail short, and a second
    // call finds nothing to do.
    engine::SceneObject* object = std::exchange(_object, nullptr).Get();
    if (!object)
        return;
    // Growing may still be under way after a very short flight, and would work against the
    // shrinking.
    engine::Tweens::Get().Kill(&object->GetTransform());
    engine::TweenScale(object->GetTransform(), 0, ShrinkSeconds);
    DestroyLater(world, *object, TrailSeconds);
}

void Effect::End()
{
    engine::Destroy(_object.Get());
    _object = nullptr;
}

void ShowBurst(const SkarnGameWorld& world, const engine::Ref<engine::SceneObject>& original, const glm::vec3& position,
               float scale)
{
    constexpr float LongestSeconds = 2.5f;
    if (!original)
        return;
    const engine::Transform& own = original->GetTransform();
    auto& burst = engine::Instantiate(*original, &world.WorldGraphics->GetSceneObject(),
                                      {.Position = position, .Rotation = own.LocalRotation()});
    burst.GetTransform().SetLocalScale(own.LocalScale() * scale);
    burst.SetActive(true);
    DestroyLater(world, burst, LongestSeconds);
}

glm::vec3 FlightPath::At(float share) const
{
    // The four weights add up to 1. At a share of 0.5 they are 0.125, 0.375, 0.375 and 0.125, so
    // the middle points pull the curve without lying on it. The share is not clamped.
    const float rest = 1 - share;
    return rest * rest * rest * Points[0] + 3 * rest * rest * share * Points[1] + 3 * rest * share * share * Points[2] +
           share * share * share * Points[3];
}

} // namespace skarn
