#include "foundation/saving/AJsonDataStorage.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/describe/Json.h"
#include "engine/device/Device.h"

namespace vexa
{
namespace
{

/// What went wrong; empty when nothing did.
template <class Call>
std::string ErrorOf(Call call)
{
    try
    {
        call();
        return {};
    }
    catch (const std::exception& error)
    {
        return error.what();
    }
}

} // namespace

AJsonDataStorage::~AJsonDataStorage()
{
    if (_worker.valid())
        _worker.wait();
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
    FinishWorker();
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
    FinishWorker();
    NoteWrite(ErrorOf([&] { WriteFile(TextToWrite()); }));
    if (!_writeFailed)
        ClearMark();
    return !_writeFailed;
}

bool AJsonDataStorage::SaveInBackground(std::function<void()> onSaved)
{
    FinishWorker();
    std::string text;
    if (const std::string error = ErrorOf([&] { text = TextToWrite(); }); !error.empty())
    {
        NoteWrite(error);
        return false;
    }
    StartWorker([this, text = std::move(text)]() -> MainThreadWork
                { return [this, error = ErrorOf([&] { WriteFile(text); })] { NoteWrite(error); }; },
                [this, onSaved = std::move(onSaved)]
                {
                    if (onSaved && !_writeFailed)
                        onSaved();
                });
    // What changes from here on has a mark of its own.
    ClearMark();
    return true;
}

void AJsonDataStorage::NoteWrite(const std::string& error)
{
    // Once, not again at every new attempt.
    if (!error.empty() && !_writeFailed)
        engine::LogError("{}", error);
    _writeFailed = !error.empty();
    if (_writeFailed)
        OnWriteFailed();
}

bool AJsonDataStorage::LoadAsync(std::function<void()> onLoaded)
{
    if (std::exchange(_asyncUsed, true))
        return false;
    StartWorker([this]() -> MainThreadWork { return [this, content = ReadFile()] { TakeIn(content, true); }; },
                std::move(onLoaded));
    return true;
}

bool AJsonDataStorage::SaveAsync(std::function<void()> onSaved)
{
    return !std::exchange(_asyncUsed, true) && SaveInBackground(std::move(onSaved));
}

void AJsonDataStorage::StartWorker(std::function<MainThreadWork()> work, std::function<void()> onDone)
{
    FinishWorker();
    const auto finish = [this, life = GetLife(), run = ++_workerRuns, onDone = std::move(onDone)]
    {
        if (!life.Alive())
            return;
        if (run == _workerRuns)
            FinishWorker();
        if (onDone)
            onDone();
    };
    _worker = std::async(std::launch::async,
                         [work = std::move(work), finish]
                         {
                             MainThreadWork rest = work();
                             engine::MainThread::Post(finish);
                             return rest;
                         });
}

bool AJsonDataStorage::IsWorking() const
{
    return _worker.valid() && _worker.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void AJsonDataStorage::FinishWorker()
{
    if (_worker.valid())
        _worker.get()();
}

std::string AJsonDataStorage::TextToWrite() const
{
    if (Locked())
        engine::Device::Get().KeepId();
    return Serialize();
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
