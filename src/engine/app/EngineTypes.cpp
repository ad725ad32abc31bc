#include "engine/app/EngineTypes.h"

#include "engine/audio/MusicPlayer.h"
#include "engine/content/Content.h"
#include "engine/content/ContentTypes.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/device/AdvertScreen.h"
#include "engine/graphics/GraphicsTypes.h"
#include "engine/graphics/Sprite.h"
#include "engine/motion/MotionTypes.h"
#include "engine/object/ObjectTypes.h"
#include "engine/text/Localize.h"
#include "engine/ui/UiTypes.h"

namespace engine
{

void RegisterEngineTypes(TypeRegistry& types)
{
    RegisterObjectTypes(types);
    RegisterContentTypes(types);
    RegisterMotionTypes(types);
    RegisterGraphicsTypes(types);
    RegisterUiTypes(types);
    types.Add<AdvertScreen>("AdvertScreen");
    types.Add<MusicPlayer>("MusicPlayer");
    types.Add<Localize>("Localize");
    types.Add<SetLanguage>("SetLanguage");

    AddGraphicsLoaders(Content::Get());
    Content::Get().AddFinder<Sprite>([](const std::string& name) { return Sprite::Find(name); });
}

} // namespace engine
