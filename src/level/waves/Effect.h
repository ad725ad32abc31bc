#pragma once

#include "engine/object/SceneObject.h"

namespace skarn
{

class SkarnGameWorld;

/// Something that an action shows for a while, such as a projectile. It goes with whoever shows it.
class Effect
{
public:
    Effect() = default;
    /// A copy of the template, below `parent`. Nothing without a template.
    Effect(const engine::Ref<engine::SceneObject>& original, engine::SceneObject& parent, const glm::vec3& position,
           const glm::quat& rotation);
    Effect(Effect&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    Effect& operator=(Effect&& other) noexcept;
    ~Effect() { End(); }

    bool IsShown() const { return _object.Get() != nullptr; }
    void MoveTo(const glm::vec3& position);
    /// It has arrived: it shrinks, and its trail runs out behind it.
    void Arrive(const SkarnGameWorld& world);
    void End();

private:
    engine::Ref<engine::SceneObject> _object;
};

/// What bursts burns out by itself, however soon the next action begins. Nothing without a template.
void ShowBurst(const SkarnGameWorld& world, const engine::Ref<engine::SceneObject>& original, const glm::vec3& position,
               float scale = 1);

/// A cubic curve, from its first point to its last.
struct FlightPath
{
    glm::vec3 Points[4];
    glm::vec3 At(float share) const;
};

} // namespace skarn
