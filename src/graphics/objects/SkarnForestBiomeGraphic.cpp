#include "graphics/objects/SkarnForestBiomeGraphic.h"

#include "engine/base/Random.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshFilter.h"
#include "foundation/helpers/MathHelper.h"
#include "graphics/cells/SkarnCellGraphics.h"
#include "graphics/ground/SoftShadows.h"
#include "graphics/world/SkarnWorldGraphics.h"

#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace skarn
{
namespace
{

float Draw(engine::Random& random, float from, float to)
{
    return from + (to - from) * static_cast<float>(random.NextDouble());
}

} // namespace

SkarnForestBiomeGraphic::TreeParams SkarnForestBiomeGraphic::GetRandomTrees(int count, const glm::vec2& radiusRange,
                                                                            float treeRadius, float separation,
                                                                            int maxTries, engine::Random& random)
{
    TreeParams trees;
    const auto hasRoom = [&](const glm::vec3& position, const glm::vec3& scale)
    {
        for (std::size_t i = 0; i < trees.Positions.size(); ++i)
            if (glm::distance(position, trees.Positions[i]) < (scale.x + trees.Scales[i].x) * treeRadius + separation)
                return false;
        return true;
    };
    for (int pass = 0; pass < maxTries && trees.Count < count; ++pass)
    {
        // Each eighth of the ring once, in any order.
        for (const std::int32_t sector : vexa::RandomIndexEnumerable(8, random))
        {
            const float tall = Draw(random, 1, 2), wide = Draw(random, 1, 2), from = 45 * static_cast<float>(sector);
            const float angle = glm::radians(Draw(random, from, from + 45));
            const float away = Draw(random, radiusRange.x, radiusRange.y);
            const glm::vec3 position(std::cos(angle) * away, 0, std::sin(angle) * away), scale(wide, tall, wide);
            if (!hasRoom(position, scale))
                continue;
            trees.Positions.push_back(position);
            trees.Scales.push_back(scale);
            if (++trees.Count == count)
                break;
        }
    }
    return trees;
}

void SkarnForestBiomeGraphic::CreateNewGraphic(const vexa::IMapObject& mapObject)
{
    const auto* preset = dynamic_cast<const vexa::ISingleTemplateBiomeGraphic*>(mapObject.Preset());
    const auto* record = dynamic_cast<const vexa::ForestPersistentData*>(mapObject.PersistentData());
    SkarnCellGraphics* cell = CellGraphicsOf(mapObject);
    if (!preset || !record || !cell)
        return;
    // Says where the forest is, and whether it is seen; the cell draws it.
    const auto& visual = dynamic_cast<const vexa::IVisualMapEntity&>(mapObject);
    engine::SceneObject& model = engine::SceneObject::Create("Forest", World().GetParentTransform(visual));
    model.GetTransform().SetPosition(mapObject.GetPosition());
    SetModelTransform(&model.GetTransform());

    const engine::SceneObject* tree = preset->GetTemplate(GetBiome(mapObject));
    const auto* filter = tree ? tree->GetComponent<engine::MeshFilter>() : nullptr;
    if (!filter || !filter->SharedMesh)
        return;
    const vexa::Position2D at = cell->TargetCell()->OffsetCoord();
    engine::Random random(at.x * 1009 + at.y);
    const TreeParams trees = GetRandomTrees(record->Count, World().TreeRing, 0.5f, 0, 30, random);
    engine::MeshBuilder forest;
    SoftShadows shadows;
    for (std::size_t i = 0; i < trees.Positions.size(); ++i)
    {
        const glm::mat4 turned = glm::rotate(glm::translate(glm::mat4(1), trees.Positions[i]),
                                             glm::radians(Draw(random, 0, 360)), {0, 1, 0});
        forest.Add(*filter->SharedMesh, glm::scale(turned, trees.Scales[i]));
        shadows.Add(trees.Positions[i], 1.8f * trees.Scales[i].x, 1.15f * trees.Scales[i].x);
    }
    auto mesh = std::make_shared<engine::Mesh>("Forest");
    forest.MoveTo(*mesh);
    cell->SetTrees(std::move(mesh), shadows.Make());
}

} // namespace skarn
