#pragma once

#include "engine/base/Rect.h"
#include "engine/graphics/LayerMask.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"

#include <cstdint>
#include <glm/geometric.hpp>
#include <optional>

namespace engine
{

class Camera;

/// One thing to draw, as plain data: tests read it without a GPU.
struct DrawCall
{
    const engine::Mesh* Mesh = nullptr;
    const engine::Material* Material = nullptr;
    /// Read as "_MainTex" instead of the material's; may be null. It also spares a property block.
    const engine::Texture* Texture = nullptr;
    /// Laid over the material's values; may be null. Must live until the list is drawn.
    const PropertyBlock* Overrides = nullptr;
    glm::mat4 LocalToWorld{1};
    /// Of the shader.
    int Pass = 0;
    /// Part of the mesh's index list; all of it when the count is negative.
    int FirstIndex = 0;
    int IndexCount = -1;
    /// Lower is drawn first within one queue.
    int Order = 0;
    /// From the camera; decides among equal orders. Equal ones stay in the order of adding.
    float Distance = 0;
    /// In pixels of what is drawn into, from its lower left corner.
    std::optional<Rect> Scissor;
    /// Its shader only needs world positions: neighbours in the order of drawing with the same look are joined.
    bool Joins = false;
};

/// What a picture is seen through.
struct DrawView
{
    glm::mat4 WorldToView{1};
    glm::mat4 Projection{1};
    glm::vec3 Eye{0};
    glm::vec3 Right{1, 0, 0};
    glm::vec3 Up{0, 1, 0};
    glm::vec3 Forward{0, 0, 1};
    /// In pixels of what is drawn into.
    Rect Viewport;
    LayerMask Layers;
    /// Null for the overlay: there one unit is one pixel and (0, 0) is the lower left corner.
    const engine::Camera* Camera = nullptr;

    float DistanceTo(const glm::vec3& point) const { return glm::dot(point - Eye, Forward); }
};

/// The calls of one picture.
class DrawList
{
public:
    /// Calls without a mesh, material or shader are left out.
    void Add(const DrawCall& call);
    /// Joins small neighbours into one mesh, which lives as long as the list.
    void Join();
    /// By queue, then order, then distance: near to far, and from RenderQueue::Transparent on far to near.
    void Sort();
    void Clear() { _calls.clear(); }
    const std::vector<DrawCall>& Calls() const { return _calls; }

private:
    std::vector<DrawCall> _calls;
    std::vector<std::unique_ptr<engine::Mesh>> _joined;
};

/// Whatever puts something into pictures: renderers, canvases. Register it with `Graphics`.
class IDrawn
{
public:
    virtual ~IDrawn() = default;
    /// Called for every picture. Look at `view.Layers` and `view.Camera` for whether you belong into it.
    virtual void Draw(const DrawView& view, DrawList& list) = 0;
};

} // namespace engine
