#include "level/waves/Effect.h"

#include "engine/content/Instantiate.h"

namespace skarn
{

Effect::Effect(const engine::Ref<engine::SceneObject>& original, engine::SceneObject& parent, const glm::vec3& position,
               const glm::quat& rotation)
{
    if (!original)
        return;
    _object = &engine::Instantiate(*original, &parent, {.Position = position, .Rotation = rotation});
    _object->SetActive(true);
}

Effect Effect::Plain(const engine::Ref<engine::SceneObject>& original, engine::SceneObject& parent,
                     const glm::vec3& position, float scale)
{
    Effect effect(original, parent, position,
                  original ? original->GetTransform().LocalRotation() : glm::quat(1, 0, 0, 0));
    effect.Scale(scale);
    return effect;
}

Effect& Effect::operator=(Effect&& other) noexcept
{
    if (this != &other)
    {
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

void Effect::Scale(float factor)
{
    if (_object)
        _object->GetTransform().SetLocalScale(_object->GetTransform().LocalScale() * factor);
}

void Effect::End()
{
    engine::Destroy(_object.Get());
    _object = nullptr;
}

glm::vec3 FlightPath::At(float share) const
{
    const float rest = 1 - share;
    return rest * rest * rest * Points[0] + 3 * rest * rest * share * Points[1] + 3 * rest * share * share * Points[2] +
           share * share * share * Points[3];
}

} // namespace skarn
