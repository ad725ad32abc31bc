#pragma once

#include "engine/content/Content.h"
#include "engine/content/Copier.h"
#include "engine/describe/JsonDocument.h"

#include <map>

namespace engine
{

class ContentReader;
class ObjectReader;

/// Thrown when a field asks for a template that is still being made. The field is read later.
struct NotReady
{
};

/// What there is in the content folder, and how far each thing is loaded.
///
/// Content may refer to itself in circles: a window's template holds a button whose own template names the window. Each
/// thing therefore exists before its fields are read, and a field that comes too early is read again when the outermost
/// load has everything. Only a template that is made of itself is an error.
class ContentStore
{
public:
    struct TemplateLoader
    {
        std::string Ending;
        std::function<SceneObject&(const std::filesystem::path&)> Load;
    };
    using DocumentPtr = std::shared_ptr<const JsonDocument>;

    void Open(const std::filesystem::path& folder);
    void AddLoader(Content::Loader loader);
    void AddFinder(const ClassDescription& type, std::function<Asset*(const std::string&)> find);
    void AddTemplateLoader(TemplateLoader loader);
    void AddMade(std::string name, std::unique_ptr<Asset> asset, const ClassDescription& type);

    Object* Find(const std::string& name, const FieldType& reference);
    std::vector<Object*> All(const FieldType& reference);
    /// What a reference of this type means by an object: the object itself, or the first component on it that fits, of
    /// the `chosen` class when there is one. Null when there is none.
    static Object* FindPart(SceneObject& object, const FieldType& reference, const ClassDescription* chosen = nullptr);
    /// The template's root. To `use` it means that it is about to be copied.
    SceneObject* FindTemplate(const std::string& name, bool use);

    bool HasScene(const std::string& name) const { return _scenes.contains(name); }
    float PrepareScene(const std::string& name);
    void BuildScene(const std::string& name);

    /// Reads the fields of an asset or a component; false when some of them have to wait.
    bool ReadFields(ContentReader& reader, const DocumentPtr& document, const ClassDescription& type, Object& object,
                    const JsonNode& node);
    /// The parts of this copy that wait for their originals' late fields.
    void CopyLateFields(const std::shared_ptr<Copier>& copier);

    std::vector<std::string> Check();

private:
    struct AssetSource
    {
        std::string Name;
        const ClassDescription* Class = nullptr;
        /// How many were known before it.
        std::size_t Place = 0;
        /// Either a part of a JSON file or a file of another kind with its loader.
        DocumentPtr Document;
        const JsonNode* Node = nullptr;
        std::filesystem::path File;
        std::function<std::unique_ptr<Asset>(const std::filesystem::path&)> Load;
        std::unique_ptr<Asset> Made;
    };
    struct Finder
    {
        const ClassDescription* Class;
        std::function<Asset*(const std::string&)> Find;
    };
    struct TemplateSource
    {
        std::filesystem::path File;
        /// None for JSON.
        std::function<SceneObject&(const std::filesystem::path&)> Make;
        Ref<SceneObject> Root;
        bool Ready = false;
        /// On the stack: its objects are being made, or their fields are being read.
        bool Loading = false;
        bool Filling = false;
    };
    struct SceneSource
    {
        std::filesystem::path File;
        DocumentPtr Prepared;
        std::vector<std::string> Templates;
        std::size_t NextTemplate = 0;
    };
    struct LateField
    {
        Ref<Object> Owner;
        const ClassDescription* Class;
        DocumentPtr Document;
        /// The field, or the owner itself when all of its fields are there and it wants to be told.
        const JsonNode* Node;
        bool IsOwner = false;
        // Of a copy.
        std::shared_ptr<Copier> CopiedBy = nullptr;
        Ref<Object> Original = nullptr;
    };

    void AddFile(const std::filesystem::path& file);
    void AddAssets(const std::filesystem::path& file);
    void AddAsset(const DocumentPtr& document, const JsonNode& node);
    /// False when there is another asset of this name and class.
    bool Keep(AssetSource source);
    void AddFromLoader(const TemplateLoader& loader, const std::filesystem::path& file);
    void AddFromLoader(const Content::Loader& loader, const std::filesystem::path& file);
    DocumentPtr ReadDocument(const std::filesystem::path& file) const;
    std::string Label(const std::filesystem::path& file) const;
    /// Logs what is wrong, and keeps it for Check.
    void Problem(std::string line);
    template <class Work>
    void NoteProblem(Work work);

    /// Runs a load; the outermost one then reads what had to wait. When it fails, nothing half made is kept.
    template <class Work>
    auto Load(Work work);
    void ReadLateFields();
    void ReadLateField(const LateField& late);
    void DropUnfinished();

    Object& LoadAsset(AssetSource& source);
    SceneObject& LoadTemplate(const std::string& name, TemplateSource& source, bool use);
    void MakeTemplate(const std::string& name, TemplateSource& source);
    void FailCircle(const std::string& name) const;
    void MakeScene(ObjectReader& reader);
    void CheckScene(const std::filesystem::path& file);

    std::filesystem::path _folder;
    std::vector<std::filesystem::path> _files;
    std::vector<Content::Loader> _loaders;
    std::vector<Finder> _finders;
    std::vector<TemplateLoader> _templateLoaders;
    std::multimap<std::string, AssetSource> _assets;
    std::map<std::string, TemplateSource> _templates;
    std::map<std::string, SceneSource> _scenes;
    std::vector<std::string> _problems;

    int _depth = 0;
    std::vector<std::pair<std::string, TemplateSource*>> _stack;
    std::vector<LateField> _late;
    std::size_t _nextLate = 0;
    std::vector<TemplateSource*> _newTemplates;
    std::vector<AssetSource*> _newAssets;
};

} // namespace engine
