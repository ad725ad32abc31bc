#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/Mesh.h"
#include "engine/object/Component.h"

namespace engine
{

/// Says which mesh the renderer beside it draws.
class MeshFilter : public Component
{
public:
    Ref<Mesh> SharedMesh;

    /// A copy of the mesh that only this filter shows; made when first asked for.
    Mesh& OwnMesh();

    static void Describe(TypeDescription<MeshFilter>& type);

private:
    std::unique_ptr<Mesh> _ownMesh;
};

} // namespace engine
