#include "ui/UiTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "ui/gallery/GalleryControls.h"
#include "ui/helpers/Random2DStars.h"
#include "ui/menu/SkarnMenuScreenController.h"
#include "ui/screens/MenuPageController.h"

namespace skarn
{

void RegisterGameUiTypes(engine::TypeRegistry& types)
{
    types.Add<GalleryControls>("GalleryControls");
    types.Add<MenuPageController>("MenuPageController");
    types.Add<Random2DStars>("Random2DStars");
    types.Add<SkarnMenuScreenController>("SkarnMenuScreenController");
    types.Add<WorldSelectIcon>("WorldSelectIcon");
    types.Add<WorldSelector>("WorldSelector");
}

} // namespace skarn
