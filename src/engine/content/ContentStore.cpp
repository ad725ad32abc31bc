/*
 * Knows the scenes, templates and assets of a folder and loads them when they are asked for. Open
 * and the Add methods note sources. Requests run inside Load, which counts how deeply they are
 * nested, because fields may refer to things that must be loaded first. A reference that cannot be
 * answered yet throws NotReady; ReadFields then puts the field into _late, and the outermost Load
 * reads it at its end. If that one fails, DropUnfinished takes back what was made from documents.
 * Loaded templates and assets stay for later requests, while scenes are built anew.
 */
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
    // A file called just ".scene.json" would be left without a name, so it does not count.
    if (!name.ends_with(ending) || name.size() == ending.size())
        return std::nullopt;
    name.resize(name.size() - ending.size());
    return name;
}

/// The templates that objects are made of, their children included.
void CollectTemplates(const JsonNode& objects, std::vector<std::string>& names)
{
    // "Children" is a list and "Changes" is keyed by path, but both hold objects one level down,
    // so the same loop walks either. Templates used inside other templates are not gathered:
    // loading the outer one brings them in.
    for (const JsonNode& object : objects)
        for (const JsonNode& member : object)
            if (member.Name == "Template" && member.IsText())
                names.emplace_back(member.Text);
            else if (member.Name == "Children" || member.Name == "Changes")
                CollectTemplates(member, names);
}

} // namespace

// --- What there is ---

void ContentStore::Open(const std::filesystem::path& folder)
{
    _folder = folder;
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            files.push_back(entry.path());
    // In the order of their names, so that every machine finds the same things first.
    std::ranges::sort(files);
    for (const std::filesystem::path& file : files)
        AddFile(file);
    // Kept for loaders that are added later. They go through these files themselves, so loaders
    // may come before or after Open.
    _files.insert(_files.end(), files.begin(), files.end());
}

// The three fixed endings go first. Other files are offered to each loader, so one file can become
// several assets. When a scene or template name comes twice, the first file keeps it and the later
// one is reported.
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
    // Caught on two levels: out here a file that cannot be read, inside a single bad asset, which
    // leaves the others of its file in place.
    NoteProblem(
        [&]
        {
            const DocumentPtr document = ReadDocument(file);
            if (!document->Root().IsObject())
                document->Fail(document->Root(), "",
                               "assets are listed by their names: { \"Name\": { \"$type\": … } }");
            for (const JsonNode& node : document->Root())
                NoteProblem([&] { AddAsset(document, node); });
        });
}

void ContentStore::AddAsset(const DocumentPtr& document, const JsonNode& node)
{
    const JsonNode* type = node.Find("$type");
    if (!type)
        document->Fail(node, node.Name, "an asset needs a \"$type\"");
    const ClassDescription* description = TypeRegistry::Get().Find(type->Text);
    // A class without Create cannot be made, so it is refused here and not when the asset is first
    // needed.
    if (!description || !description->Create || !IsA(FieldTypeOf<Ref<Asset>>(), *description))
        document->Fail(*type, node.Name, fmt::format("there is no class of assets \"{}\"", type->Text));
    AssetSource source;
    source.Name = node.Name;
    source.Class = description;
    // Held together with the node, which is a pointer into this document.
    source.Document = document;
    source.Node = &node;
    if (!Keep(std::move(source)))
        document->Fail(node, node.Name, fmt::format("there is another {} of this name", type->Text));
}

// One name may belong to assets of different classes, since Find also goes by the type of the
// reference. Only a second one of exactly the same class is turned away.
bool ContentStore::Keep(AssetSource source)
{
    const auto [begin, end] = _assets.equal_range(source.Name);
    if (std::any_of(begin, end, [&](const auto& other) { return other.second.Class == source.Class; }))
        return false;
    // The number of assets before this one. All sorts by it to return them in the order they were
    // added.
    source.Place = _assets.size();
    _assets.emplace(source.Name, std::move(source));
    return true;
}

