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
    /// Now, and with it every other file that has changed. False when it cannot be written; the log says why. In the
    /// middle of something that changes several files, mark the object instead: they go together then.
    bool Save();

    // For the saving manager.

    /// What the object holds now; none when it cannot be written down.
    std::optional<SaveFile> MakeFile();
    /// What the object holds now is written or on its way.
    virtual void ClearMark() {}
    void OnWritten(const std::string& error);

    /// Makes the object as good as new, with its defaults. Its address, listeners and mark stay.
    virtual void WriteDefaults() = 0;

protected:
    using ADataStorage::ADataStorage;

    /// Ends the constructor of the class that holds the object.
    void Initialize(ASaveObject& object, const engine::ClassDescription& type, bool autoLoad);

    std::string Serialize() const;
    /// An exception when the text does not fit; the object may then be half filled.
    void Populate(const std::string& text);

    // On a worker. The callback comes in a later frame. Whoever saves or loads meanwhile waits for the worker first, so
    // nothing is overwritten with an older state.

    bool LoadAsync(std::function<void()> onLoaded);
    /// `onSaved` never comes when the write fails.
    bool SaveAsync(std::function<void()> onSaved);

    /// Whether lists in the file take the place of the object's, or add to them.
    virtual bool ReplacesLists() const { return false; }
    virtual void OnWriteFailed() {}

private:
    void OnSaveRequest(bool& saved) { saved = Save(); }
    void OnAsyncSaveRequest(const std::function<void()>& onSaved, bool& started) { started = SaveAsync(onSaved); }

    void TakeIn(const FileContent& content, bool overrideExisting);
    bool TryFilling(const FileContent& content, bool overrideExisting);
    /// Takes in what LoadAsync has read.
    void FinishLoading();

    ASaveObject* _object = nullptr;
    const engine::ClassDescription* _type = nullptr;
    std::future<FileContent> _loading;
    std::function<void()> _onSaved;
    bool _asyncUsed = false;
    bool _writeFailed = false;
};

} // namespace vexa
