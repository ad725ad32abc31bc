#include "graphics/GraphicsTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "graphics/gallery/GalleryCamera.h"
#include "graphics/gallery/GalleryWorld.h"

namespace skarn
{

void RegisterGraphicsTypes(engine::TypeRegistry& types)
{
    types.Add<GalleryCamera>("GalleryCamera");
    types.Add<GalleryWorld>("GalleryWorld");
}

} // namespace skarn
