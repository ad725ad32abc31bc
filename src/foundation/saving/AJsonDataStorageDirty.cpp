#include "foundation/saving/AJsonDataStorageDirty.h"

#include "foundation/saving/SavingManager.h"

#include <stdexcept>
#include <utility>

namespace vexa
{

AJsonDataStorageDirty::~AJsonDataStorageDirty()
{
    SavingManager::RemoveDataStorage(*this);
}

void AJsonDataStorageDirty::Initialize(AJsonSaveObjectDirty& object, const engine::ClassDescription& type,
                                       bool autoLoad)
{
    _object = &object;
    object.AddDirtyFlagChangeListener({this, &AJsonDataStorageDirty::OnDirtyChange});
    AJsonDataStorage::Initialize(object, type, autoLoad);
    SavingManager::AddDataStorage(*this);
    _initialised = true;
}

void AJsonDataStorageDirty::OnDirtyChange(AJsonSaveObjectDirty& object, DirtyFlag)
{
    if (!_initialised)
        throw std::logic_error("[JsonDataStorageDirty] Setting dirty flag before data storage is fully initialized. "
                               "Perhaps SetDirty was called in WriteDefaults() of the SaveObject?");
    switch (const DirtyFlag flag = object.GetDirtyFlag())
    {
    case DirtyFlag::NoChange:
        return SetSavingTime(SavingTime::None);
    case DirtyFlag::Manual:
        return;
    case DirtyFlag::OnApplicationPause:
        return SetSavingTime(SavingTime::ApplicationPaused);
    case DirtyFlag::WithinOneSecond:
        return SetSavingTime(SavingTime::OneSecond);
    case DirtyFlag::OnEndOfFrame:
        return SetSavingTime(SavingTime::EndOfFrame);
    case DirtyFlag::Immediate:
        Save();
        return;
    default:
        throw std::out_of_range("DirtyFlag " + std::to_string(static_cast<int>(flag)));
    }
}

void AJsonDataStorageDirty::SetSavingTime(SavingTime time)
{
    if (time != _currentSavingTime)
    {
        const SavingTime previous = std::exchange(_currentSavingTime, time);
        _onSavingTimeChange.Dispatch(*this, previous);
    }
}

void AJsonDataStorageDirty::OnWriteFailed()
{
    // From the bottom: the mark that failed must not hide the next one.
    _object->ClearDirty();
    _object->SetDirty(DirtyFlag::WithinOneSecond);
}

} // namespace vexa
