#include "graphics/effects/GroundDusk.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Shader.h"
#include "engine/object/SceneObject.h"
#include "graphics/cells/SkarnCellGraphics.h"
#include "graphics/ground/Hexagons.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace skarn
{
namespace
{

/// In a cell radius.
constexpr float PixelsPerRadius = 3;

} // namespace

void GroundDusk::Describe(engine::TypeDescription<GroundDusk>& type)
{
    type.Field("World", &GroundDusk::World);
    type.Field("Material", &GroundDusk::Material);
    type.Field("Height", &GroundDusk::Height);
    type.Field("Reach", &GroundDusk::Reach);
    type.Field("FadeTime", &GroundDusk::FadeTime);
}

void GroundDusk::OnCreated()
{
    _dark.SetIsColor(false);
    GetSceneObject().AddComponent<engine::MeshFilter>().SharedMesh = &_floor;
    GetSceneObject().AddComponent<engine::MeshRenderer>().SetSharedMaterial(Material);
    engine::Shader::Globals().SetTexture("_Dusk", &_dark);
}

void GroundDusk::OnLateFrame()
{
    if (!World)
        return;
    if (_groundVersion != World->Ground().Version())
    {
        _groundVersion = World->Ground().Version();
        std::vector<glm::ivec2> known;
        for (const SkarnCellGraphics* cell : World->HexCellGraphics())
            if (const SkarnHexCell* target = cell->TargetCell(); target && target->IsRevealed())
                known.emplace_back(target->OffsetCoord().x, target->OffsetCoord().y);
        if (known != _known)
        {
            const bool isFirst = _known.empty();
            _known = std::move(known);
            Draw();
            _faded = isFirst ? 1.0f : 0.0f;
        }
    }
    if (_faded < 1)
        _faded = std::min(_faded + engine::Clock::Get().DeltaTime() / std::max(FadeTime, 0.01f), 1.0f);
    engine::Shader::Globals().SetFloat("_DuskFaded", hexagons::Smoothstep(0, 1, _faded));
}

void GroundDusk::Draw()
{
    const float radius = World->Ground().CellRadius();
    if (_dark.Width() == 0)
    {
        // Around the whole map, seen or not.
        glm::vec2 low(1e9f), high(-1e9f);
        for (const SkarnCellGraphics* cell : World->HexCellGraphics())
        {
            const glm::vec3& at = cell->GetTransform().LocalPosition();
            low = glm::min(low, glm::vec2(at.x, at.z) / radius - Reach.y);
            high = glm::max(high, glm::vec2(at.x, at.z) / radius + Reach.y);
        }
        const glm::ivec2 size = glm::ivec2((high - low) * PixelsPerRadius) + 1;
        _dark.Resize(size.x, size.y);
        high = low + glm::vec2(size) / PixelsPerRadius;
        engine::Shader::Globals().SetVector("_DuskArea", {low, high - low});
        const auto corner = [&](float x, float z) { return glm::vec3(x, 0, z) * radius + glm::vec3(0, Height, 0); };
        _floor.SetVertices(
            {corner(low.x, low.y), corner(low.x, high.y), corner(high.x, high.y), corner(high.x, low.y)});
        _floor.SetUv(0, {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
        _floor.SetIndices({0, 1, 2, 0, 2, 3});
    }

    // Each cell darkens what lies in its reach.
    engine::Bitmap next(_dark.Width(), _dark.Height());
    for (int y = 0; y < next.Height; ++y)
        for (int x = 0; x < next.Width; ++x)
        {
            const engine::Color32& before = _dark.Pixels().At(x, y);
            const float faded = _faded;
            next.At(x, y) = {
                static_cast<std::uint8_t>(glm::mix(static_cast<float>(before.r), static_cast<float>(before.g), faded)),
                0, 0, 255};
        }
    const glm::vec2 low = glm::vec2(_floor.Vertices()[0].x, _floor.Vertices()[0].z) / radius;
    for (const glm::ivec2& cell : _known)
    {
        const glm::vec2 middle = (hexagons::MiddleOf(cell) - low) * PixelsPerRadius;
        const float reach = Reach.y * PixelsPerRadius;
        const glm::ivec2 from = glm::max(glm::ivec2(middle - reach), 0),
                         to = glm::min(glm::ivec2(middle + reach) + 1, glm::ivec2(next.Width, next.Height) - 1);
        for (int y = from.y; y <= to.y; ++y)
            for (int x = from.x; x <= to.x; ++x)
            {
                const float away = glm::distance(glm::vec2(x, y) + 0.5f, middle) / PixelsPerRadius;
                const float dark = 1 - hexagons::Smoothstep(Reach.x, Reach.y, away);
                std::uint8_t& green = next.At(x, y).g;
                green = std::max(green, static_cast<std::uint8_t>(dark * 255));
            }
    }
    _dark.SetPixels(std::move(next));
}

} // namespace skarn
