#include "foundation/saving/AJsonDataStorage.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/StartThread.h"
#include "engine/describe/Json.h"
#include "engine/device/Device.h"
#include "foundation/saving/SaveFiles.h"
#include "foundation/saving/SavingManager.h"

namespace vexa
{

AJsonDataStorage::~AJsonDataStorage()
{
    SavingManager::Forget(*this);
    if (_loading.valid())
        _loading.wait();
}

void AJsonDataStorage::Initialize(ASaveObject& object, const engine::ClassDescription& type, bool autoLoad)
{
    _object = &object;
    _type = &type;
    object.AddSaveListener({this, &AJsonDataStorage::OnSaveRequest});
    object.AddAsyncSaveListener({this, &AJsonDataStorage::OnAsyncSaveRequest});
    if (autoLoad)
        Load(false);
    else
        WriteDefaults();
    object.OnInitialized();
}

void AJsonDataStorage::Load(bool overrideExisting)
{
    FinishLoading();
    SavingManager::FinishWriting(*this);
    TakeIn(ReadFile(), overrideExisting);
}

void AJsonDataStorage::TakeIn(const FileContent& content, bool overrideExisting)
{
    Remember(content);
    if (!content.Exists)
        return WriteDefaults();
    if (TryFilling(content, overrideExisting))
        return TrustFile();
    BackUp();
    const FileContent earlier = ReadEarlierFile();
    if (earlier.Exists && TryFilling(earlier, false))
        engine::LogWarning("{}: the player goes on from where the last run began", UniqueSaveID());
    else
        WriteDefaults();
}

bool AJsonDataStorage::TryFilling(const FileContent& content, bool overrideExisting)
{
    return engine::Guard([&] { return "Save file " + FilePath().string(); },
                         [&]
                         {
                             if (!content.Text)
                                 throw std::runtime_error("damaged, or from another device");
                             if (!overrideExisting)
                                 WriteDefaults();
                             Populate(*content.Text);
                         });
}

bool AJsonDataStorage::Save()
{
    SavingManager::WriteNow(this);
    return !_writeFailed;
}

std::optional<SaveFile> AJsonDataStorage::MakeFile()
{
    FinishLoading();
    try
    {
        if (Locked())
            engine::Device::Get().KeepId();
        return ToFile(Serialize());
    }
    catch (const std::exception& error)
    {
        OnWritten(error.what());
        return std::nullopt;
    }
}

void AJsonDataStorage::OnWritten(const std::string& error)
{
    // Once, not again at every new attempt.
    if (!error.empty() && !_writeFailed)
        engine::LogError("{}", error);
    _writeFailed = !error.empty();
    const auto onSaved = std::exchange(_onSaved, nullptr);
    if (_writeFailed)
        return OnWriteFailed();
    OnFileWritten();
    if (onSaved)
        onSaved();
}

bool AJsonDataStorage::LoadAsync(std::function<void()> onLoaded)
{
    if (std::exchange(_asyncUsed, true))
        return false;
    _loading = engine::StartThread(
        [this, life = GetLife(), onLoaded = std::move(onLoaded)]
        {
            const FileContent content = ReadFile();
            engine::MainThread::Post(
                [this, life, onLoaded]
                {
                    if (!life.Alive())
                        return;
                    FinishLoading();
                    if (onLoaded)
                        onLoaded();
                });
            return content;
        });
    return true;
}

bool AJsonDataStorage::SaveAsync(std::function<void()> onSaved)
{
    if (std::exchange(_asyncUsed, true))
        return false;
    _onSaved = std::move(onSaved);
    SavingManager::WriteInBackground(this);
    return true;
}

void AJsonDataStorage::FinishLoading()
{
    if (_loading.valid())
        TakeIn(_loading.get(), true);
}

std::string AJsonDataStorage::Serialize() const
{
    return engine::WriteJson(*_type, dynamic_cast<const void*>(_object), {});
}

void AJsonDataStorage::Populate(const std::string& text)
{
    engine::ReadJson(text, *_type, dynamic_cast<void*>(_object), {.ReplaceLists = ReplacesLists()});
}

} // namespace vexa
