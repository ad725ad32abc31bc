/*
 * Describes the object classes to the type registry. Each Describe pairs a property name with its
 * getter and setter, and RegisterObjectTypes adds the classes under their names.
 */
#include "engine/object/ObjectTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "engine/object/SceneObject.h"

namespace engine
{

void Transform::Describe(TypeDescription<Transform>& type)
{
    // These are the local values, relative to the parent.
    type.Property("Position", &Transform::LocalPosition, &Transform::SetLocalPosition);
    type.Property("Rotation", &Transform::LocalRotation, &Transform::SetLocalRotation);
    type.Property("Scale", &Transform::LocalScale, &Transform::SetLocalScale);
}

void SceneObject::Describe(TypeDescription<SceneObject>& type)
{
    type.Property("Name", &SceneObject::Name, &SceneObject::SetName);
    type.Property("Active", &SceneObject::ActiveSelf, &SceneObject::SetActive);
    type.Property("Layer", &SceneObject::Layer, &SceneObject::SetLayer);
    type.Property("Place", &SceneObject::SiblingIndex, &SceneObject::SetSiblingIndex);
    // Active can thus be set as a property and also be called by name as a method.
    type.Method("SetActive", &SceneObject::SetActive);
}

void RegisterObjectTypes(TypeRegistry& types)
{
    types.Add<Transform>("Transform");
    types.AddAbstract<SceneObject>("SceneObject");
    types.AddAbstract<Component>("Component");
}

} // namespace engine
