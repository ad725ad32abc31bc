#include "meshes/MeshesTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "meshes/merging/MergedMesh.h"
#include "meshes/merging/MeshMerger.h"
#include "meshes/modifications/MeshModificationWrapper.h"

namespace vexa
{

void RegisterMeshesTypes(engine::TypeRegistry& types)
{
    types.Add<MeshMerger>("MeshMerger");
    types.Add<MergedMesh>("MergedMesh");
    types.Add<MeshModificationWrapper>("MeshModificationWrapper");
}

} // namespace vexa
