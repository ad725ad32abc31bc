/*
 * Keeps an object's local placement and works out its world matrix only when somebody asks.
 * Setters write local values and mark the matrices below as outdated; world setters first convert
 * through the parent. LocalToWorld settles the parent's matrix before its own, so a right matrix
 * does not lie below an outdated one, and Invalidate may stop early.
 */
#include "engine/object/Transform.h"

#include "engine/object/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_inverse.hpp>

namespace engine
{
namespace
{

constexpr float Nothing = 1e-20f;

float DivideOrZero(float a, float b)
{
    return std::abs(b) > Nothing ? a / b : 0.0f;
}

} // namespace

Transform* Transform::Parent() const
{
    SceneObject* parent = GetSceneObject().Parent();
    return parent ? &parent->GetTransform() : nullptr;
}

void Transform::SetLocalPosition(const glm::vec3& position)
{
    _position = position;
    Invalidate();
}

void Transform::SetLocalRotation(const glm::quat& rotation)
{
    _rotation = rotation;
    Invalidate();
}

void Transform::SetLocalScale(const glm::vec3& scale)
{
    _scale = scale;
    Invalidate();
}

void Transform::SetPosition(const glm::vec3& position)
{
    const Transform* parent = Parent();
    SetLocalPosition(parent ? parent->InverseTransformPoint(position) : position);
}

glm::quat Transform::Rotation() const
{
    const Transform* parent = Parent();
    return parent ? parent->Rotation() * _rotation : _rotation;
}

void Transform::SetRotation(const glm::quat& rotation)
{
    // The conjugate undoes a rotation only if the quaternion has length 1, so rotations have to be
    // kept normalized.
    const Transform* parent = Parent();
    SetLocalRotation(parent ? glm::conjugate(parent->Rotation()) * rotation : rotation);
}

glm::vec3 Transform::WorldScale() const
{
    const glm::mat4& world = LocalToWorld();
    return {glm::length(glm::vec3(world[0])), glm::length(glm::vec3(world[1])), glm::length(glm::vec3(world[2]))};
}

const glm::mat4& Transform::LocalToWorld() const
{
    if (!_worldIsRight)
    {
        // Settle comes first, so that a local position it changes is still read below. The matrix
        // scales first, then turns, then moves.
        Settle();
        glm::mat4 local = glm::mat4_cast(_rotation);
        local[0] *= _scale.x;
        local[1] *= _scale.y;
        local[2] *= _scale.z;
        local[3] = glm::vec4(LocalPosition(), 1);
        const Transform* parent = Parent();
        _localToWorld = parent ? parent->LocalToWorld() * local : local;
        _worldIsRight = true;
    }
    return _localToWorld;
}

glm::mat4 Transform::WorldToLocal() const
{
    const glm::mat4& world = LocalToWorld();
    const glm::mat3 axes(world);
    if (std::abs(glm::determinant(axes)) > Nothing)
        return glm::affineInverse(world);

    // Flattened: the remaining axes still answer, the lost ones give 0.
    glm::mat4 inverse(1);
    // Each row of the inverse is an axis divided by its squared length: an axis (2, 0, 0) gives
    // (0.5, 0, 0), which takes 2 back to 1. A lost axis gives a row of zeros.
    for (int axis = 0; axis < 3; ++axis)
    {
        const float lengthSquared = glm::dot(axes[axis], axes[axis]);
        for (int column = 0; column < 3; ++column)
            inverse[column][axis] = DivideOrZero(axes[axis][column], lengthSquared);
    }
    inverse[3] = glm::vec4(-(glm::mat3(inverse) * glm::vec3(world[3])), 1);
    return inverse;
}

void Transform::Invalidate()
{
    // Counted even when the matrix is already marked, so the version may grow by more than one
    // between two looks.
    ++_version;
    // Whatever lies below something that is already marked is marked too.
    if (!_worldIsRight || !_sceneObject)
        return;
    _worldIsRight = false;
    for (const auto& child : _sceneObject->_children)
        child->GetTransform().Invalidate();
}

glm::quat Transform::FromEulerAngles(const glm::vec3& degrees)
{
    const glm::vec3 half = glm::radians(degrees) * 0.5f;
    const glm::quat x(std::cos(half.x), std::sin(half.x), 0, 0);
    const glm::quat y(std::cos(half.y), 0, std::sin(half.y), 0);
    const glm::quat z(std::cos(half.z), 0, 0, std::sin(half.z));
    // The rightmost factor applies first; ToEulerAngles relies on this same order.
    return y * x * z;
}

glm::vec3 Transform::ToEulerAngles(const glm::quat& rotation)
{
    const glm::mat3 m = glm::mat3_cast(rotation);
    // m = y * x * z, read column by column.
    const float sinX = std::clamp(-m[2][1], -1.0f, 1.0f);
    glm::vec3 angles;
    angles.x = std::asin(sinX);
    if (std::abs(sinX) < 0.99999f)
    {
        angles.y = std::atan2(m[2][0], m[2][2]);
        angles.z = std::atan2(m[0][1], m[1][1]);
    }
    else
    {
        // With x at 90 degrees, y and z turn about the same line and only their difference can be
        // read: (90, 50, 20) comes back as (90, 30, 0), which is the same rotation.
        angles.y = std::atan2(-m[0][2], m[0][0]);
        angles.z = 0;
    }
    angles = glm::degrees(angles);
    for (int i = 0; i < 3; ++i)
        if (angles[i] < 0)
            angles[i] += 360.0f;
    return angles;
}

} // namespace engine
