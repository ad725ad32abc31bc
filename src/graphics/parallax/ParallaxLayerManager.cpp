#include "graphics/parallax/ParallaxLayerManager.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{
namespace
{

void AddOnce(std::vector<IParallaxLayer*>& layers, IParallaxLayer& layer)
{
    if (std::ranges::find(layers, &layer) == layers.end())
        layers.push_back(&layer);
}

} // namespace

void ParallaxLayerManager::RegisterLayer(IParallaxLayer& layer)
{
    AddOnce(_layers, layer);
}

void ParallaxLayerManager::RegisterCamera(IParallaxLayer& camera)
{
    AddOnce(_cameras, camera);
}

void ParallaxLayerManager::OnFrame()
{
    _view.UsesSensors = UsesSensors;
    _view.UsesMouse = UsesMouse;
    const std::optional<glm::vec2> view = _view.Update();
    if (!view)
        return;
    _viewPosition = *view;
    for (IParallaxLayer* camera : _cameras)
        camera->UpdateLayer(_viewPosition);
    for (IParallaxLayer* layer : _layers)
        layer->UpdateLayer(_viewPosition);
}

void ParallaxLayerManager::Describe(engine::TypeDescription<ParallaxLayerManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("UsesSensors", &ParallaxLayerManager::UsesSensors);
    type.Field("UsesMouse", &ParallaxLayerManager::UsesMouse);
}

} // namespace skarn
