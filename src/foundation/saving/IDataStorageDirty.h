#pragma once

#include "engine/base/Signal.h"
#include "foundation/saving/ISaveObjectDirty.h"

namespace vexa
{

class SavingBatch;

/// When a storage writes its object next.
enum class SavingTime
{
    None,
    ApplicationPaused,
    OneSecond,
    EndOfFrame
};

/// A storage that the saving manager writes when its object's mark says so.
class IDataStorageDirty : public ISaveObjectDirty
{
public:
    /// Called with the storage and the time before the change.
    virtual engine::Event<IDataStorageDirty&, SavingTime>& OnSavingTimeChangeEvent() = 0;
    /// Rises until the object is written.
    virtual SavingTime CurrentSavingTime() const = 0;
    /// Its time has come: adds what it holds to what is written now.
    virtual void SaveEventHandle(SavingBatch& batch) = 0;
};

} // namespace vexa
