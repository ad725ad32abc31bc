#include "foundation/saving/AJsonDataStorage.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/describe/Json.h"
#include "engine/device/Device.h"

namespace vexa
{

AJsonDataStorage::~AJsonDataStorage()
{
    if (_worker.valid())
        _worker.wait();
}

void AJsonDataStorage::Initialize(ASaveObject& object, const engine::ClassDescription& type, bool autoLoad)
{
    _object = &object;
    _type = &type;
    object.SaveEvent.Add(this, &AJsonDataStorage::OnSaveRequest);
    object.AsyncSaveEvent.Add(this, &AJsonDataStorage::OnAsyncSaveRequest);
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
    const auto read = [&]
    {
        if (!content.Text)
            throw std::runtime_error("damaged, or from another device");
        if (!overrideExisting)
            WriteDefaults();
        Populate(*content.Text);
    };
    if (engine::Guard([&] { return "Save file " + FilePath().string() + " is given up for a new one"; }, read))
        return;
    BackUp();
    WriteDefaults();
}

bool AJsonDataStorage::Save()
{
    FinishWorker();
    return OnWriteEnded(TryWriting([this] { return TextToWrite(); }));
}

/// What went wrong; nothing when the file is written.
template <class MakeText>
std::string AJsonDataStorage::TryWriting(MakeText makeText)
{
    try
    {
        WriteFile(makeText());
        return {};
    }
    catch (const std::exception& error)
    {
        return error.what();
    }
}

bool AJsonDataStorage::OnWriteEnded(const std::string& error)
{
    // Once, not again at every new attempt.
    if (!error.empty() && !_writeFailed)
        engine::LogError("{}", error);
    _writeFailed = !error.empty();
    if (_writeFailed)
        OnWriteFailed();
    else
        OnWritten();
    return !_writeFailed;
}

bool AJsonDataStorage::LoadAsync(std::function<void()> onLoaded)
{
    return StartWorker([this]() -> MainThreadWork { return [this, content = ReadFile()] { TakeIn(content, true); }; },
                       std::move(onLoaded));
}

bool AJsonDataStorage::SaveAsync(std::function<void()> onSaved)
{
    // What changes from here on has a mark of its own, which stays.
    return StartWorker(
        [this, text = TextToWrite()]() -> MainThreadWork
        {
            const std::string error = TryWriting([&]() -> const std::string& { return text; });
            return [this, error]
            {
                if (!error.empty())
                    OnWriteEnded(error);
            };
        },
        std::move(onSaved));
}

bool AJsonDataStorage::StartWorker(std::function<MainThreadWork()> work, std::function<void()> onDone)
{
    if (std::exchange(_workerUsed, true))
        return false;
    const auto finish = [this, life = GetLife(), onDone = std::move(onDone)]
    {
        if (!life.Alive())
            return;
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
    return true;
}

void AJsonDataStorage::FinishWorker()
{
    if (_worker.valid())
        _worker.get()();
}

std::string AJsonDataStorage::TextToWrite() const
{
    if (Locked() && !engine::Device::Get().IdIsKept())
        throw std::runtime_error("Cannot write " + FilePath().string() + ": the next run could not read it");
    return Serialize();
}

std::string AJsonDataStorage::Serialize() const
{
    return engine::WriteJson(*_type, dynamic_cast<const void*>(_object), {});
}

void AJsonDataStorage::Populate(const std::string& text)
{
    engine::ReadJson(text, *_type, dynamic_cast<void*>(_object), {});
}

} // namespace vexa
