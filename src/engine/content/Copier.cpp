/*
 * Copies described objects in two steps. First a whole tree of objects and components is made, and
 * each original is noted with its copy; then the described fields are copied, and references are
 * looked up among those pairs. A reference into the tree thus reaches the copy even when its
 * target comes later, while one to something outside stays as it was. Instantiate does both steps
 * inside a BuildScope and then applies the placement; CopyObject copies a single object without a
 * tree.
 */
#include "engine/content/Copier.h"

#include "engine/content/Asset.h"
#include "engine/content/Instantiate.h"
#include "engine/describe/FieldReader.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

namespace engine
{
namespace
{

// Looks for the exact dynamic type. A class that is registered without a Create is refused like an
// unknown one.
const ClassDescription& CopyableClass(const std::type_info& type)
{
    const TypeRegistry& types = TypeRegistry::Get();
    const ClassDescription* description = types.Find(type);
    if (!description || !description->Create)
        throw std::logic_error(fmt::format("{} is not registered and cannot be copied", types.NameOf(type)));
    return *description;
}

} // namespace

// --- Objects ---

SceneObject& Copier::MakeTree(const SceneObject& original, SceneObject* parent)
{
    try
    {
        SceneObject& copy = MakeObject(original, parent);
        std::ranges::sort(_copies);
        return copy;
    }
    catch (...)
    {
        // Until the sort the first pair is the root, whose copy has the rest of the half-made tree
        // below it. There is no pair when the root itself could not be made.
        if (!_copies.empty())
            DestroyNow(static_cast<SceneObject*>(_copies.front().second));
        throw;
    }
}

SceneObject& Copier::MakeObject(const SceneObject& original, SceneObject* parent)
{
    const Transform& transform = original.GetTransform();
    SceneObject* copy;
    // A plain Transform gets its local placement here and stays out of _components. A derived one
    // is made by its own class and gets its fields in CopyComponents.
    if (typeid(transform) == typeid(Transform))
    {
        copy = &SceneObject::Create(original.Name(), parent);
        copy->GetTransform().SetLocalPosition(transform.LocalPosition());
        copy->GetTransform().SetLocalRotation(transform.LocalRotation());
        copy->GetTransform().SetLocalScale(transform.LocalScale());
    }
    else
    {
        const ClassDescription& type = CopyableClass(typeid(transform));
        copy = &SceneObject::Create(original.Name(), parent, type.Make<Transform>());
        _components.push_back({&transform, &copy->GetTransform(), &type});
    }
    if (const auto layer = original.OwnLayer())
        copy->SetLayer(*layer);
    copy->SetActive(original.ActiveSelf());
    _copies.emplace_back(&original, copy);
    _copies.emplace_back(&transform, &copy->GetTransform());

    // The first component is the transform, handled above. Dead components are left out, so places
    // in the copy can differ from the original's; InstantiateComponent allows for that.
    for (const auto& component : original.Components().subspan(1))
        if (component->IsAlive())
        {
            const ClassDescription& type = CopyableClass(typeid(*component));
            Component& made = copy->AddComponent(type.Make<Component>());
            made.SetEnabled(component->Enabled());
            _components.push_back({component.get(), &made, &type});
            _copies.emplace_back(component.get(), &made);
        }
    for (std::size_t i = 0; i < original.ChildCount(); ++i)
        if (original.Child(i).IsAlive())
            MakeObject(original.Child(i), copy);
    return *copy;
}

void Copier::CopyComponents()
{
    // All fields come before the first hook, so a hook can read the other copied components. The
    // class was found by dynamic type, so its fields need the address of the whole object, which
    // dynamic_cast to void* gives.
    for (const CopiedComponent& each : _components)
        CopyFields(*each.Class, dynamic_cast<void*>(each.Copy), dynamic_cast<const void*>(each.Original));
    for (const CopiedComponent& each : _components)
        each.Class->CallAfterRead(dynamic_cast<void*>(each.Copy));
}

// --- Fields ---

void Copier::CopyFields(const ClassDescription& type, void* to, const void* from)
{
    for (const FieldDescription& field : type.Fields)
        CopyField(field, to, from);
}

void Copier::CopyField(const FieldDescription& field, void* to, const void* from)
{
    field.Visit(const_cast<void*>(from), false,
                [&](void* original)
                { field.Visit(to, true, [&](void* copy) { CopyValue(*field.Type, copy, original); }); });
}

void Copier::CopyValue(const FieldType& type, void* to, const void* from)
{
    if (type.Assign)
        return type.Assign(to, from);
    switch (type.Kind)
    {
    case FieldKind::Reference:
    {
        Object* original = type.GetObject(from);
        Object* copy = CopyOf(original);
        type.SetObject(to, copy ? copy : original);
        return;
    }
    case FieldKind::Carried:
    {
        const Value& original = *static_cast<const Value*>(from);
        Object* copy = CopyOf(original.As<Object>());
        *static_cast<Value*>(to) = copy ? Value(copy) : original;
        return;
    }
    case FieldKind::Record:
        return CopyFields(type.Class(), to, from);
    case FieldKind::Pointer:
        return CopyPointer(type, to, from);
    case FieldKind::Array:
    {
        // An array's elements exist on both sides already, so they are matched by place instead of
        // added. Both sides must give the same number in the same order.
        std::vector<void*> originals;
        type.Each(const_cast<void*>(from), [&](const void*, void* element) { originals.push_back(element); });
        std::size_t next = 0;
        return type.Each(to, [&](const void*, void* element) { CopyValue(*type.Element, element, originals[next++]); });
    }
    case FieldKind::StoredAs:
        return type.Each(const_cast<void*>(from),
                         [&](const void*, void* original)
                         {
                             type.Add(to, nullptr,
                                      [&](void* copy)
                                      {
                                          CopyValue(*type.Element, copy, original);
                                          return true;
                                      });
                         });
    default:
        // The constructor may have filled the copy already: without Clear, two default entries and
        // three copied ones could make a list of five.
        type.Clear(to);
        type.Each(const_cast<void*>(from),
                  [&](const void* key, void* element)
                  {
                      type.Add(to, key,
                               [&](void* copy)
                               {
                                   CopyValue(*type.Element, copy, element);
                                   return true;
                               });
                  });
    }
}

void Copier::CopyPointer(const FieldType& type, void* to, const void* from)
{
    const std::type_info* own = nullptr;
    const void* original = type.Held(from, own);
    if (!original)
        return type.Hold(to, nullptr);
    const ClassDescription& declared = type.Class();
    // The held object may be of a class derived from the declared one, so the copy is made of its
    // actual class.
    const ClassDescription& description = *own == *declared.Type ? declared : CopyableClass(*own);
    void* copy = description.Create();
    void* base = nullptr;
    CastTo(type, description, copy, base);
    // Handed to its holder before the fields are copied. The hook below runs at once, perhaps
    // before the owner's later fields are there, unlike the hooks in CopyComponents.
    type.Hold(to, base);
    CopyFields(description, copy, original);
    description.CallAfterRead(copy);
}

Object* Copier::CopyOf(const Object* original) const
{
    // A binary search, so it needs the pairs as MakeTree has sorted them. It may stop at the next
    // larger address, hence the comparison: with originals at 10 and 30, a search for 20 stops at
    // 30 and gives null.
    const auto at = std::ranges::lower_bound(_copies, original, {}, [](const auto& pair) { return pair.first; });
    return original && at != _copies.end() && at->first == original ? at->second : nullptr;
}

// --- For the game ---

std::unique_ptr<Object> CopyObject(const Object& original)
{
    const ClassDescription& type = CopyableClass(typeid(original));
    auto copy = type.Make<Object>();
    if (const auto* asset = dynamic_cast<const Asset*>(&original))
        static_cast<Asset&>(*copy)._name = asset->_name;
    void* start = dynamic_cast<void*>(copy.get());
    // This Copier made no tree and has no pairs, so references keep their targets, even one to the
    // original itself.
    Copier().CopyFields(type, start, dynamic_cast<const void*>(&original));
    type.CallAfterRead(start);
    return copy;
}

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent, const Placement& placement)
{
    BuildScope scope;
    Copier copier;
    SceneObject& copy = copier.MakeTree(original, parent);
    try
    {
        copier.CopyComponents();
    }
    catch (...)
    {
        DestroyNow(&copy);
        throw;
    }
    // Comes after the fields, since those of a derived transform could overwrite the placement.
    if (placement.Rotation)
        copy.GetTransform().SetRotation(*placement.Rotation);
    if (placement.Position)
        copy.GetTransform().SetPosition(*placement.Position);
    if (placement.Inactive)
        copy.SetActive(false);
    return copy;
}

Component& InstantiateComponent(const Component& original, SceneObject* parent, const Placement& placement)
{
    const SceneObject& object = original.GetSceneObject();
    // Counts living components only, as MakeObject skips the dead: with a Transform, a dead A and
    // a living B, B gets 1, its place in the copy.
    std::size_t index = 0;
    for (const auto& component : object.Components())
    {
        if (component.get() == &original)
            break;
        index += component->IsAlive();
    }
    // Found before a created hook can add or remove any.
    BuildScope scope;
    return *Instantiate(object, parent, placement).Components()[index];
}

} // namespace engine