void ContentStore::AddLoader(Content::Loader loader)
{
    for (const std::filesystem::path& file : _files)
        AddFromLoader(loader, file);
    // Remembered for files of a later Open; those known so far were handled above.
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
    // Relative to the content folder, so that folders above it cannot match. Whole parts are
    // compared: "ui/icons/Ok.png" fits the folder "icons", but "ui/icons2/Ok.png" does not.
    const std::filesystem::path folder = file.lexically_relative(_folder).parent_path();
    if (!loader.Folder.empty() && std::find(folder.begin(), folder.end(), loader.Folder) == folder.end())
        return;
    AssetSource source;
    source.Name = *name;
    source.Class = loader.Class;
    source.File = file;
    source.Load = loader.Load;
    if (!Keep(std::move(source)))
        Problem(fmt::format("{}: there is another {} called \"{}\"", Label(file),
                            TypeRegistry::Get().NameOf(*loader.Class->Type), *name));
}

// Find asks these after the listed assets. What they return is not kept here, so they are asked
// again on the next request.
void ContentStore::AddFinder(const ClassDescription& type, std::function<Asset*(const std::string&)> find)
{
    _finders.push_back({&type, std::move(find)});
}

void ContentStore::AddMade(std::string name, std::unique_ptr<Asset> asset, const ClassDescription& type)
{
    AssetSource source;
    source.Name = std::move(name);
    source.Class = &type;
    // LoadAsset returns this at once and needs neither file nor node. It is not in _newAssets
    // either, so a failed load leaves it alone.
    source.Made = std::move(asset);
    if (!Keep(std::move(source)))
        throw std::logic_error("Two assets of one class have the same name");
}

std::string ContentStore::Label(const std::filesystem::path& file) const
{
    // For the folder "game/content" a file reads "content/ui/Menu.scene.json", with forward
    // slashes on every platform.
    return (_folder.filename() / file.lexically_relative(_folder)).generic_string();
}

ContentStore::DocumentPtr ContentStore::ReadDocument(const std::filesystem::path& file) const
{
    auto text = ReadFile(file);
    if (!text)
        throw JsonError(fmt::format("{}: the file is gone", Label(file)));
    return std::make_shared<const JsonDocument>(*std::move(text), Label(file), true);
}

template <class Work>
void ContentStore::NoteProblem(Work work)
{
    try
    {
        work();
    }
    catch (const std::exception& error)
    {
        // Check begins with the lines gathered this way.
        Problem(error.what());
    }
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
    // Depth 1 is the request from outside. What it sets off runs at 2 and deeper and leaves the
    // late fields to it.
    ++_depth;
    try
    {
        auto result = work();
        if (_depth == 1)
        {
            // Still at depth 1, so requests made by late fields do not start this walk again, and
            // a failure in it reaches the catch below.
            ReadLateFields();
            _newTemplates.clear();
            _newAssets.clear();
        }
        --_depth;
        return result;
    }
    catch (...)
    {
        // A failure further in drops nothing yet: the level above may put its field off and go on.
        if (--_depth == 0)
            DropUnfinished();
        throw;
    }
}

// Finished things of this run go as well, since they may refer to one that failed. What a loader's
// function made is not in these lists and stays.
void ContentStore::DropUnfinished()
{
    _late.clear();
    _nextLate = 0;
    for (TemplateSource* source : std::exchange(_newTemplates, {}))
    {
        DestroyNow(source->Root.Get());
        source->Root = nullptr;
        // The next request builds the template again.
        source->Ready = false;
    }
    for (AssetSource* source : std::exchange(_newAssets, {}))
        source->Made.reset();
}

// Reads what can be read now and returns whether that was everything. On false the caller must not
// make the AfterRead call, because the late list will.
bool ContentStore::ReadFields(ContentReader& reader, const DocumentPtr& document, const ClassDescription& type,
                              Object& object, const JsonNode& node)
{
    reader.SetOwner(object);
    if (!node.IsObject())
        reader.Fail(node, "an object with fields is expected");
    void* start = dynamic_cast<void*>(&object);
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
            // The document goes along to keep the member alive after the reader is gone.
            _late.push_back({&object, &type, document, &member});
        }
    }
    // Placed behind the late fields of the same object, so its AfterRead call comes once they have
    // been read.
    if (!complete)
        _late.push_back({&object, &type, document, &node, true});
    return complete;
}

