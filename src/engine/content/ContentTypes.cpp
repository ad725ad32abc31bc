/*
 * Enters the asset and graph base classes as abstract, and NodeGraph as a concrete type.
 */
#include "engine/content/ContentTypes.h"

#include "engine/content/NodeGraph.h"
#include "engine/describe/TypeRegistry.h"

namespace engine
{

void RegisterContentTypes(TypeRegistry& types)
{
    types.AddAbstract<Asset>("Asset");
    types.AddAbstract<GraphNode>("GraphNode");
    types.Add<NodeGraph>("NodeGraph");
}

} // namespace engine
