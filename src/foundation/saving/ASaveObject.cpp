#include "foundation/saving/ASaveObject.h"

#include <utility>

namespace vexa
{

bool ASaveObject::Save()
{
    bool saved = false;
    _saveEvent.Dispatch(saved);
    return saved;
}

bool ASaveObject::SaveAsync(const std::function<void()>& onSaved)
{
    bool started = false;
    _asyncSaveEvent.Dispatch(onSaved, started);
    return started;
}

void AJsonSaveObjectDirty::SetDirty(DirtyFlag flag)
{
    if (flag > _dirtyFlag)
        ChangeFlag(flag);
}

void AJsonSaveObjectDirty::ClearDirty()
{
    if (_dirtyFlag != DirtyFlag::NoChange)
        ChangeFlag(DirtyFlag::NoChange);
}

void AJsonSaveObjectDirty::ChangeFlag(DirtyFlag flag)
{
    _onDirtyChange.Dispatch(*this, std::exchange(_dirtyFlag, flag));
}

} // namespace vexa
