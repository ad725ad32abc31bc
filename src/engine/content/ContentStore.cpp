#include "engine/content/ContentStore.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/content/ContentReader.h"

#include <algorithm>
#include <fmt/format.h>

namespace engine
{
namespace
{

constexpr std::string_view SceneEnding = ".scene.json";
constexpr std::string_view TemplateEnding = ".template.json";
constexpr std::string_view AssetsEnding = ".assets.json";

/// The file's name without the ending, when it has that ending.
std::optional<std::string> NameWithout(const std::filesystem::path& file, std::string_view ending)
{
    std::string name = file.filename().string();
    if (!name.ends_with(ending) || name.size() == ending.size())
        return std::nullopt;
    name.resize(name.size() - ending.size());
    return name;
}

void CollectTemplates(const JsonNode& node, std::vector<std::string>& names)
{
    std::vector<const JsonNode*> open{&node};
    while (!open.empty())
    {
        const JsonNode& at = *open.back();
        open.pop_back();
        if (at.Name == "Template" && at.IsText())
            names.emplace_back(at.Text);
        if (at.IsList() || at.IsObject())
            for (const JsonNode& member : at)
                open.push_back(&member);
    }
    std::ranges::sort(names);
    names.erase(std::unique(names.begin(), names.end()), names.end());
}

} // namespace

// --- What there is ---

void ContentStore::Open(const std::filesystem::path& folder)
{
    _folder = folder;
    // In the order of their names, so that every machine finds the same things first.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            _files.push_back(entry.path());
    std::ranges::sort(_files);
    for (const std::filesystem::path& file : _files)
        AddFile(file);
}

void ContentStore::AddFile(const std::filesystem::path& file)
{
    if (const auto scene = NameWithout(file, SceneEnding))
    {
        if (!_scenes.try_emplace(*scene, SceneSource{file}).second)
            Problem(fmt::format("{}: there is another scene called \"{}\"", Label(file), *scene));
    }
    else if (const auto pattern = NameWithout(file, TemplateEnding))
    {
        if (!_templates.try_emplace(*pattern, TemplateSource{file}).second)
            Problem(fmt::format("{}: there is another template called \"{}\"", Label(file), *pattern));
    }
    else if (NameWithout(file, AssetsEnding))
        AddAssets(file);
    else
    {
        for (const Content::Loader& loader : _loaders)
            AddFromLoader(loader, file);
        for (const TemplateLoader& loader : _templateLoaders)
            AddFromLoader(loader, file);
    }
}

void ContentStore::AddAssets(const std::filesystem::path& file)
{
    try
    {
        const DocumentPtr document = ReadDocument(file);
        if (!document->Root().IsObject())
            document->Fail(document->Root(), "", "assets are listed by their names: { \"Name\": { \"$type\": … } }");
        for (const JsonNode& node : document->Root())
        {
            const JsonNode* type = node.Find("$type");
            const ClassDescription* description = type ? TypeRegistry::Get().Find(type->Text) : nullptr;
            if (!type || !description || !description->Create || !IsA(FieldTypeOf<Ref<Asset>>(), *description))
            {
                const std::string problem =
                    type ? fmt::format("there is no class of assets \"{}\"", type->Text) : "an asset needs a \"$type\"";
                try
                {
                    document->Fail(type ? *type : node, node.Name, problem);
                }
                catch (const JsonError& error)
                {
                    Problem(error.what());
                }
                continue;
            }
            auto source = std::make_unique<AssetSource>();
            source->Name = node.Name;
            source->Class = description;
            source->Document = document;
            source->Node = &node;
            _assets.emplace(source->Name, std::move(source));
        }
    }
    catch (const std::exception& error)
    {
        Problem(error.what());
    }
}

void ContentStore::AddLoader(Content::Loader loader)
{
    for (const std::filesystem::path& file : _files)
        AddFromLoader(loader, file);
    _loaders.push_back(std::move(loader));
}

void ContentStore::AddTemplateLoader(TemplateLoader loader)
{
    for (const std::filesystem::path& file : _files)
        AddFromLoader(loader, file);
    _templateLoaders.push_back(std::move(loader));
}

void ContentStore::AddFromLoader(const TemplateLoader& loader, const std::filesystem::path& file)
{
    const auto name = NameWithout(file, loader.Ending);
    if (name && !_templates.try_emplace(*name, TemplateSource{file, loader.Load}).second)
        Problem(fmt::format("{}: there is another template called \"{}\"", Label(file), *name));
}

void ContentStore::AddFromLoader(const Content::Loader& loader, const std::filesystem::path& file)
{
    const auto name = NameWithout(file, loader.Ending);
    if (!name)
        return;
    const std::filesystem::path folder = file.lexically_relative(_folder).parent_path();
    if (!loader.Folder.empty() && std::find(folder.begin(), folder.end(), loader.Folder) == folder.end())
        return;
    auto source = std::make_unique<AssetSource>();
    source->Name = *name;
    source->Class = loader.Class;
    source->File = file;
    source->Load = loader.Load;
    _assets.emplace(*name, std::move(source));
}

void ContentStore::AddFinder(const ClassDescription& type, std::function<Asset*(const std::string&)> find)
{
    _finders.push_back({&type, std::move(find)});
}

void ContentStore::AddMade(std::string name, std::unique_ptr<Asset> asset, const ClassDescription& type)
{
    auto source = std::make_unique<AssetSource>();
    source->Name = name;
    source->Class = &type;
    source->Made = std::move(asset);
    _assets.emplace(std::move(name), std::move(source));
}

std::string ContentStore::Label(const std::filesystem::path& file) const
{
    return (_folder.filename() / file.lexically_relative(_folder)).generic_string();
}

ContentStore::DocumentPtr ContentStore::ReadDocument(const std::filesystem::path& file) const
{
    auto text = ReadFile(file);
    if (!text)
        throw JsonError(fmt::format("{}: the file is gone", Label(file)));
    return std::make_shared<const JsonDocument>(*std::move(text), Label(file), true);
}

void ContentStore::Problem(std::string line)
{
    LogError("{}", line);
    _problems.push_back(std::move(line));
}

// --- Loading in circles ---

template <class Work>
auto ContentStore::Load(Work work)
{
    ++_depth;
    try
    {
        auto result = work();
        if (_depth == 1)
        {
            ReadLateFields();
            _newTemplates.clear();
            _newAssets.clear();
        }
        --_depth;
        return result;
    }
    catch (...)
    {
        if (--_depth == 0)
            DropUnfinished();
        throw;
    }
}

void ContentStore::DropUnfinished()
{
    _late.clear();
    _nextLate = 0;
    for (TemplateSource* source : std::exchange(_newTemplates, {}))
    {
        DestroyNow(source->Root.Get());
        source->Root = nullptr;
        source->Ready = false;
    }
    for (AssetSource* source : std::exchange(_newAssets, {}))
        source->Made.reset();
}

bool ContentStore::ReadFields(ContentReader& reader, const DocumentPtr& document, const ClassDescription& type,
                              Object& object, const JsonNode& node)
{
    if (!node.IsObject())
        reader.Fail(node, "an object with fields is expected");
    void* start = dynamic_cast<void*>(&object);
    const auto* component = dynamic_cast<const Component*>(&object);
    SceneObject* at = component ? &component->GetSceneObject() : nullptr;
    bool complete = true;
    for (const JsonNode& member : node)
    {
        if (member.Name == "$type")
            continue;
        try
        {
            reader.ReadMember(type, start, member);
        }
        catch (const NotReady&)
        {
            complete = false;
            _late.push_back({&object, &type, &member, document, at, nullptr, nullptr});
        }
    }
    if (!complete)
        _late.push_back({&object, &type, nullptr, document, at, nullptr, nullptr});
    return complete;
}

void ContentStore::CopyLateFields(const std::shared_ptr<Copier>& copier)
{
    const std::size_t count = _late.size();
    for (std::size_t i = _nextLate; i < count; ++i)
        for (const Copier::CopiedComponent& each : copier->Components())
            if (_late[i].Owner == each.Original)
            {
                LateField late = _late[i];
                late.Original = std::exchange(late.Owner, each.Copy);
                late.CopiedBy = copier;
                _late.push_back(std::move(late));
            }
}

void ContentStore::ReadLateFields()
{
    // Grows while it is walked: what is loaded now may hold copies that wait as well.
    for (_nextLate = 0; _nextLate < _late.size(); ++_nextLate)
        ReadLateField(LateField(_late[_nextLate]));
    _late.clear();
    _nextLate = 0;
}

void ContentStore::ReadLateField(const LateField& late)
{
    if (!late.Owner)
        return;
    void* owner = dynamic_cast<void*>(late.Owner.Get());
    ContentReader reader(*this, *late.Document);
    reader.SetObject(late.At.Get());
    if (!late.Member)
        reader.CallAfterRead(*late.Class, owner, late.Document->Root());
    else if (!late.CopiedBy)
        reader.ReadMember(*late.Class, owner, *late.Member);
    else if (late.Original)
        late.CopiedBy->CopyField(*late.Class->FindField(late.Member->Name), owner,
                                 dynamic_cast<const void*>(late.Original.Get()));
}

// --- Assets ---

Object* ContentStore::Find(const std::string& name, const FieldType& reference)
{
    return Load(
        [&]() -> Object*
        {
            AssetSource* found = nullptr;
            for (auto [at, end] = _assets.equal_range(name); at != end; ++at)
                if (IsA(reference, *at->second->Class))
                {
                    if (found)
                        throw std::runtime_error(fmt::format("there are several assets called \"{}\"", name));
                    found = at->second.get();
                }
            if (found)
                return &LoadAsset(*found);
            for (const Finder& finder : _finders)
                if (IsA(reference, *finder.Class))
                    if (Asset* asset = finder.Find(name))
                        return asset;

            // A template stands for its root object, or for one of the components on it.
            const auto source = _templates.find(name);
            const auto fits = [&](Object& object)
            {
                bool result = false;
                reference.WithNew([&](void* held) { result = reference.SetObject(held, &object); });
                return result;
            };
            if (source == _templates.end())
                return nullptr;
            SceneObject& root = LoadTemplate(name, source->second, false);
            if (fits(root))
                return &root;
            const auto components = root.Components();
            for (std::size_t i = 1; i <= components.size(); ++i)
                if (fits(*components[i % components.size()]))
                    return components[i % components.size()].get();
            return nullptr;
        });
}

std::vector<Object*> ContentStore::All(const FieldType& reference)
{
    return Load(
        [&]
        {
            std::vector<Object*> all;
            for (const auto& [name, source] : _assets)
                if (IsA(reference, *source->Class))
                    all.push_back(&LoadAsset(*source));
            return all;
        });
}

Object& ContentStore::LoadAsset(AssetSource& source)
{
    if (source.Made)
        return *source.Made;
    if (source.Load)
    {
        source.Made = source.Load(source.File);
        if (!source.Made)
            throw std::runtime_error(fmt::format("{} cannot be read", Label(source.File)));
        source.Made->_name = source.Name;
        return *source.Made;
    }
    // Known before its fields are read: they may lead back here.
    source.Made.reset(static_cast<Asset*>(source.Class->ToObject(source.Class->Create())));
    source.Made->_name = source.Name;
    _newAssets.push_back(&source);
    ContentReader reader(*this, *source.Document);
    const FieldReader::Step step(reader, source.Name);
    if (ReadFields(reader, source.Document, *source.Class, *source.Made, *source.Node))
        reader.CallAfterRead(*source.Class, dynamic_cast<void*>(source.Made.get()), *source.Node);
    return *source.Made;
}

std::unique_ptr<Asset> ContentStore::CopyAsset(const Asset& original)
{
    const ClassDescription& type = CopyableClass(typeid(original));
    std::unique_ptr<Asset> copy(static_cast<Asset*>(type.ToObject(type.Create())));
    copy->_name = original._name;
    void* start = dynamic_cast<void*>(copy.get());
    Copier().CopyFields(type, start, dynamic_cast<const void*>(&original));
    CallAfterRead(type, start);
    return copy;
}

// --- Templates ---

SceneObject* ContentStore::FindTemplate(const std::string& name, bool use)
{
    return Load(
        [&]() -> SceneObject*
        {
            const auto at = _templates.find(name);
            return at == _templates.end() ? nullptr : &LoadTemplate(name, at->second, use);
        });
}

void ContentStore::FailCircle(const std::string& name) const
{
    // Made of itself, unless some field lies between: then that field can wait.
    std::string circle = name;
    for (std::size_t i = _stack.size(); i-- > 0;)
    {
        const auto& [user, source] = _stack[i];
        if (source->Filling)
            throw NotReady();
        circle.insert(0, user + " -> ");
        if (user == name)
            throw JsonError(fmt::format("{}: the template is made of itself: {}", Label(source->File), circle));
    }
}

SceneObject& ContentStore::LoadTemplate(const std::string& name, TemplateSource& source, bool use)
{
    if (source.Loading)
    {
        if (use)
            FailCircle(name);
        if (!source.Filling)
            throw NotReady();
        return *source.Root;
    }
    if (source.Ready && source.Root)
        return *source.Root;

    const ActiveSceneScope asleep(Scenes::Get().Templates());
    if (source.Make)
    {
        const BuildScope scope;
        source.Root = &source.Make(source.File);
        source.Ready = true;
        return *source.Root;
    }
    const DocumentPtr document = ReadDocument(source.File);
    ObjectReader reader(*this, document);
    source.Loading = true;
    _stack.emplace_back(name, &source);
    const auto leave = [&]
    {
        source.Loading = source.Filling = false;
        _stack.pop_back();
    };
    try
    {
        const BuildScope scope;
        source.Root = &reader.MakeObject(document->Root(), nullptr, name);
        source.Filling = true;
        reader.ReadComponents();
        reader.Finish();
    }
    catch (...)
    {
        leave();
        for (SceneObject* root : reader.Roots())
            DestroyNow(root);
        throw;
    }
    leave();
    source.Ready = true;
    _newTemplates.push_back(&source);
    return *source.Root;
}

// --- Scenes ---

float ContentStore::PrepareScene(const std::string& name)
{
    SceneSource& scene = _scenes.at(name);
    if (!scene.Prepared)
    {
        scene.Prepared = ReadDocument(scene.File);
        scene.Templates.clear();
        scene.NextTemplate = 0;
        CollectTemplates(scene.Prepared->Root(), scene.Templates);
    }
    else if (scene.NextTemplate < scene.Templates.size())
        FindTemplate(scene.Templates[scene.NextTemplate++], false);
    return static_cast<float>(scene.NextTemplate + 1) / static_cast<float>(scene.Templates.size() + 1);
}

void ContentStore::BuildScene(const std::string& name)
{
    SceneSource& scene = _scenes.at(name);
    const DocumentPtr prepared = std::exchange(scene.Prepared, nullptr);
    ObjectReader reader(*this, prepared ? prepared : ReadDocument(scene.File));
    MakeScene(reader);
}

void ContentStore::MakeScene(ObjectReader& reader)
{
    const JsonNode& root = reader.Document().Root();
    const JsonNode* objects = root.Find("Objects");
    if (!objects || root.Count != 1)
        reader.Fail(root, "a scene is a list of objects: { \"Objects\": [ … ] }");
    Load(
        [&]
        {
            reader.MakeObjects(*objects, nullptr);
            reader.ReadComponents();
            return true;
        });
    reader.Finish();
}

// --- Checking ---

std::vector<std::string> ContentStore::Check()
{
    std::vector<std::string> problems = _problems;
    const auto attempt = [&](auto work)
    {
        std::string line;
        try
        {
            work();
            return;
        }
        catch (const std::exception& error)
        {
            line = error.what();
        }
        // What is wrong in a template is wrong wherever it is used.
        if (std::ranges::find(problems, line) == problems.end())
            problems.push_back(line);
    };
    for (const auto& [name, source] : _assets)
        attempt([&] { Load([&] { return &LoadAsset(*source); }); });
    for (const auto& [name, source] : _templates)
        attempt([&] { FindTemplate(name, false); });

    const ActiveSceneScope asleep(Scenes::Get().Templates());
    for (const auto& [name, scene] : _scenes)
        attempt(
            [&]
            {
                ObjectReader reader(*this, ReadDocument(scene.File));
                const auto drop = [&]
                {
                    for (SceneObject* root : reader.Roots())
                        DestroyNow(root);
                };
                try
                {
                    const BuildScope scope;
                    MakeScene(reader);
                }
                catch (...)
                {
                    drop();
                    throw;
                }
                drop();
            });
    return problems;
}

} // namespace engine
