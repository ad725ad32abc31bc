#include "core/Debug.h"

#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/graphics/DefaultMaterials.h"
#include "engine/graphics/Graphics.h"

#include <cmath>
#include <glm/geometric.hpp>

namespace vexa
{

namespace
{

/// The lines of this frame as two thin crossed ribbons each, so that they are seen from every side.
class Rays : public engine::IDrawn
{
public:
    Rays()
    {
        engine::Graphics::Get().Add(*this);
        engine::FrameLoop::Get().Add(engine::FrameStep::EndOfFrame, "Debug lines",
                                     [] { engine::Context::Get<Rays>().Clear(); });
    }
    ~Rays() override { engine::Graphics::Get().Remove(*this); }

    void Add(const glm::vec3& start, const glm::vec3& dir, const engine::Color& color)
    {
        if (!Visible || glm::length(dir) == 0)
            return;
        const glm::vec3 along = glm::normalize(dir);
        const glm::vec3 other = std::abs(along.y) < 0.9f ? glm::vec3(0, 1, 0) : glm::vec3(1, 0, 0);
        const glm::vec3 side = glm::normalize(glm::cross(along, other));
        constexpr float halfWidth = 0.01f;
        for (const glm::vec3& across : {side * halfWidth, glm::cross(along, side) * halfWidth})
        {
            const auto first = static_cast<std::uint32_t>(_vertices.size());
            _vertices.insert(_vertices.end(),
                             {start - across, start + across, start + dir + across, start + dir - across});
            for (const std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u})
                _indices.push_back(first + corner);
            _colors.insert(_colors.end(), 4, engine::Color32(color));
        }
    }

    void Draw(const engine::DrawView& view, engine::DrawList& list) override
    {
        if (!view.Camera || _vertices.empty())
            return;
        if (_mesh.Vertices().size() != _vertices.size())
        {
            _mesh.SetVertices(_vertices);
            _mesh.SetColors(_colors);
            _mesh.SetIndices(_indices);
        }
        list.Add({.Mesh = &_mesh, .Material = &engine::DefaultMaterials::Get().Sprite()});
    }

    void Clear()
    {
        _vertices.clear();
        _colors.clear();
        _indices.clear();
        _mesh.Clear();
    }

    bool Visible = false;

private:
    std::vector<glm::vec3> _vertices;
    std::vector<engine::Color32> _colors;
    std::vector<std::uint32_t> _indices;
    engine::Mesh _mesh;
};

} // namespace

void Debug::SetVisible(bool visible)
{
    engine::Context::Get<Rays>().Visible = visible;
}

void Debug::DrawRay(const glm::vec3& start, const glm::vec3& dir, const engine::Color& color)
{
    engine::Context::Get<Rays>().Add(start, dir, color);
}

} // namespace vexa
