#pragma once

#include "core/GameHandlers.h"
#include "foundation/saving/IDataStorageDirty.h"

#include <vector>

namespace vexa
{

/// Writes each storage when it asks to be: within a second, at the end of the frame, or when the application goes to
/// the background. It is a service of the game root for as long as there are storages.
class SavingManager : public engine::Object,
                      public IApplicationPauseHandler,
                      public IApplicationQuitHandler,
                      public IOnEndOfFrameHandler,
                      public IUpdateHandler
{
public:
    static void AddDataStorage(IDataStorageDirty& storage);
    static void RemoveDataStorage(IDataStorageDirty& storage);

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
        IDataStorageDirty* DataStorage;
    };

    void OnSavingTimeChange(IDataStorageDirty& storage, SavingTime previous);
    void Forget(IDataStorageDirty& storage);
    void SetEndOfFrameEnabled(bool enabled);
    void SaveAllWaiting();

    std::vector<IDataStorageDirty*> _dataStorages;
    std::vector<IDataStorageDirty*> _endOfFrameDataStorages;
    std::vector<OneSecondTimerStamp> _timers;
    engine::Event<IOnEndOfFrameHandler*, bool> _onSwitched;
    bool _endOfFrameEnabled = false;
};

} // namespace vexa
