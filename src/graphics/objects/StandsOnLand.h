#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/ARenderer.h"

#include <glm/vec2.hpp>
#include <memory>

namespace skarn
{

/// On a model of many parts that moves about: the waves lift all of them with the land under its foot, where its shadow
/// lies too.
class StandsOnLand : public engine::Component
{
public:
    engine::Ref<engine::Material> ShadowMaterial;
    /// Length and width.
    glm::vec2 ShadowSize{7.5f, 4.6f};

    static void SetFoot(engine::ARenderer& renderer, const glm::vec3& foot)
    {
        renderer.Properties().SetVector("_Foot", {foot.x, foot.z, 0, 1});
    }

    static void Describe(engine::TypeDescription<StandsOnLand>& type);

private:
    void OnStarted() override;
    void OnLateFrame() override;

    std::uint32_t _placeVersion = 0;
    std::shared_ptr<engine::Mesh> _shadow;
};

} // namespace skarn
