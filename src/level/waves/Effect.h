#pragma once

#include "engine/object/SceneObject.h"

namespace skarn
{

/// Something that an action shows for a while: a projectile, a puff. It goes with whoever shows it.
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

    /// As the template stands.
    static Effect Plain(const engine::Ref<engine::SceneObject>& original, engine::SceneObject& parent,
                        const glm::vec3& position, float scale = 1);

    bool IsShown() const { return _object.Get() != nullptr; }
    void MoveTo(const glm::vec3& position);
    void Scale(float factor);
    void End();

private:
    engine::Ref<engine::SceneObject> _object;
};

/// A cubic curve, from its first point to its last.
struct FlightPath
{
    glm::vec3 Points[4];
    glm::vec3 At(float share) const;
};

} // namespace skarn
