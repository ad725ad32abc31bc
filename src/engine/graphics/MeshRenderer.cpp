#include "engine/graphics/MeshRenderer.h"

#include "engine/graphics/MeshFilter.h"
#include "engine/object/SceneObject.h"

namespace engine
{

void MeshRenderer::Collect(const DrawView& view, DrawList& list)
{
    if (!_filter)
        _filter = GetSceneObject().GetComponent<MeshFilter>();
    if (_filter && _filter->SharedMesh)
        Add(list, Call(view, *_filter->SharedMesh, GetTransform().LocalToWorld()));
}

} // namespace engine
