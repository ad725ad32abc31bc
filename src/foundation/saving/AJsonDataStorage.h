#pragma once

#include "foundation/saving/ADataStorage.h"
#include "foundation/saving/ASaveObject.h"

#include <future>
#include <memory>

namespace engine
{
struct ClassDescription;
}

namespace vexa
{

/// Holds one save object and its file. Use JsonDataStorageDirty; the classes here know no type.
///
/// A file is only ever replaced as a whole, so a crash leaves the old state or the new one. One that cannot be read is
/// copied aside to "….bkp" and the object starts from its defaults. Main thread only: workers read and write files,
/// never objects.
class AJsonDataStorage : public ADataStorage
{
public:
    ~AJsonDataStorage() override;

    /// Reads the file into the object: what the file lacks keeps its value. With `overrideExisting` false the object
    /// starts from its defaults.
    void Load(bool overrideExisting = true);
    /// False when the file cannot be written; the log says why.
    bool Save();

    // On a worker, for a storage whose file is large. A storage does this once in its life: false when it was done
    // before. The callback comes in a later frame. Whoever saves or loads meanwhile waits for the worker first, so
    // nothing is overwritten with an older state.

    bool LoadAsync(std::function<void()> onLoaded);
    bool SaveAsync(std::function<void()> onSaved);

    /// Makes the object as good as new, with its defaults. Its address, listeners and mark stay.
    virtual void WriteDefaults() = 0;

protected:
    using ADataStorage::ADataStorage;

    /// Ends the constructor of the class that holds the object.
    void Initialize(ASaveObject& object, const engine::ClassDescription& type, bool autoLoad);

    std::string Serialize() const;
    /// An exception when the text does not fit; the object may then be half filled.
    void Populate(const std::string& text);

    virtual void OnWritten() {}
    virtual void OnWriteFailed() {}

private:
    void OnSaveRequest(bool& saved) { saved = Save(); }
    void OnAsyncSaveRequest(const std::function<void()>& onSaved, bool& started) { started = SaveAsync(onSaved); }

    std::string TextToWrite() const;
    void TakeIn(const FileContent& content, bool overrideExisting);
    template <class MakeText>
    std::string TryWriting(MakeText makeText);
    bool OnWriteEnded(const std::string& error);
    using MainThreadWork = std::function<void()>;
    bool StartWorker(std::function<MainThreadWork()> work, std::function<void()> onDone);
    void FinishWorker();

    ASaveObject* _object = nullptr;
    const engine::ClassDescription* _type = nullptr;
    /// Gives what is left to do on the main thread.
    std::future<MainThreadWork> _worker;
    bool _workerUsed = false;
    bool _writeFailed = false;
};

} // namespace vexa