// Gives the copies their own late entries. They go to the end of the list, behind those of the
// originals, so an original has its value before it is copied from.
void ContentStore::CopyLateFields(const std::shared_ptr<Copier>& copier)
{
    const std::size_t count = _late.size();
    // Starts with the entry being read at this moment, not behind it: reading that field may be
    // what loads a template with a copy of its owner. The count is taken beforehand, so new
    // entries are not visited.
    for (std::size_t i = _nextLate; i < count; ++i)
        for (const Copier::CopiedComponent& each : copier->Components())
            if (_late[i].Owner == each.Original)
            {
                // A copy of the entry, since push_back may move the list.
                LateField late = _late[i];
                late.Original = std::exchange(late.Owner, each.Copy);
                late.CopiedBy = copier;
                _late.push_back(std::move(late));
            }
}

// Hands over a copy of each entry, because the list may grow and move in memory while a field is
// read.
void ContentStore::ReadLateFields()
{
    // Grows while it is walked: what is loaded now may hold copies that wait as well.
    for (_nextLate = 0; _nextLate < _late.size(); ++_nextLate)
        ReadLateField(LateField(_late[_nextLate]));
    _late.clear();
    _nextLate = 0;
}

// An entry is one of three things: the AfterRead call of an owner, a field to read from its
// document, or a field to copy from the original component. An owner destroyed in the meantime is
// passed over.
void ContentStore::ReadLateField(const LateField& late)
{
    if (!late.Owner)
        return;
    void* owner = dynamic_cast<void*>(late.Owner.Get());
    // A fresh reader has no list of roots, so paths with "/" start at the root above the owner.
    ContentReader reader(*this, *late.Document);
    reader.SetOwner(*late.Owner);
    if (late.IsOwner)
        reader.CallAfterRead(*late.Class, owner, *late.Node);
    else if (!late.CopiedBy)
        reader.ReadMember(*late.Class, owner, *late.Node);
    else if (late.Original)
        late.CopiedBy->CopyField(*late.Class->FindField(late.Node->Name), owner,
                                 dynamic_cast<const void*>(late.Original.Get()));
}

// --- Assets ---

Object* ContentStore::Find(const std::string& name, const FieldType& reference)
{
    return Load(
        [&]() -> Object*
        {
            // Several assets may share the name, and those whose class does not fit the reference
            // are ignored. If two fit, as they can for a reference to a base class, the request
            // fails.
            AssetSource* found = nullptr;
            for (auto [at, end] = _assets.equal_range(name); at != end; ++at)
                if (IsA(reference, *at->second.Class))
                {
                    if (found)
                        throw std::runtime_error(fmt::format("there are several assets called \"{}\"", name));
                    found = &at->second;
                }
            if (found)
                return &LoadAsset(*found);
            for (const Finder& finder : _finders)
                if (IsA(reference, *finder.Class))
                    if (Asset* asset = finder.Find(name))
                        return asset;

            // False asks for the template itself, not for a copy, so its root can be had while its
            // fields are still being read.
            SceneObject* root = FindTemplate(name, false);
            return root ? FindPart(*root, reference) : nullptr;
        });
}

// Returns the object itself if the reference can hold it, otherwise a component that fits, or
// null. With a chosen class only components of exactly that class count.
Object* ContentStore::FindPart(SceneObject& object, const FieldType& reference, const ClassDescription* chosen)
{
    const auto fits = [&](Object& part)
    {
        // Tries the part on a temporary reference, so the field's own type decides what it
        // accepts.
        bool result = false;
        reference.WithNew([&](void* held) { result = reference.SetObject(held, &part); });
        return result;
    };
    if (!chosen && fits(object))
        return &object;
    // The transform comes last: whoever takes any component means another one.
    const auto components = object.Components();
    // With three components the order is 1, 2, 0; with none the loop does not run.
    for (std::size_t i = 1; i <= components.size(); ++i)
    {
        Component& component = *components[i % components.size()];
        if ((!chosen || *chosen->Type == typeid(component)) && fits(component))
            return &component;
    }
    return nullptr;
}

