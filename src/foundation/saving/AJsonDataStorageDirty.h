#pragma once

#include "foundation/saving/AJsonDataStorage.h"

namespace vexa
{

/// A storage that is written by the saving manager when its object's dirty flag says so. What cannot be written is
/// tried again every second.
class AJsonDataStorageDirty : public AJsonDataStorage, public ISaveObjectDirty
{
public:
    ~AJsonDataStorageDirty() override;

    /// Called with the time before the change.
    engine::Event<AJsonDataStorageDirty&, SavingTime> OnSavingTimeChangeEvent;
    /// Rises until the object is written.
    SavingTime CurrentSavingTime() const { return _currentSavingTime; }

    void SetDirty(DirtyFlag flag) override { _object->SetDirty(flag); }
    DirtyFlag GetDirtyFlag() const override { return _object->GetDirtyFlag(); }
    void ClearDirty() { _object->ClearDirty(); }

protected:
    using AJsonDataStorage::AJsonDataStorage;

    void Initialize(AJsonSaveObjectDirty& object, const engine::ClassDescription& type, bool autoLoad);

private:
    void OnDirtyChange(DirtyFlag previous);
    void SetSavingTime(SavingTime time);
    void ClearMark() override;
    void OnWriteFailed() override;

    AJsonSaveObjectDirty* _object = nullptr;
    SavingTime _currentSavingTime = SavingTime::None;
    bool _initialised = false;
};

} // namespace vexa
