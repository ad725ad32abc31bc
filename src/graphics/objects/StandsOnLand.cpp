#include "graphics/objects/StandsOnLand.h"

#include "engine/object/SceneObject.h"

namespace skarn
{

void StandsOnLand::OnLateFrame()
{
    if (_placeVersion == GetTransform().Version())
        return;
    _placeVersion = GetTransform().Version();
    for (auto* renderer : GetSceneObject().GetComponentsInChildren<engine::ARenderer>(true))
        SetFoot(*renderer, GetTransform().Position());
}

} // namespace skarn
