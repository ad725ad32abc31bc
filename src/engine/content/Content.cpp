/*
 * The public face of the content system: nearly every call is handed to the ContentStore that
 * Content owns, which keeps that class out of the header. Open also makes the store the source
 * from which Scenes loads, through a small adapter.
 */
#include "engine/content/Content.h"

#include "engine/base/Context.h"
#include "engine/content/ContentStore.h"

namespace engine
{
namespace
{

class ContentScenes final : public ISceneSource
{
public:
    explicit ContentScenes(ContentStore& store) : _store(store) {}

    bool Has(const std::string& name) const override { return _store.HasScene(name); }
    float Prepare(const std::string& name) override { return _store.PrepareScene(name); }
    void Build(const std::string& name, Scene&) override { _store.BuildScene(name); }

private:
    // Not owned: it belongs to Content, so this source may be used only while that Content lives.
    ContentStore& _store;
};

} // namespace

Content& Content::Get()
{
    return Context::Get<Content>();
}

Content::Content() : _store(std::make_unique<ContentStore>()) {}

// Defined here because destroying the unique_ptr needs the complete ContentStore, which the header
// only declares.
Content::~Content() = default;

void Content::Open(const std::filesystem::path& folder)
{
    _store->Open(folder);
    // Set after the folder is open; if opening throws, the earlier source stays in place.
    Scenes::Get().SetSource(std::make_shared<ContentScenes>(*_store));
}

Object* Content::Find(const std::string& name, const FieldType& reference)
{
    return _store->Find(name, reference);
}

std::vector<Object*> Content::All(const FieldType& reference)
{
    return _store->All(reference);
}

SceneObject* Content::FindTemplate(const std::string& name)
{
    return _store->FindTemplate(name, false);
}

void Content::AddLoader(Loader loader)
{
    _store->AddLoader(std::move(loader));
}

void Content::AddFinder(const ClassDescription& type, std::function<Asset*(const std::string&)> find)
{
    _store->AddFinder(type, std::move(find));
}

void Content::AddTemplateLoader(std::string ending, std::function<SceneObject&(const std::filesystem::path&)> load)
{
    _store->AddTemplateLoader({std::move(ending), std::move(load)});
}

void Content::AddMade(std::string name, std::unique_ptr<Asset> asset, const ClassDescription& type)
{
    // Copied before the next line moves the name away. The asset must not be null.
    asset->_name = name;
    _store->AddMade(std::move(name), std::move(asset), type);
}

std::unique_ptr<Object> Content::CopyAsset(const Asset& original)
{
    return CopyObject(original);
}

std::vector<std::string> Content::Check()
{
    return _store->Check();
}

} // namespace engine
