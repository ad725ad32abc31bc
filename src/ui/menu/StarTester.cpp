#include "ui/menu/StarTester.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/object/SceneObject.h"
#include "foundation/helpers/MathHelper.h"

#include <cmath>

namespace skarn
{

void StarTester::OnCreated()
{
    if (AutoGenerate)
        GenerateStars(Count, MinSize, MaxSize, static_cast<float>(ReferenceDensity), 3);
}

void StarTester::GenerateStars(int count, int minSize, int maxSize, float referenceDensity, float radius)
{
    const float density = engine::Screen::Get().Density();
    const float scale = density < 1 ? 1 : density / referenceDensity;
    const auto pixels = [scale](int size) { return static_cast<int>(std::ceil(scale * static_cast<float>(size))); };
    engine::Random own(Seed);
    engine::Random& random = Seed == 0 ? vexa::MathHelper::SharedRandom() : own;

    std::vector<glm::vec3> vertices, normals;
    std::vector<engine::Color32> colors;
    std::vector<std::uint32_t> triangles;
    for (int star = 0; star < count; ++star)
    {
        const glm::vec3 center = vexa::MathHelper::NextSphericalRandom(random) * radius;
        const auto size = static_cast<float>(random.Next(pixels(minSize), pixels(maxSize)));
        const auto first = static_cast<std::uint32_t>(vertices.size());
        for (const glm::vec3& corner :
             {glm::vec3(0, size, 0), glm::vec3(size, 0, 0), glm::vec3(0, -size, 0), glm::vec3(-size, 0, 0)})
            vertices.push_back(corner);
        normals.insert(normals.end(), 4, center);
        const engine::Color color{0.4f * static_cast<float>(random.NextDouble()),
                                  static_cast<float>(random.NextDouble()), 0, 0};
        colors.insert(colors.end(), 4, engine::Color32(color));
        for (const std::uint32_t corner : {0u, 1u, 2u, 2u, 3u, 0u})
            triangles.push_back(first + corner);
    }
    _mesh.SetVertices(std::move(vertices));
    _mesh.SetNormals(std::move(normals));
    _mesh.SetColors(std::move(colors));
    _mesh.SetIndices(std::move(triangles));
    if (auto* filter = GetSceneObject().GetComponent<engine::MeshFilter>())
        filter->SharedMesh = &_mesh;
}

void StarTester::Describe(engine::TypeDescription<StarTester>& type)
{
    type.Field("AutoGenerate", &StarTester::AutoGenerate);
    type.Field("Count", &StarTester::Count);
    type.Field("MinSize", &StarTester::MinSize);
    type.Field("MaxSize", &StarTester::MaxSize);
    type.Field("ReferenceDensity", &StarTester::ReferenceDensity);
    type.Field("Seed", &StarTester::Seed);
}

} // namespace skarn
