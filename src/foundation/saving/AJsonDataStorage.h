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
/// copied aside to "….bkp"; the object then holds what the run before began with, and only without that its defaults.
/// Main thread only: workers read and write files, never objects.
class AJsonDataStorage : public ADataStorage
{
public:
    ~AJsonDataStorage() override;

    /// Reads the file into the object: what the file lacks keeps its value. With `overrideExisting` false the object
    /// starts from its defaults.
    void Load(bool overrideExisting = true);
    /// False when the file cannot be written; the log says why.
    bool Save();

    // On a worker. The callback comes in a later frame. Whoever saves or loads meanwhile waits for the worker first, so
    // nothing is overwritten with an older state.

    /// Writes what the object holds now, without holding up the frame: a disk takes longer than that. A write that
    /// fails is told to OnWriteFailed, and never to `onSaved`.
    bool SaveInBackground(std::function<void()> onSaved = {});
    bool IsWorking() const;
    /// Until the worker is done.
    void FinishWorker();

    /// Makes the object as good as new, with its defaults. Its address, listeners and mark stay.
    virtual void WriteDefaults() = 0;

protected:
    using ADataStorage::ADataStorage;

    /// Ends the constructor of the class that holds the object.
    void Initialize(ASaveObject& object, const engine::ClassDescription& type, bool autoLoad);

    std::string Serialize() const;
    /// An exception when the text does not fit; the object may then be half filled.
    void Populate(const std::string& text);

    bool LoadAsync(std::function<void()> onLoaded);
    bool SaveAsync(std::function<void()> onSaved);

    /// Whether lists in the file take the place of the object's, or add to them.
    virtual bool ReplacesLists() const { return false; }
    /// What the object holds now is written or on its way.
    virtual void ClearMark() {}
    virtual void OnWriteFailed() {}

private:
    void OnSaveRequest(bool& saved) { saved = Save(); }
    void OnAsyncSaveRequest(const std::function<void()>& onSaved, bool& started) { started = SaveAsync(onSaved); }

    std::string TextToWrite() const;
    void TakeIn(const FileContent& content, bool overrideExisting);
    bool TryFilling(const FileContent& content, bool overrideExisting);
    /// `error` is empty when the write went well.
    void NoteWrite(const std::string& error);
    using MainThreadWork = std::function<void()>;
    void StartWorker(std::function<MainThreadWork()> work, std::function<void()> onDone);

    ASaveObject* _object = nullptr;
    const engine::ClassDescription* _type = nullptr;
    /// Gives what is left to do on the main thread.
    std::future<MainThreadWork> _worker;
    int _workerRuns = 0;
    bool _asyncUsed = false;
    bool _writeFailed = false;
};

} // namespace vexa
