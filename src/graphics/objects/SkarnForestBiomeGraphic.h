#pragma once

#include "graphics/objects/SkarnMapObjectBiomeGraphic.h"

namespace engine
{
class Random;
}

namespace skarn
{

/// A forest of trees that stand at random around the middle of a cell. They are merged with the land that they grow on,
/// and take its colours when it is won.
class SkarnForestBiomeGraphic : public SkarnMapObjectBiomeGraphic
{
public:
    struct TreeParams
    {
        std::vector<glm::vec3> Positions;
        std::vector<glm::vec3> Scales;
        int Count = 0;
    };

    using SkarnMapObjectBiomeGraphic::SkarnMapObjectBiomeGraphic;

    /// Fewer when there is no room for all of them. `radiusRange` is from the middle; no two are nearer to each other
    /// than their sizes times `treeRadius`, and `separation`.
    static TreeParams GetRandomTrees(int count, const glm::vec2& radiusRange, float treeRadius, float separation,
                                     int maxTries, engine::Random& random);

protected:
    void CreateNewGraphic(const vexa::IMapObject& mapObject) override;
    void UpdateOnVisible(const vexa::IMapObject& mapObject) override {}
};

} // namespace skarn
