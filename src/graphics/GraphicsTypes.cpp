#include "graphics/GraphicsTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "graphics/effects/CrestGlow.h"
#include "graphics/effects/GroundDusk.h"
#include "graphics/effects/LightAnimation.h"
#include "graphics/effects/OnClickParticles.h"
#include "graphics/gallery/GalleryCamera.h"
#include "graphics/gallery/GalleryWorld.h"
#include "graphics/objects/SkarnObjectGraphicWrapper.h"
#include "graphics/objects/StandsOnLand.h"
#include "graphics/parallax/Parallax2DLayer.h"
#include "graphics/parallax/Parallax3DObject.h"
#include "graphics/parallax/ParallaxLayerManager.h"
#include "graphics/parallax/ParallaxManager.h"
#include "graphics/parallax/RelativeParallaxCamera.h"
#include "graphics/world/SkarnWorldGraphics.h"

namespace skarn
{

void RegisterGraphicsTypes(engine::TypeRegistry& types)
{
    types.Add<SkarnWorldGraphics>("SkarnWorldGraphics");
    types.Add<GrowthSettings>("GrowthSettings");
    types.Add<SkarnObjectGraphicWrapper>("SkarnObjectGraphicWrapper");
    types.Add<SkarnActivatableObjectGraphicWrapper>("SkarnActivatableObjectGraphicWrapper");
    types.Add<StandsOnLand>("StandsOnLand");
    types.Add<CrestGlow>("CrestGlow");
    types.Add<GroundDusk>("GroundDusk");
    types.Add<LightAnimation>("LightAnimation");
    types.Add<OnClickParticles>("OnClickParticles");
    types.AddAbstract<AParallaxLayer>("AParallaxLayer");
    types.AddEnum<ParallaxControlType>("ParallaxControlType", {{"CreateParent", ParallaxControlType::CreateParent},
                                                               {"CreateChild", ParallaxControlType::CreateChild},
                                                               {"Manual", ParallaxControlType::Manual}});
    types.Add<Parallax2DLayer>("Parallax2DLayer");
    types.Add<Parallax3DObject>("Parallax3DObject");
    types.Add<ParallaxLayerManager>("ParallaxLayerManager");
    types.Add<ParallaxManager>("ParallaxManager");
    types.Add<RelativeParallaxCamera>("RelativeParallaxCamera");
    types.Add<RelativeParallaxInvertedCamera>("RelativeParallaxInvertedCamera");
    types.Add<MainCameraSharedRef>("MainCameraSharedRef");
    types.Add<MainCameraRegistration>("MainCameraRegistration");
    types.Add<GalleryCamera>("GalleryCamera");
    types.Add<GalleryWorld>("GalleryWorld");
}

} // namespace skarn
