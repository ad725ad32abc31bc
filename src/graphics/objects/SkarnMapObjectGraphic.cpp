#include "graphics/objects/SkarnMapObjectGraphic.h"

#include "graphics/world/SkarnWorldGraphics.h"

namespace skarn
{

void SkarnMapObjectGraphic::UpdateOnVisible(const vexa::IMapObject&)
{
    const auto* world = dynamic_cast<SkarnWorldGraphics*>(WorldGraphics.Get());
    if (!world || !ModelTransform())
        return;
    for (auto* renderer : ModelTransform()->GetSceneObject().GetComponents<engine::ARenderer>())
        renderer->SetSharedMaterial(world->Materials()[WaveMaterial::ObjectOwned]);
}

} // namespace skarn
