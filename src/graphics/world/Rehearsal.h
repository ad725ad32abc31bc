#pragma once

#include "engine/graphics/MeshFilter.h"
#include "level/world/SkarnWorldLooks.h"
#include "meshes/merging/SubMesh.h"

namespace skarn
{

class SkarnWorldGraphics;

/// Draws a dot too small to be seen with everything that a wave will need. Drivers finish a shader when it is first
/// drawn with: without this the game would stand still in the player's first move.
class Rehearsal
{
public:
    explicit Rehearsal(SkarnWorldGraphics& world);
    Rehearsal(const Rehearsal&) = delete;
    /// Takes everything away again.
    void End();

private:
    SkarnWorldGraphics& _world;
    engine::Mesh _dot;
    std::vector<std::pair<MergedStates, vexa::MergedMeshID>> _land;
    std::vector<vexa::MergedMeshID> _shadows;
    engine::Ref<engine::SceneObject> _things;
};

} // namespace skarn
