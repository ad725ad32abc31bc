#include "effects/update/UpdateInEditorCore.h"

#include "effects/update/FastUpdate.h"
#include "engine/base/Clock.h"

namespace pellmore
{

void UpdateInEditorCore::OnEnabled()
{
    // Enabled twice, it still stands there once, at the end.
    Unregister();
    if (RegisterOnBeforeUpdate())
        FastUpdate::AddOnBeforeUpdate({this, &UpdateInEditorCore::OnBeforeUpdate});
    if (RegisterOnUpdate())
    {
        const engine::Delegate<> update(this, &UpdateInEditorCore::OnUpdate);
        switch (OnUpdateExecutionOrder())
        {
        case UpdateExecutionOrder::OnBeforeUpdate:
            FastUpdate::AddOnBeforeUpdate(update);
            break;
        case UpdateExecutionOrder::OnUpdate:
            FastUpdate::AddOnUpdate(update);
            break;
        case UpdateExecutionOrder::OnAfterUpdate:
            FastUpdate::AddOnAfterUpdate(update);
            break;
        }
    }
    if (RegisterOnAfterUpdate())
        FastUpdate::AddOnAfterUpdate({this, &UpdateInEditorCore::OnAfterUpdate});
}

void UpdateInEditorCore::OnDisabled()
{
    Unregister();
}

void UpdateInEditorCore::Unregister()
{
    const engine::Delegate<> update(this, &UpdateInEditorCore::OnUpdate);
    FastUpdate::RemoveOnBeforeUpdate({this, &UpdateInEditorCore::OnBeforeUpdate});
    FastUpdate::RemoveOnBeforeUpdate(update);
    FastUpdate::RemoveOnUpdate(update);
    FastUpdate::RemoveOnAfterUpdate(update);
    FastUpdate::RemoveOnAfterUpdate({this, &UpdateInEditorCore::OnAfterUpdate});
}

float UpdateInEditorCore::GetTime() const
{
    return static_cast<float>(engine::Clock::Get().ScaledTime());
}

float UpdateInEditorCore::GetDeltaTime() const
{
    return engine::Clock::Get().DeltaTime();
}

} // namespace pellmore
