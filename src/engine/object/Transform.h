#pragma once

#include "engine/object/Component.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

namespace engine
{

/// Where an object is. x points right, y up, z away from the viewer at rest; a positive turn about y takes z towards
/// x. Euler angles are in degrees and apply z, then x, then y. World values are right as soon as anything is written.
class Transform : public Component
{
public:
    virtual glm::vec3 LocalPosition() const { return _position; }
    virtual void SetLocalPosition(const glm::vec3& position);
    const glm::quat& LocalRotation() const { return _rotation; }
    void SetLocalRotation(const glm::quat& rotation);
    glm::vec3 LocalEulerAngles() const { return ToEulerAngles(_rotation); }
    void SetLocalEulerAngles(const glm::vec3& degrees) { SetLocalRotation(FromEulerAngles(degrees)); }
    const glm::vec3& LocalScale() const { return _scale; }
    void SetLocalScale(const glm::vec3& scale);

    glm::vec3 Position() const { return glm::vec3(LocalToWorld()[3]); }
    void SetPosition(const glm::vec3& position);
    glm::quat Rotation() const;
    void SetRotation(const glm::quat& rotation);
    glm::vec3 EulerAngles() const { return ToEulerAngles(Rotation()); }
    void SetEulerAngles(const glm::vec3& degrees) { SetRotation(FromEulerAngles(degrees)); }
    /// The lengths of the world matrix's axes: exact unless a turned object lies in an unevenly scaled one.
    glm::vec3 WorldScale() const;

    glm::vec3 Right() const { return Rotation() * glm::vec3(1, 0, 0); }
    glm::vec3 Up() const { return Rotation() * glm::vec3(0, 1, 0); }
    glm::vec3 Forward() const { return Rotation() * glm::vec3(0, 0, 1); }

    const glm::mat4& LocalToWorld() const;
    /// An axis that is scaled to nothing maps to 0.
    glm::mat4 WorldToLocal() const;
    glm::vec3 TransformPoint(const glm::vec3& local) const { return glm::vec3(LocalToWorld() * glm::vec4(local, 1)); }
    glm::vec3 InverseTransformPoint(const glm::vec3& world) const
    {
        return glm::vec3(WorldToLocal() * glm::vec4(world, 1));
    }

    /// The transform that this one lies in, or null.
    Transform* Parent() const;

    /// Grows whenever the world matrix may have changed: keep it to know whether something moved.
    std::uint32_t Version() const
    {
        // Only what somebody has looked at is told of the next change.
        LocalToWorld();
        return _version;
    }

    static glm::quat FromEulerAngles(const glm::vec3& degrees);
    static glm::vec3 ToEulerAngles(const glm::quat& rotation);

    static void Describe(TypeDescription<Transform>& type);

protected:
    /// This object or one above it moved: everything below has to be worked out anew.
    virtual void Invalidate();
    /// The object got another parent, or another place among its siblings.
    virtual void OnPlaceInTreeChanged() { Invalidate(); }
    /// Called before the world matrix is worked out, for whoever arranges its children only when somebody looks.
    virtual void Settle() const {}

    glm::vec3 _position{0};
    glm::quat _rotation{1, 0, 0, 0};
    glm::vec3 _scale{1};

private:
    friend class SceneObject;

    mutable glm::mat4 _localToWorld{1};
    mutable bool _worldIsRight = false;
    std::uint32_t _version = 0;
};

} // namespace engine