std::vector<Object*> ContentStore::All(const FieldType& reference)
{
    return Load(
        [&]
        {
            std::vector<AssetSource*> found;
            for (auto& [name, source] : _assets)
                if (IsA(reference, *source.Class))
                    found.push_back(&source);
            // The container goes by name, so the order of adding is restored here.
            std::ranges::sort(found, {}, &AssetSource::Place);
            std::vector<Object*> all;
            for (AssetSource* source : found)
                all.push_back(&LoadAsset(*source));
            return all;
        });
}

Object& ContentStore::LoadAsset(AssetSource& source)
{
    // May hold an asset whose fields are still being read. This is how two assets can refer to
    // each other without loading forever.
    if (source.Made)
        return *source.Made;
    if (source.Load)
    {
        try
        {
            source.Made = source.Load(source.File);
        }
        catch (const std::exception& error)
        {
            // Puts the file in front, which the loader's own message may lack.
            throw JsonError(fmt::format("{}: {}", Label(source.File), error.what()));
        }
        if (!source.Made)
            throw std::runtime_error(fmt::format("{} cannot be read", Label(source.File)));
        source.Made->_name = source.Name;
        return *source.Made;
    }
    // Known before its fields are read: they may lead back here.
    source.Made = source.Class->Make<Asset>();
    source.Made->_name = source.Name;
    // Noted before its fields are read, so that a failure in them drops the asset too.
    _newAssets.push_back(&source);
    ContentReader reader(*this, *source.Document);
    // If a field waits, the late list makes this call instead.
    if (ReadFields(reader, source.Document, *source.Class, *source.Made, *source.Node))
        reader.CallAfterRead(*source.Class, dynamic_cast<void*>(source.Made.get()), *source.Node);
    return *source.Made;
}

// --- Templates ---

SceneObject* ContentStore::FindTemplate(const std::string& name, bool use)
{
    // An unknown name gives null and no error; the callers decide what that means.
    return Load(
        [&]() -> SceneObject*
        {
            const auto at = _templates.find(name);
            return at == _templates.end() ? nullptr : &LoadTemplate(name, at->second, use);
        });
}

// Called when a template is to be copied while it is still being made. It leaves with NotReady if
// a field can wait, otherwise with an error that names the circle.
void ContentStore::FailCircle(const std::string& name) const
{
    // Templates below the first match only led here and are no part of the circle. With X, B, A on
    // the stack and B asked for, B and A remain.
    const auto first = std::ranges::find(_stack, name, [](const auto& each) { return each.first; });
    std::vector circle(first, _stack.end());
    // Made of itself, unless some field lies between: then that field can wait.
    if (std::ranges::any_of(circle, [](const auto& each) { return each.second->Filling; }))
        throw NotReady();
    // The same line whichever of them was asked for.
    std::ranges::rotate(circle, std::ranges::min_element(circle));
    // After the rotation both ways into the circle of A and B read "A -> B -> A", so Check lists
    // it once.
    std::string names;
    for (const auto& [user, source] : circle)
        names += user + " -> ";
    throw JsonError(
        fmt::format("{}: the template is made of itself: {}{}", Label(circle[0].second->File), names, circle[0].first));
}

// While Loading is set without Filling, objects are still being added and a reference has to wait.
// With Filling the objects and components are there, so a reference may have the root, but a copy
// goes through FailCircle.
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

    // Templates are built with their own scene as the active one, whichever was active when they
    // were asked for.
    const ActiveSceneScope asleep(Scenes::Get().Templates());
    if (source.Make)
    {
        const BuildScope scope;
        source.Root = &source.Make(source.File);
    }
    else
        MakeTemplate(name, source);
    source.Ready = true;
    return *source.Root;
}

