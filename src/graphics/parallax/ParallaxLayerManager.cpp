#include "graphics/parallax/ParallaxLayerManager.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

void ParallaxLayerManager::RegisterLayer(IParallaxLayer& layer)
{
    if (std::ranges::find(_layers, &layer) == _layers.end())
        _layers.push_back(&layer);
}

void ParallaxLayerManager::OnFrame()
{
    _view.UsesSensors = UsesSensors;
    _view.UsesMouse = UsesMouse;
    const std::optional<glm::vec2> view = _view.Update();
    if (!view)
        return;
    _viewPosition = *view;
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
