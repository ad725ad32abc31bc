#pragma once

namespace vexa
{

/// How soon a change must reach the file. The order is the order of urgency.
enum class DirtyFlag
{
    NoChange,
    Manual,             ///< Written by an explicit save or together with a more urgent change.
    OnApplicationPause, ///< When the application goes to the background or quits.
    WithinOneSecond,    ///< A second of changes becomes one write.
    OnEndOfFrame,
    Immediate
};

/// Something that is saved and can be told that it has changed.
class ISaveObjectDirty
{
public:
    virtual ~ISaveObjectDirty() = default;
    /// A mark only ever makes the write more urgent; one that is no more urgent than the last changes nothing.
    virtual void SetDirty(DirtyFlag flag) = 0;
    virtual DirtyFlag GetDirtyFlag() const = 0;
};

} // namespace vexa
