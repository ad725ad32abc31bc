#pragma once

#include "engine/content/ContentStore.h"
#include "engine/describe/FieldReader.h"

namespace engine
{

/// Reads the fields of assets and components, and finds what their references name.
class ContentReader : public FieldReader
{
public:
    ContentReader(ContentStore& store, const JsonDocument& document)
        : FieldReader(document, TypeRegistry::Get()), _store(store)
    {
        _writtenByHand = true;
        _replacesLists = true;
    }

    /// Reads fields of this asset or component from now on. Messages name it, and paths start at a component's object.
    void SetOwner(const Object& owner);

protected:
    std::string Where() const override;
    void ReadReference(const FieldType& type, void* reference, const JsonNode& node) override;
    void ReadUnknown(const ClassDescription& type, void* object, const JsonNode& member) override;

    /// Reads objects themselves from now on: paths start at this one.
    void SetObject(SceneObject* object)
    {
        _at = object;
        _owner = nullptr;
    }

    ContentStore& _store;
    /// Where paths that begin with "/" start. When empty, the root above the present object is the only one.
    std::vector<SceneObject*> _roots;

private:
    Object& FindByName(const FieldType& type, const JsonNode& node) const;
    Object& FindByPath(const FieldType& type, const JsonNode& node) const;
    SceneObject& FindObject(std::string_view path, const JsonNode& node) const;
    template <class Objects>
    SceneObject& FindNamed(const Objects& among, std::string_view name, std::string_view path,
                           const JsonNode& node) const;

    SceneObject* _at = nullptr;
    const Object* _owner = nullptr;
};

/// Makes the objects of a scene or a template: first all of them with their components, then the components' fields.
class ObjectReader final : public ContentReader
{
public:
    ObjectReader(ContentStore& store, ContentStore::DocumentPtr document)
        : ContentReader(store, *document), _file(std::move(document))
    {
    }

    SceneObject& MakeObject(const JsonNode& node, SceneObject* parent, const std::string& defaultName = {});
    void MakeObjects(const JsonNode& list, SceneObject* parent);
    void ReadComponents();
    /// Tells all components that their fields are there.
    void Finish();

    /// The objects that were made, without those below them.
    const std::vector<SceneObject*>& Roots() const { return _roots; }

private:
    struct Part
    {
        Component* Target;
        const ClassDescription* Class;
        const JsonNode* Node;
        bool Complete = false;
    };

    void ReadObject(SceneObject& object, const JsonNode& node);
    void ReadChanges(SceneObject& object, const JsonNode& node);
    void ReadParts(SceneObject& object, const JsonNode& member);
    void ReadPart(SceneObject& object, const ClassDescription& type, const JsonNode& node, std::size_t index);
    std::unique_ptr<Transform> MakeTransform(const JsonNode& node) const;
    SceneObject& CopyTemplate(const JsonNode& node, SceneObject* parent);
    std::string Text(const JsonNode& node) const;

    ContentStore::DocumentPtr _file;
    std::vector<Part> _parts;
};

} // namespace engine
