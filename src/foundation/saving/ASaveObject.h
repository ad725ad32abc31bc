#pragma once

#include "engine/base/Signal.h"
#include "foundation/saving/ISaveObjectDirty.h"

#include <functional>

namespace vexa
{

/// What one save file holds. Its described fields are saved. Assigning another one takes over what is saved; whoever
/// listens stays.
class ASaveObject : public engine::Object
{
public:
    /// Called for a write at once, or on a worker; a listener sets the answer. The object's storage listens.
    engine::Event<bool&> SaveEvent;
    engine::Event<const std::function<void()>&, bool&> AsyncSaveEvent;

    /// Writes this object now. False when no storage holds it or the file cannot be written.
    bool Save();
    /// Writes what the object holds now and calls `onSaved` some frames later. False when that cannot be done.
    bool SaveAsync(const std::function<void()>& onSaved);

    /// Called on a new object: what a first start needs beyond the members' own defaults.
    virtual void WriteDefaults() {}
    /// The storage has loaded the object or given it its defaults.
    virtual void OnInitialized() {}
};

/// A save object that remembers how urgently it must be written. The mark lives in memory only.
class AJsonSaveObjectDirty : public ASaveObject, public ISaveObjectDirty
{
public:
    AJsonSaveObjectDirty() = default;
    AJsonSaveObjectDirty(const AJsonSaveObjectDirty& other) : ASaveObject(other) {}
    AJsonSaveObjectDirty& operator=(const AJsonSaveObjectDirty&) { return *this; }

    /// Called with the mark before the change.
    engine::Event<DirtyFlag> OnDirtyChangeEvent;

    void SetDirty(DirtyFlag flag) override;
    DirtyFlag GetDirtyFlag() const override { return _dirtyFlag; }
    void ClearDirty();

private:
    void ChangeFlag(DirtyFlag flag);

    DirtyFlag _dirtyFlag = DirtyFlag::NoChange;
};

} // namespace vexa
