#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/ARenderer.h"

namespace skarn
{

/// On a model of many parts that moves about: the waves lift all of them with the land under its foot.
class StandsOnLand : public engine::Component
{
public:
    static void SetFoot(engine::ARenderer& renderer, const glm::vec3& foot)
    {
        renderer.Properties().SetVector("_Foot", {foot.x, foot.z, 0, 1});
    }

    static void Describe(engine::TypeDescription<StandsOnLand>& type) {}

private:
    void OnLateFrame() override;

    std::uint32_t _placeVersion = 0;
};

} // namespace skarn
