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
    /// Writes this object now. False when no storage holds it or the file cannot be written.
    bool Save();
    /// Writes what the object holds now and calls `onSaved` some frames later. False when that cannot be done.
    bool SaveAsync(const std::function<void()>& onSaved);

    // Who writes the object when it is asked to save itself, and sets the answer. Its storage does.

    using SaveListener = engine::Delegate<bool&>;
    void AddSaveListener(SaveListener listener) { _saveEvent.Add(std::move(listener)); }
    void RemoveSaveListener(const SaveListener& listener) { _saveEvent.Remove(listener); }
    using AsyncSaveListener = engine::Delegate<const std::function<void()>&, bool&>;
    void AddAsyncSaveListener(AsyncSaveListener listener) { _asyncSaveEvent.Add(std::move(listener)); }
    void RemoveAsyncSaveListener(const AsyncSaveListener& listener) { _asyncSaveEvent.Remove(listener); }

    /// Called on a new object: what a first start needs beyond the members' own defaults.
    virtual void WriteDefaults() {}
    /// The storage has loaded the object or given it its defaults.
    virtual void OnInitialized() {}

private:
    engine::Event<bool&> _saveEvent;
    engine::Event<const std::function<void()>&, bool&> _asyncSaveEvent;
};

/// A save object that remembers how urgently it must be written. The mark lives in memory only.
class AJsonSaveObjectDirty : public ASaveObject, public ISaveObjectDirty
{
public:
    AJsonSaveObjectDirty() = default;
    AJsonSaveObjectDirty(const AJsonSaveObjectDirty& other) : ASaveObject(other) {}
    AJsonSaveObjectDirty& operator=(const AJsonSaveObjectDirty&) { return *this; }

    void SetDirty(DirtyFlag flag) override;
    DirtyFlag GetDirtyFlag() const override { return _dirtyFlag; }
    void ClearDirty();

    /// Called with the object and the mark before the change.
    using DirtyFlagChangeListener = engine::Delegate<AJsonSaveObjectDirty&, DirtyFlag>;
    void AddDirtyFlagChangeListener(DirtyFlagChangeListener listener) { _onDirtyChange.Add(std::move(listener)); }
    void RemoveDirtyFlagChangeListener(const DirtyFlagChangeListener& listener) { _onDirtyChange.Remove(listener); }

private:
    void ChangeFlag(DirtyFlag flag);

    engine::Event<AJsonSaveObjectDirty&, DirtyFlag> _onDirtyChange;
    DirtyFlag _dirtyFlag = DirtyFlag::NoChange;
};

/// Every object with a mark is saved as JSON.
using ASaveObjectDirty = AJsonSaveObjectDirty;

} // namespace vexa
