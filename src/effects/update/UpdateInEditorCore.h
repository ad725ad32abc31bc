#pragma once

#include "engine/object/Component.h"

namespace pellmore
{

/// Which of the three passes of a frame calls `OnUpdate`.
enum class UpdateExecutionOrder
{
    OnBeforeUpdate,
    OnUpdate,
    OnAfterUpdate
};

/// Base of the components that change by themselves: `FastUpdate` calls them while they are enabled.
class UpdateInEditorCore : public engine::Component
{
protected:
    virtual bool RegisterOnBeforeUpdate() const { return false; }
    virtual bool RegisterOnUpdate() const { return true; }
    virtual bool RegisterOnAfterUpdate() const { return false; }
    virtual UpdateExecutionOrder OnUpdateExecutionOrder() const { return UpdateExecutionOrder::OnUpdate; }

    virtual void OnBeforeUpdate() {}
    virtual void OnUpdate() {}
    virtual void OnAfterUpdate() {}

    void OnEnabled() override;
    void OnDisabled() override;

    /// Seconds that the game has run, and that the last frame took.
    virtual float GetTime() const;
    virtual float GetDeltaTime() const;

private:
    void Unregister();
};

} // namespace pellmore
