#include "engine/graphics/MeshFilter.h"

namespace engine
{

Mesh& MeshFilter::OwnMesh()
{
    if (!_ownMesh || SharedMesh != _ownMesh.get())
    {
        auto own = SharedMesh ? SharedMesh->Copy() : std::make_unique<Mesh>();
        _ownMesh = std::move(own);
        SharedMesh = _ownMesh.get();
    }
    return *_ownMesh;
}

} // namespace engine
