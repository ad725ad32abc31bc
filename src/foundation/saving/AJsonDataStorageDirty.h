#pragma once

#include "foundation/saving/AJsonDataStorage.h"
#include "foundation/saving/IDataStorageDirty.h"
#include "foundation/saving/SavingManager.h"

namespace vexa
{

/// A storage that is written by the saving manager when its object's dirty flag says so. What cannot be written is
/// tried again every second.
class AJsonDataStorageDirty : public AJsonDataStorage, public IDataStorageDirty
{
public:
    ~AJsonDataStorageDirty() override;

    engine::Event<IDataStorageDirty&, SavingTime>& OnSavingTimeChangeEvent() override { return _onSavingTimeChange; }
    SavingTime CurrentSavingTime() const override { return _currentSavingTime; }
    void SaveEventHandle(SavingBatch& batch) override { batch.Add(*this); }
    void ClearMark() override { ClearDirty(); }

    void SetDirty(DirtyFlag flag) override { _object->SetDirty(flag); }
    DirtyFlag GetDirtyFlag() const override { return _object->GetDirtyFlag(); }
    void ClearDirty() { _object->ClearDirty(); }

protected:
    using AJsonDataStorage::AJsonDataStorage;

    void Initialize(AJsonSaveObjectDirty& object, const engine::ClassDescription& type, bool autoLoad);

private:
    void OnDirtyChange(AJsonSaveObjectDirty& object, DirtyFlag previous);
    void SetSavingTime(SavingTime time);
    void OnWriteFailed() override;

    engine::Event<IDataStorageDirty&, SavingTime> _onSavingTimeChange;
    AJsonSaveObjectDirty* _object = nullptr;
    SavingTime _currentSavingTime = SavingTime::None;
    bool _initialised = false;
};

} // namespace vexa
