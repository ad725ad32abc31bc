#pragma once

#include "core/AServiceManager.h"
#include "engine/input/ViewDirection.h"
#include "graphics/parallax/IParallaxLayer.h"

namespace skarn
{

/// Tells all layers once a frame from where the player looks: the tilt of the device, or the mouse. Disabled, it leaves
/// them where they are.
class ParallaxLayerManager : public vexa::AServiceManager<ParallaxLayerManager>
{
public:
    bool UsesSensors = true;
    bool UsesMouse = true;

    /// A layer that is known already stays where it is in the order.
    void RegisterLayer(IParallaxLayer& layer);
    void UnregisterLayer(IParallaxLayer& layer) { std::erase(_layers, &layer); }
    /// Cameras turn before the layers move.
    void RegisterCamera(IParallaxLayer& camera);
    void UnregisterCamera(IParallaxLayer& camera) { std::erase(_cameras, &camera); }
    /// How the device is held now is straight ahead.
    void Recenter() { _view.Recenter(); }
    /// The last direction that the layers were told.
    glm::vec3 GetViewPosition() const { return {_viewPosition, 0}; }

    static void Describe(engine::TypeDescription<ParallaxLayerManager>& type);

private:
    void OnFrame() override;

    engine::ViewDirection _view;
    glm::vec2 _viewPosition{0};
    std::vector<IParallaxLayer*> _cameras;
    std::vector<IParallaxLayer*> _layers;
};

} // namespace skarn
