#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"
#include "graphics/parallax/IParallaxLayer.h"

namespace skarn
{

/// A layer that moves while it is enabled. The deeper, the further.
class AParallaxLayer : public engine::Component, public IParallaxLayer
{
public:
    /// Left and right, up and down, compared to `Depth`.
    glm::vec2 DepthFactor{1};

    virtual float Depth() const { return _depth; }
    virtual void SetDepth(float depth) { _depth = depth; }

    static void Describe(engine::TypeDescription<AParallaxLayer>& type);

protected:
    virtual void Initialize() {}
    void OnEnabled() override;
    void OnDisabled() override;

    /// How far a layer of depth 1 moves at the most: the same on every screen, as the player's eye measures it.
    static float Reach();

private:
    float _depth = 0;
};

} // namespace skarn
