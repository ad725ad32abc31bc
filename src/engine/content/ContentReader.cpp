/*
 * Turns JSON into scene objects, components and field values, and finds the objects and assets
 * that references name. ObjectReader works in passes, because a field may point at an object that
 * stands later in the file: MakeObject or MakeObjects builds the trees and notes their components
 * in _parts, ReadComponents then fills these, and Finish makes their AfterRead calls. The order
 * has to stay like this. References end in ReadReference, which takes a text either as a path from
 * the present object or as a name for ContentStore. _at and _owner hold the present place, for
 * paths and for messages alike.
 */
#include "engine/content/ContentReader.h"

#include "engine/describe/TypeRegistry.h"

#include <algorithm>
#include <fmt/format.h>

namespace engine
{
namespace
{

const FieldType& AnyComponent()
{
    return FieldTypeOf<Ref<Component>>();
}

bool IsTransform(const ClassDescription& type)
{
    return IsA(FieldTypeOf<Ref<Transform>>(), type);
}

// Decides between the two kinds of reference. "Icon/Glow" is a name in spite of its slash,
// "./Icon/Glow" is a path. The forms ".:" and "..:" pick a component of the object itself or of
// its parent.
bool IsPath(std::string_view text)
{
    return text.starts_with('/') || text == "." || text == ".." || text.starts_with("./") || text.starts_with("../") ||
           text.starts_with(".:") || text.starts_with("..:");
}

/// Takes the first part off a path.
std::string_view TakePart(std::string_view& path)
{
    const std::string_view part = path.substr(0, path.find('/'));
    // The last part has no slash behind it, so the step is capped: "a/b" leaves "b", and "b"
    // leaves nothing.
    path.remove_prefix(std::min(part.size() + 1, path.size()));
    return part;
}

} // namespace

// --- References ---

void ContentReader::SetOwner(const Object& owner)
{
    const auto* component = dynamic_cast<const Component*>(&owner);
    // An asset stands in no tree. The null makes FindByPath refuse paths in its fields.
    _at = component ? &component->GetSceneObject() : nullptr;
    _owner = &owner;
}

// Climbs from the present object to its root and puts each name in front, which gives "/Menu/Icon"
// and, for a component, "/Menu/Icon.Image".
std::string ContentReader::Where() const
{
    if (const auto* asset = dynamic_cast<const Asset*>(_owner))
        return asset->Name();
    std::string path;
    for (const SceneObject* object = _at; object; object = object->Parent())
        path.insert(0, "/" + object->Name());
    if (!_owner)
        return path;

    path += "." + _types.NameOf(typeid(*_owner));
    std::vector<const Object*> equals;
    for (const auto& component : _at->Components())
        if (typeid(*component) == typeid(*_owner))
            equals.push_back(component.get());
    // The number appears only when the object has several components of exactly this class. It
    // counts from 0, so the second one ends in "[1]".
    if (equals.size() > 1)
        path += fmt::format("[{}]", std::ranges::find(equals, _owner) - equals.begin());
    return path;
}

// Looks through the whole range even after a match, so that a name shared by two living objects
// fails instead of leading to whichever comes first.
template <class Objects>
SceneObject& ContentReader::FindNamed(const Objects& among, std::string_view name, std::string_view path,
                                      const JsonNode& node) const
{
    SceneObject* found = nullptr;
    for (const auto& object : among)
        if (object->Name() == name && object->IsAlive())
        {
            if (found)
                Fail(node, fmt::format("\"{}\" could be several objects called \"{}\"", path, name));
            // Gives a plain pointer whether the range holds plain or smart ones.
            found = std::to_address(object);
        }
    if (!found)
        Fail(node, fmt::format("\"{}\" leads nowhere: there is no object \"{}\"", path, name));
    return *found;
}

// Follows the path part by part. From "/Menu/Icon", "../Title" goes up to Menu and then to Title
// among its children.
SceneObject& ContentReader::FindObject(std::string_view path, const JsonNode& node) const
{
    std::string_view rest = path;
    SceneObject* at = _at;
    if (rest.starts_with('/'))
    {
        rest.remove_prefix(1);
        // ObjectReader lists here what it made without a parent, so a path can lead into a
        // neighbouring tree. With an empty list the climb below finds the single root above _at.
        std::vector<SceneObject*> roots = _roots;
        if (roots.empty())
        {
            roots = {_at};
            while (roots[0]->Parent())
                roots[0] = roots[0]->Parent();
        }
        at = &FindNamed(roots, TakePart(rest), path, node);
    }
    while (!rest.empty())
    {
        const std::string_view part = TakePart(rest);
        if (part == "..")
            at = at->Parent();
        else if (part != ".")
            at = &FindNamed(at->Children(), part, path, node);
        // Going up from a root gives null, which the next part must not be looked up in.
        if (!at)
            Fail(node, fmt::format("\"{}\" leads above the root", path));
    }
    return *at;
}

void ContentReader::ReadReference(const FieldType& type, void* reference, const JsonNode& node)
{
    // Stays null for a JSON null, which clears the reference.
    Object* target = nullptr;
    if (node.IsText())
        target = IsPath(node.Text) ? &FindByPath(type, node) : &FindByName(type, node);
    else if (node.Is != JsonNode::Kind::Null)
        Fail(node, fmt::format("the name or path of a {} is expected", _types.NameOf(*type.Target)));
    type.SetObject(reference, target);
}

Object& ContentReader::FindByName(const FieldType& type, const JsonNode& node) const
{
    Object* found = nullptr;
    // Loads the target if it is not there yet, so reading one field can set off the loading of
    // further assets and templates.
    Attempt(node, [&] { found = _store.Find(std::string(node.Text), type); });
    if (!found)
        Fail(node, fmt::format("there is no {} called \"{}\"", _types.NameOf(*type.Target), node.Text));
    return *found;
}

Object& ContentReader::FindByPath(const FieldType& type, const JsonNode& node) const
{
    if (!_at)
        Fail(node, fmt::format("\"{}\" is a path, and an asset has no objects around it", node.Text));
    // Without a colon rfind gives npos, and the minimum turns that into the length, so the whole
    // text is the object's path. "./Icon:Image" splits at 6 into "./Icon" and "Image".
    const std::size_t colon = std::min(node.Text.rfind(':'), node.Text.size());
    SceneObject& object = FindObject(node.Text.substr(0, colon), node);
    std::string wanted = _types.NameOf(*type.Target);
    const ClassDescription* chosen = nullptr;
    if (colon < node.Text.size())
    {
        const std::string_view name = node.Text.substr(colon + 1);
        chosen = _types.Find(name);
        // The class behind the colon must fit the field. FindPart then takes exactly this class,
        // not one derived from it.
        if (!chosen || !IsA(type, *chosen))
            Fail(node, fmt::format("{} is no {}", name, wanted));
        wanted = name;
    }
    Object* found = ContentStore::FindPart(object, type, chosen);
    if (!found)
        Fail(node, fmt::format("\"{}\" has no {}", node.Text, wanted));
    return *found;
}

void ContentReader::ReadUnknown(const ClassDescription& type, void* object, const JsonNode& member)
{
    // Every component has its switch, without describing it.
    if (member.Name != "Enabled" || !IsA(AnyComponent(), type))
        return FieldReader::ReadUnknown(type, object, member);
    bool enabled = true;
    Read(FieldTypeOf<bool>(), &enabled, member);
    // The check with IsA above is what makes this cast valid.
    static_cast<Component*>(type.ToObject(object))->SetEnabled(enabled);
}

// --- Objects ---

std::string ObjectReader::Text(const JsonNode& node) const
{
    // Empty texts are refused too, so a "Name" in a file cannot be empty.
    if (!node.IsText() || node.Text.empty())
        Fail(node, "a text is expected");
    return std::string(node.Text);
}

// Looks ahead for the transform, since SceneObject::Create takes it before ReadObject reaches the
// components. Its fields stay unread here: ReadPart finds it on the object later and notes it for
// ReadComponents. Null means that the file names no transform class that can be made.
std::unique_ptr<Transform> ObjectReader::MakeTransform(const JsonNode& node) const
{
    for (const JsonNode& member : node)
        if (const ClassDescription* type = _types.Find(member.Name); type && type->Create && IsTransform(*type))
            return type->Make<Transform>();
    return nullptr;
}

SceneObject& ObjectReader::CopyTemplate(const JsonNode& node, SceneObject* parent)
{
    const std::string name = Text(node);
    // True asks for a copy. A template that is still being made then ends in FailCircle instead of
    // being copied half done.
    SceneObject* original = _store.FindTemplate(name, true);
    if (!original)
        Fail(node, fmt::format("there is no template called \"{}\"", name));
    // Shared, because late fields of the copies hold on to it until they are read.
    const auto copier = std::make_shared<Copier>();
    SceneObject& copy = copier->MakeTree(*original, parent);
    copier->CopyComponents();
    // Fields of the original that still wait have no value to copy yet, so the store lets the
    // copies wait for them as well.
    _store.CopyLateFields(copier);
    return copy;
}

// The default name counts only for objects without a template. A copy without a "Name" keeps the
// name it was copied with.
SceneObject& ObjectReader::MakeObject(const JsonNode& node, SceneObject* parent, const std::string& defaultName)
{
    // The object does not exist yet, so messages name its parent until ReadObject starts.
    SetObject(parent);
    if (!node.IsObject())
        Fail(node, "an object is expected: { \"Name\": … }");
    const JsonNode* name = node.Find("Name");
    const JsonNode* original = node.Find("Template");
    SceneObject* object;
    if (original)
    {
        const Step step(*this, "Template");
        object = &CopyTemplate(*original, parent);
        if (name)
            object->SetName(Text(*name));
    }
    else
    {
        if (!name && defaultName.empty())
            Fail(node, "an object needs a \"Name\" or a \"Template\"");
        object = &SceneObject::Create(name ? Text(*name) : defaultName, parent, MakeTransform(node));
    }
    if (!parent)
        _roots.push_back(object);
    ReadObject(*object, node);
    return *object;
}

void ObjectReader::MakeObjects(const JsonNode& list, SceneObject* parent)
{
    if (!list.IsList())
        Fail(list, "a list of objects is expected");
    for (const JsonNode& node : list)
        MakeObject(node, parent);
}

void ObjectReader::ReadObject(SceneObject& object, const JsonNode& node)
{
    for (const JsonNode& member : node)
    {
        // Set again for each member, because "Children" and "Changes" leave the reader at some
        // other object.
        SetObject(&object);
        if (member.Name == "Children")
        {
            MakeObjects(member, &object);
            continue;
        }
        if (member.Name == "Changes")
        {
            ReadChanges(object, member);
            continue;
        }
        const Step step(*this, member.Name);
        if (member.Name == "Name")
            object.SetName(Text(member));
        else if (member.Name == "Active" || member.Name == "Layer" || member.Name == "Place")
        {
            const FieldDescription& field = *ClassOf<SceneObject>().FindField(member.Name);
            field.Visit(&object, true, [&](void* value) { Read(*field.Type, value, member); });
            // The value is already in the object when it is checked; failing here ends the
            // reading.
            if (object.Layer() < 0 || object.Layer() > 31)
                Fail(member, "layers go from 0 to 31");
        }
        else if (member.Name != "Template")
            ReadParts(object, member);
    }
}

void ObjectReader::ReadChanges(SceneObject& object, const JsonNode& node)
{
    if (!node.IsObject())
        Fail(node, "changes are listed by the path of the child: { \"Icon/Glow\": { … } }");
    for (const JsonNode& change : node)
    {
        // The change before this one left the reader at its child, while a missing child is to be
        // reported for this object.
        SetObject(&object);
        SceneObject* child = object.FindChild(change.Name);
        if (!child)
            Fail(change, fmt::format("there is no child \"{}\"", change.Name));
        if (!change.IsObject())
            Fail(change, "an object with the changed parts is expected");
        ReadObject(*child, change);
    }
}

// A single component is written as an object, several of one class as a list. The position in the
// list then tells which of them is meant.
void ObjectReader::ReadParts(SceneObject& object, const JsonNode& member)
{
    const ClassDescription* type = _types.Find(member.Name);
    if (!type || !IsA(AnyComponent(), *type))
        Fail(member, fmt::format("there is no component class \"{}\"", member.Name));
    if (!type->Create)
        Fail(member, fmt::format("{} is only a base of other classes", member.Name));
    if (!member.IsList())
        return ReadPart(object, *type, member, 0);
    std::size_t index = 0;
    for (const JsonNode& element : member)
        ReadPart(object, *type, element, index++);
}

// If a template brought two components of this class, a list of three changes both and adds a
// third.
void ObjectReader::ReadPart(SceneObject& object, const ClassDescription& type, const JsonNode& node, std::size_t index)
{
    // What a template brought is changed, what is missing is added.
    Component* part = nullptr;
    // Counts down over the living components of exactly this class. Index 1 passes the first and
    // takes the second; the count then wraps to a huge number, so no later one matches.
    for (const auto& component : object.Components())
        if (component->IsAlive() && typeid(*component) == *type.Type && index-- == 0)
            part = component.get();
    // An object has one transform. A second one, or one of another class, cannot be added beside
    // it.
    if (!part && IsTransform(type))
        Fail(node, fmt::format("the object has a {} already", _types.NameOf(typeid(object.GetTransform()))));
    if (!part)
        part = &object.AddComponent(type.Make<Component>());
    // The node lies in the document that _file keeps alive.
    _parts.push_back({part, &type, &node});
}

void ObjectReader::ReadComponents()
{
    // False means that some field waits. ContentStore then makes the AfterRead call itself, and
    // Finish leaves this part out.
    for (Part& part : _parts)
        part.Complete = _store.ReadFields(*this, _file, *part.Class, *part.Target, *part.Node);
}

void ObjectReader::Finish()
{
    for (const Part& part : _parts)
        if (part.Complete && !part.Class->AfterRead.empty())
        {
            // Messages from the call below are to name this component, not the last one that was
            // read.
            SetOwner(*part.Target);
            CallAfterRead(*part.Class, dynamic_cast<void*>(part.Target), *part.Node);
        }
}

} // namespace engine
