#include "graphics/parallax/AParallaxLayer.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "graphics/parallax/ParallaxLayerManager.h"

namespace skarn
{

void AParallaxLayer::OnEnabled()
{
    Initialize();
    if (auto* manager = vexa::AGame::Service<ParallaxLayerManager>())
        manager->RegisterLayer(*this);
}

void AParallaxLayer::OnDisabled()
{
    if (auto* manager = vexa::AGame::Service<ParallaxLayerManager>())
        manager->UnregisterLayer(*this);
}

float AParallaxLayer::Reach()
{
    return engine::Screen::Get().Density() / 100;
}

void AParallaxLayer::Describe(engine::TypeDescription<AParallaxLayer>& type)
{
    type.Property("Depth", &AParallaxLayer::Depth, &AParallaxLayer::SetDepth);
    type.Field("DepthFactor", &AParallaxLayer::DepthFactor);
}

} // namespace skarn
