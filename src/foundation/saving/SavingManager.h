#pragma once

#include "core/GameHandlers.h"
#include "foundation/saving/ISaveObjectDirty.h"

#include <vector>

namespace vexa
{

class AJsonDataStorageDirty;

/// Writes each storage when it asks to be: within a second, at the end of the frame, or when the application goes to
/// the background. It is a service of the game root for as long as there are storages.
class SavingManager : public engine::Object,
                      public IApplicationPauseHandler,
                      public IApplicationQuitHandler,
                      public IOnEndOfFrameHandler,
                      public IUpdateHandler
{
public:
    static void AddDataStorage(AJsonDataStorageDirty& storage);
    static void RemoveDataStorage(AJsonDataStorageDirty& storage);

    void OnUpdate() override;
    void OnEndOfFrame() override;
    void OnPauseChanged(bool paused) override;
    void OnQuit() override;

    engine::Event<IOnEndOfFrameHandler*, bool>& OnEndOfFrameCallbackChange() override { return _onSwitched; }
    bool EndOfFrameCallbackEnabled() const override { return _endOfFrameEnabled; }

private:
    struct OneSecondTimerStamp
    {
        /// Real time at which the storage is due.
        double TimeStamp;
        AJsonDataStorageDirty* DataStorage;
    };

    void OnSavingTimeChange(AJsonDataStorageDirty& storage, SavingTime previous);
    void Forget(AJsonDataStorageDirty& storage);
    /// Beside the running game. At once in the background, where the process may be killed, and where time is not real:
    /// tests and replays find every file when its frame has ended.
    void Write(AJsonDataStorageDirty& storage) const;
    void SetEndOfFrameEnabled(bool enabled);
    void SaveAllWaiting();

    std::vector<AJsonDataStorageDirty*> _dataStorages;
    std::vector<AJsonDataStorageDirty*> _endOfFrameDataStorages;
    std::vector<OneSecondTimerStamp> _timers;
    engine::Event<IOnEndOfFrameHandler*, bool> _onSwitched;
    bool _endOfFrameEnabled = false;
    bool _paused = false;
};

} // namespace vexa
