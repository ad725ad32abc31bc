#pragma once

#include "engine/content/Asset.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/Scene.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine
{

/// Everything that a designer made: assets, templates and scenes, from the files of one folder. Each is loaded when it
/// is first asked for; docs/content.md tells what the files look like. Main thread only.
class Content
{
public:
    static Content& Get();
    Content();
    ~Content();

    /// Looks through the folder, and lets scenes be loaded from it. All classes must be registered before. Files that
    /// cannot be read are logged and left out.
    void Open(const std::filesystem::path& folder);

    /// The asset of this name and class (or interface), always the same one; null when there is none. Throws a
    /// JsonError with the file and the place when it is there and wrong.
    template <class T>
    T* Find(const std::string& name)
    {
        Ref<T> found;
        const FieldType& type = FieldTypeOf<Ref<T>>();
        type.SetObject(&found, Find(name, type));
        return found.Get();
    }
    /// All assets of this class, file by file as they are written.
    template <class T>
    std::vector<T*> All()
    {
        std::vector<T*> all;
        for (Object* object : All(FieldTypeOf<Ref<T>>()))
            if (T* asset = dynamic_cast<T*>(object))
                all.push_back(asset);
        return all;
    }
    /// What a designer listed. A list that names nobody means all assets of the class.
    template <class T>
    std::vector<Ref<T>> ListedOrAll(const std::vector<Ref<T>>& listed)
    {
        if (!listed.empty())
            return listed;
        const std::vector<T*> all = All<T>();
        return {all.begin(), all.end()};
    }
    /// For `Instantiate`; null when there is none.
    SceneObject* FindTemplate(const std::string& name);

    /// Makes an asset known that was made in code.
    template <class T>
    requires std::derived_from<T, Asset> T& Add(std::string name, std::unique_ptr<T> asset)
    {
        T& added = *asset;
        AddMade(std::move(name), std::move(asset), ClassOf<T>());
        return added;
    }
    /// A copy that the game may change, of the same name. Whoever asked owns it.
    template <class T>
    requires std::derived_from<T, Asset> std::unique_ptr<T> Copy(const T& original)
    {
        return std::unique_ptr<T>(static_cast<T*>(CopyAsset(original).release()));
    }

    /// Makes assets out of files that are no JSON: `AddLoader<Texture>(".png", load)`. An asset is called like its file
    /// without the ending. `folder`, when given, limits it to files somewhere below a folder of that name.
    template <class T>
    requires std::derived_from<T, Asset>
    void AddLoader(std::string ending, std::function<std::unique_ptr<T>(const std::filesystem::path&)> load,
                   std::string folder = {})
    {
        AddLoader({std::move(ending), std::move(folder), &ClassOf<T>(), std::move(load)});
    }

    /// For assets that another part of the engine keeps by name: `AddFinder<Model>(&Model::Find)`. Asked when no file
    /// of this folder's own kinds has one; null when there is none.
    template <class T>
    requires std::derived_from<T, Asset>
    void AddFinder(std::function<T*(const std::string&)> find) { AddFinder(ClassOf<T>(), std::move(find)); }
    /// Makes templates out of files that are no JSON; a template is called like its file without the ending.
    void AddTemplateLoader(std::string ending, std::function<SceneObject&(const std::filesystem::path&)> load);

    /// Loads every file and gives a line for each that is wrong. Scenes are built and dropped without running a hook.
    std::vector<std::string> Check();

    /// The asset, or part of a template, that a reference of this type may point at; null when there is none.
    Object* Find(const std::string& name, const FieldType& reference);

private:
    friend class ContentStore;
    struct Loader
    {
        std::string Ending;
        std::string Folder;
        const ClassDescription* Class;
        std::function<std::unique_ptr<Asset>(const std::filesystem::path&)> Load;
    };
    void AddLoader(Loader loader);
    void AddFinder(const ClassDescription& type, std::function<Asset*(const std::string&)> find);
    void AddMade(std::string name, std::unique_ptr<Asset> asset, const ClassDescription& type);
    std::vector<Object*> All(const FieldType& reference);
    static std::unique_ptr<Object> CopyAsset(const Asset& original);

    std::unique_ptr<class ContentStore> _store;
};

} // namespace engine
