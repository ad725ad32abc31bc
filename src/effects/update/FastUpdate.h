#pragma once

#include "engine/base/Signal.h"

namespace pellmore
{

/// Calls all effects of a frame, in three passes: before, update, after. One engine call drives hundreds of them.
class FastUpdate
{
public:
    FastUpdate();

    static void AddOnBeforeUpdate(engine::Delegate<> callback) { Get()._onBeforeUpdate.Add(std::move(callback)); }
    static void AddOnUpdate(engine::Delegate<> callback) { Get()._onUpdate.Add(std::move(callback)); }
    static void AddOnAfterUpdate(engine::Delegate<> callback) { Get()._onAfterUpdate.Add(std::move(callback)); }

    // Each takes the newest of the equal ones away, if there is one.

    static void RemoveOnBeforeUpdate(const engine::Delegate<>& callback) { Get()._onBeforeUpdate.Remove(callback); }
    static void RemoveOnUpdate(const engine::Delegate<>& callback) { Get()._onUpdate.Remove(callback); }
    static void RemoveOnAfterUpdate(const engine::Delegate<>& callback) { Get()._onAfterUpdate.Remove(callback); }

private:
    static FastUpdate& Get();
    void Run();

    engine::Event<> _onBeforeUpdate;
    engine::Event<> _onUpdate;
    engine::Event<> _onAfterUpdate;
};

} // namespace pellmore