void ContentStore::MakeTemplate(const std::string& name, TemplateSource& source)
{
    // Read before anything is marked, so a missing file leaves neither the flag nor the stack
    // changed.
    const DocumentPtr document = ReadDocument(source.File);
    ObjectReader reader(*this, document);
    source.Loading = true;
    _stack.emplace_back(name, &source);
    // Has to run on both ways out. A name left on the stack would make later requests look like a
    // circle.
    const auto leave = [&]
    {
        source.Loading = source.Filling = false;
        _stack.pop_back();
    };
    try
    {
        const BuildScope scope;
        source.Root = &reader.MakeObject(document->Root(), nullptr, name);
        // From here on fields may refer to this template, even its own.
        source.Filling = true;
        reader.ReadComponents();
        reader.Finish();
    }
    catch (...)
    {
        leave();
        throw;
    }
    leave();
    _newTemplates.push_back(&source);
}

// --- Scenes ---

float ContentStore::PrepareScene(const std::string& name)
{
    // Does one step per call, so that a caller can show progress: the first reads the file and
    // gathers the template names, each later one loads a single template.
    SceneSource& scene = _scenes.at(name);
    if (!scene.Prepared)
    {
        scene.Prepared = ReadDocument(scene.File);
        scene.Templates.clear();
        scene.NextTemplate = 0;
        if (const JsonNode* objects = scene.Prepared->Root().Find("Objects"))
            CollectTemplates(*objects, scene.Templates);
        // Sorted because unique only removes neighbours that are equal.
        std::ranges::sort(scene.Templates);
        scene.Templates.erase(std::unique(scene.Templates.begin(), scene.Templates.end()), scene.Templates.end());
    }
    else if (scene.NextTemplate < scene.Templates.size())
        FindTemplate(scene.Templates[scene.NextTemplate++], false);
    // With three templates the calls return 1/4, 2/4, 3/4 and 1. A scene without templates is at 1
    // after the first call.
    return static_cast<float>(scene.NextTemplate + 1) / static_cast<float>(scene.Templates.size() + 1);
}

void ContentStore::BuildScene(const std::string& name)
{
    SceneSource& scene = _scenes.at(name);
    // Taken out, so the next PrepareScene reads the file again. Without any preparation the
    // document is read here.
    const DocumentPtr prepared = std::exchange(scene.Prepared, nullptr);
    ObjectReader reader(*this, prepared ? prepared : ReadDocument(scene.File));
    MakeScene(reader);
}

void ContentStore::MakeScene(ObjectReader& reader)
{
    const JsonNode& root = reader.Document().Root();
    const JsonNode* objects = root.Find("Objects");
    // A count of 1 means that nothing may stand beside "Objects".
    if (!objects || root.Count != 1)
        reader.Fail(root, "a scene is a list of objects: { \"Objects\": [ … ] }");
    // One Load around the whole scene, so late fields wait until all its objects exist. It returns
    // true because Load keeps the result in a variable, which cannot be void.
    Load(
        [&]
        {
            reader.MakeObjects(*objects, nullptr);
            reader.ReadComponents();
            return true;
        });
    // Comes after the late fields have been read. Being outside Load, a failure here does not drop
    // the templates and assets that were loaded.
    reader.Finish();
}

// --- Checking ---

std::vector<std::string> ContentStore::Check()
{
    // Begins with what was noted while the files were added, then loads everything and collects
    // the failures without stopping at the first.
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
    // LoadAsset does not open a Load itself, so it gets one here. The pointer avoids copying the
    // asset into the result.
    for (auto& [name, source] : _assets)
        attempt([&] { Load([&] { return &LoadAsset(source); }); });
    for (const auto& [name, source] : _templates)
        attempt([&] { FindTemplate(name, false); });

    // The scenes are only tried out, so they are built while the templates' scene is the active
    // one.
    const ActiveSceneScope asleep(Scenes::Get().Templates());
    for (const auto& [name, scene] : _scenes)
        attempt([&] { CheckScene(scene.File); });
    return problems;
}

void ContentStore::CheckScene(const std::filesystem::path& file)
{
    ObjectReader reader(*this, ReadDocument(file));
    {
        // Left by an exception it takes away what was made.
        const BuildScope scope;
        MakeScene(reader);
    }
    // A scene that could be built is taken down again; the templates and assets it loaded stay in
    // the store.
    for (SceneObject* root : reader.Roots())
        DestroyNow(root);
}

} // namespace engine
