#pragma once

#include "core/GameHandlers.h"
#include "engine/base/Ref.h"
#include "foundation/saving/IDataStorageDirty.h"
#include "foundation/saving/SaveFiles.h"

#include <future>
#include <limits>
#include <vector>

namespace vexa
{

class AJsonDataStorage;

/// What several storages held at one moment, written together.
class SavingBatch
{
public:
    void Add(AJsonDataStorage& storage);

    std::vector<SaveFile> Files;
    /// Whose they are.
    std::vector<engine::Ref<AJsonDataStorage>> Storages;
};

/// Writes what has changed: within a second, at the end of the frame, or when the application goes to the background.
/// As soon as one storage is due, all that have changed are written with it, as they are at the end of a frame. So
/// whatever changes several files in one frame is on the disk as a whole or not at all. It is a service of the game
/// root for as long as there are storages.
class SavingManager : public engine::Object,
                      public IApplicationPauseHandler,
                      public IApplicationQuitHandler,
                      public IOnEndOfFrameHandler,
                      public IUpdateHandler
{
public:
    static void AddDataStorage(IDataStorageDirty& storage);
    static void RemoveDataStorage(IDataStorageDirty& storage);

    /// All that has changed, and this one in any case, before it returns. For what must not wait for the end of the
    /// frame, because there may be none.
    static void WriteNow(AJsonDataStorage* inAnyCase = nullptr);
    /// The same, without holding up the frame: a disk takes longer than that.
    static void WriteInBackground(AJsonDataStorage* inAnyCase = nullptr);
    /// Until nothing of this storage is on its way any more.
    static void FinishWriting(const AJsonDataStorage& storage);
    /// The same for a storage that ends, and is told nothing.
    static void Forget(const AJsonDataStorage& storage);

    void OnUpdate() override;
    void OnEndOfFrame() override;
    void OnPauseChanged(bool paused) override;
    void OnQuit() override;

    engine::Event<IOnEndOfFrameHandler*, bool>& OnEndOfFrameCallbackChange() override { return _onSwitched; }
    bool EndOfFrameCallbackEnabled() const override { return _endOfFrameEnabled; }

private:
    void OnSavingTimeChange(IDataStorageDirty& storage, SavingTime previous);
    void SetEndOfFrameEnabled(bool enabled);

    void Write(AJsonDataStorage* inAnyCase, bool inBackground);
    bool IsWriting() const;
    /// Waits for the disk and tells the storages how it went.
    void Finish();

    std::vector<IDataStorageDirty*> _dataStorages;
    /// Real time at which a second has passed since the first change that may wait for so long.
    double _dueTime = std::numeric_limits<double>::infinity();
    SavingBatch _batch;
    std::future<std::vector<SaveFile>> _writing;
    /// Whose files these are.
    std::vector<engine::Ref<AJsonDataStorage>> _written;
    engine::Event<IOnEndOfFrameHandler*, bool> _onSwitched;
    bool _endOfFrameEnabled = false;
};

} // namespace vexa
