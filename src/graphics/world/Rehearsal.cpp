#include "graphics/world/Rehearsal.h"

#include "engine/graphics/MeshRenderer.h"
#include "graphics/world/SkarnWorldGraphics.h"
#include "meshes/modifications/MeshModifications.h"

#include <glm/ext/matrix_transform.hpp>

namespace skarn
{
namespace
{

/// Like that of a cell in this state: what a mesh is made of counts too.
std::shared_ptr<const vexa::IMeshModification> ModificationOf(MergedStates state)
{
    const glm::vec2 scale(1), offset(0);
    switch (state)
    {
    case MergedStates::Revealed:
        return std::make_shared<vexa::MeshUVModification>(scale, offset, 0);
    case MergedStates::Revealing:
        return std::make_shared<vexa::MeshUV1AndUV2Modification>(scale, offset);
    case MergedStates::Owned:
        return std::make_shared<vexa::MeshUVScaleModification>(scale, offset, 0);
    default:
        return std::make_shared<vexa::MeshUV123Modification>(scale, offset, 0.0f);
    }
}

} // namespace

Rehearsal::Rehearsal(SkarnWorldGraphics& world) : _world(world)
{
    _dot.SetVertices(std::vector(3, glm::vec3(0)));
    _dot.SetNormals(std::vector(3, glm::vec3(0, 1, 0)));
    _dot.SetColors(std::vector(3, engine::Color32(255, 255, 255, 255)));
    _dot.SetUv(0, std::vector(3, glm::vec2(0)));
    _dot.SetIndices({0, 1, 2});

    for (const MergedStates state : {MergedStates::Revealed, MergedStates::Revealing, MergedStates::ConvertingAdvanced,
                                     MergedStates::RevealConvertingAdvanced, MergedStates::Owned})
        for (const LandPart part : {LandPart::Top, LandPart::Wall})
            _land.emplace_back(state,
                               world.EnqueueMesh(state, part, nullptr, _dot, glm::mat4(1), ModificationOf(state)));
    const glm::mat4 small = glm::scale(glm::mat4(1), glm::vec3(0));
    for (const ShadowMergedStates state :
         {ShadowMergedStates::Revealed, ShadowMergedStates::Revealing, ShadowMergedStates::Hiding})
        _shadows.push_back(world.EnqueueShadow(state, small));
    _shadows.push_back(world.EnqueueSoftShadow(_dot, small));

    _things = &engine::SceneObject::Create("Rehearsal", &world.GetSceneObject());
    _things->AddComponent<engine::MeshFilter>().SharedMesh = &_dot;
    auto& renderer = _things->AddComponent<engine::MeshRenderer>();
    for (const WaveMaterial material :
         {WaveMaterial::Object, WaveMaterial::ObjectOwned, WaveMaterial::ObjectConvert, WaveMaterial::ObjectReveal,
          WaveMaterial::ObjectRevealConvert, WaveMaterial::WaterReveal})
        renderer.Materials.push_back(world.Materials()[material]);
}

void Rehearsal::End()
{
    for (const auto& [state, id] : _land)
        _world.EnqueueMeshDeletion(state, id);
    for (const vexa::MergedMeshID& id : _shadows)
        _world.EnqueueShadowDeletion(id);
    if (_things)
        engine::Destroy(_things.Get());
}

} // namespace skarn
