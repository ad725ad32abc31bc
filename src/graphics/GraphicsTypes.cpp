#include "graphics/GraphicsTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "graphics/gallery/GalleryWorld.h"

namespace skarn
{

void RegisterGraphicsTypes(engine::TypeRegistry& types)
{
    types.Add<GalleryWorld>("GalleryWorld");
}

} // namespace skarn
