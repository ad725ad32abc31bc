#include "graphics/effects/CrestGlow.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/Shader.h"
#include "engine/object/SceneObject.h"
#include "graphics/cells/SkarnCellGraphics.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace skarn
{

void CrestGlow::Describe(engine::TypeDescription<CrestGlow>& type)
{
    type.Field("World", &CrestGlow::World);
    type.Field("ShaftMaterial", &CrestGlow::ShaftMaterial);
    type.Field("Sparks", &CrestGlow::Sparks);
    type.Field("SparksPerCell", &CrestGlow::SparksPerCell);
}

void CrestGlow::OnCreated()
{
    GetSceneObject().AddComponent<engine::MeshFilter>().SharedMesh = &_shafts;
    _renderer = &GetSceneObject().AddComponent<engine::MeshRenderer>();
    _renderer->SetSharedMaterial(ShaftMaterial);
}

void CrestGlow::MakeShafts()
{
    // Six sides for each cell. The shader puts them over the land, as high as it shines, or leaves them out.
    std::vector<glm::vec3> corners;
    std::vector<glm::vec2> heights, middles;
    std::vector<std::uint32_t> indices;
    for (const SkarnCellGraphics* cell : World->HexCellGraphics())
    {
        const glm::vec3& middle = cell->GetTransform().LocalPosition();
        const auto first = static_cast<std::uint32_t>(corners.size());
        for (const float up : {0.0f, 1.0f})
            for (int k = 0; k < 6; ++k)
            {
                const float angle = glm::radians(static_cast<float>(k) * 60), away = 0.93f + up * 0.1f;
                corners.emplace_back(std::cos(angle) * away, 0, std::sin(angle) * away);
                heights.emplace_back(0, up);
                middles.emplace_back(middle.x, middle.z);
            }
        for (std::uint32_t k = 0; k < 6; ++k)
        {
            const std::uint32_t a = first + k, b = first + (k + 1) % 6;
            indices.insert(indices.end(), {a, a + 6, b + 6, a, b + 6, b});
        }
    }
    _shafts.SetVertices(std::move(corners));
    _shafts.SetUv(0, std::move(heights));
    _shafts.SetUv(1, std::move(middles));
    _shafts.SetIndices(std::move(indices));
    _cells = World->HexCellGraphics().size();
}

void CrestGlow::LetSparksFly(float from, float to)
{
    const glm::vec2& center = World->CurrentAnimationCenter();
    for (const SkarnCellGraphics* cell : World->HexCellGraphics())
    {
        const glm::vec3& at = cell->GetTransform().LocalPosition();
        const float away = glm::distance(glm::vec2(at.x, at.z), center);
        if (away < from || away >= to || !cell->IsLifted())
            continue;
        const glm::vec3 top(at.x, cell->SurfaceHeight() + World->ConvertWaveHeight, at.z);
        Sparks->Emit({.Position = Sparks->GetTransform().InverseTransformPoint(top), .KeepsShape = true},
                     SparksPerCell);
    }
}

void CrestGlow::OnLateFrame()
{
    if (!World)
        return;
    const float radius = World->ShownRadius();
    if (Sparks && World->IsLandMoving() && World->CurrentCrest() > 0)
        LetSparksFly(_radius, radius);
    _radius = radius;
    const glm::vec2& center = World->CurrentAnimationCenter();
    engine::Shader::Globals().SetVector("_CrestAt", {center.x, center.y, _radius, 0});

    _renderer->SetEnabled(World->IsLandMoving());
    if (_renderer->Enabled() && _cells != World->HexCellGraphics().size())
        MakeShafts();
}

} // namespace skarn
