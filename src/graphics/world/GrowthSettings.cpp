#include "graphics/world/GrowthSettings.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshFilter.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/trigonometric.hpp>

namespace skarn
{
namespace
{

float Draw(engine::Random& random, const glm::vec2& range)
{
    return range.x + (range.y - range.x) * static_cast<float>(random.NextDouble());
}

} // namespace

void GrowthSettings::Plant::Describe(engine::TypeDescription<Plant>& type)
{
    type.Field("Template", &Plant::Template);
    type.Field("Count", &Plant::Count);
    type.Field("Away", &Plant::Away);
    type.Field("Turn", &Plant::Turn);
    type.Field("Scale", &Plant::Scale);
}

void GrowthSettings::BiomeGrowth::Describe(engine::TypeDescription<BiomeGrowth>& type)
{
    type.Field("Biome", &BiomeGrowth::Biome);
    type.Field("Plants", &BiomeGrowth::Plants);
}

void GrowthSettings::Describe(engine::TypeDescription<GrowthSettings>& type)
{
    type.Field("Biomes", &GrowthSettings::Biomes);
    type.Field("Arrangements", &GrowthSettings::Arrangements);
}

const engine::Mesh* GrowthSettings::MeshFor(const vexa::BiomeTilePreset* biome, int place) const
{
    const auto growth =
        std::ranges::find_if(Biomes, [&](const BiomeGrowth& one)
                             { return biome ? one.Biome && one.Biome->Name() == biome->Name() : !one.Biome; });
    if (growth == Biomes.end())
        return nullptr;
    const int number = ((place % Arrangements) + Arrangements) % Arrangements;
    auto& mesh = _meshes[{&*growth, number}];
    if (!mesh)
        mesh = Arrange(*growth, number);
    return mesh->Vertices().empty() ? nullptr : mesh.get();
}

std::unique_ptr<engine::Mesh> GrowthSettings::Arrange(const BiomeGrowth& growth, int number) const
{
    engine::Random random(number + 1);
    std::vector<const Plant*> plants;
    for (const Plant& plant : growth.Plants)
        plants.insert(plants.end(), static_cast<std::size_t>(plant.Count + Draw(random, {0, 1})), &plant);

    engine::MeshBuilder all;
    float angle = Draw(random, {0, 360});
    for (const Plant* plant : plants)
    {
        angle += 360 / static_cast<float>(plants.size()) * Draw(random, {0.8f, 1.2f});
        const float away = Draw(random, plant->Away), turned = glm::radians(angle);
        const glm::vec3 at(std::cos(turned) * away, 0, std::sin(turned) * away);
        const glm::quat turn =
            engine::Transform::FromEulerAngles({0, 180 + Draw(random, {-plant->Turn, plant->Turn}), 0});
        const auto* filter = plant->Template ? plant->Template->GetComponent<engine::MeshFilter>() : nullptr;
        if (filter && filter->SharedMesh)
            all.Add(*filter->SharedMesh, glm::scale(glm::translate(glm::mat4(1), at) * glm::mat4_cast(turn),
                                                    glm::vec3(Draw(random, plant->Scale))));
    }
    auto mesh = std::make_unique<engine::Mesh>("Growth");
    all.MoveTo(*mesh);
    return mesh;
}

} // namespace skarn
