#pragma once

#include "engine/describe/ClassDescription.h"
#include "engine/object/SceneObject.h"

#include <utility>
#include <vector>

namespace engine
{

/// Copies described objects. References to what it copied point to the copies.
class Copier
{
public:
    struct CopiedComponent
    {
        const Component* Original;
        Component* Copy;
        const ClassDescription* Class;
    };

    /// Makes the objects and components of a tree, without their fields. Needs an open BuildScope.
    SceneObject& MakeTree(const SceneObject& original, SceneObject* parent);
    /// Copies the fields of all components that MakeTree made.
    void CopyComponents();
    void CopyFields(const ClassDescription& type, void* to, const void* from);
    void CopyField(const FieldDescription& field, void* to, const void* from);

    const std::vector<CopiedComponent>& Components() const { return _components; }

private:
    SceneObject& MakeObject(const SceneObject& original, SceneObject* parent);
    void CopyValue(const FieldType& type, void* to, const void* from);
    void CopyPointer(const FieldType& type, void* to, const void* from);
    Object* CopyOf(const Object* original) const;

    std::vector<CopiedComponent> _components;
    /// Originals and copies, sorted by original once the tree is made.
    std::vector<std::pair<const Object*, Object*>> _copies;
};

/// A copy of an object that is in no scene: an asset, which keeps its name, or a part of one. Throws when its class is
/// not registered.
std::unique_ptr<Object> CopyObject(const Object& original);

} // namespace engine
