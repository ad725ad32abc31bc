#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/ui/GraphicMesh.h"

#include <functional>
#include <vector>

namespace engine
{

class Canvas;
class Graphic;
class RectTransform;
class SceneObject;

/// What a mask leaves visible, in the space of the canvas.
struct CanvasClip
{
    RectTransform* Area = nullptr;
    /// The graphic whose picture is the mask; null for a plain rectangle.
    Graphic* Shape = nullptr;
    /// The clip around this one; -1 for none.
    int Outer = -1;

    /// What is left after all of them, convex and in the order of the clock. Nothing is visible when it is empty.
    std::vector<glm::vec2> Corners;
    bool IsUpright = true;
    Rect Bounds;
};

/// What a canvas draws, as plain data: one mesh, and runs of it with their textures. Only what changed is made anew.
class CanvasPicture
{
public:
    explicit CanvasPicture(Canvas& canvas) : _canvas(canvas) {}

    /// A run of triangles with one look, or the place of a canvas that lies in this one.
    struct Batch
    {
        Ref<Texture> Picture;
        Ref<Texture> Letters;
        Ref<Texture> Mask;
        /// The graphic's own one.
        Ref<engine::Material> Material;
        Canvas* Inner = nullptr;
        /// Its textures, as the shader wants them.
        PropertyBlock Look;
        int FirstIndex = 0;
        int IndexCount = 0;
    };

    /// One graphic on the canvas, in the order of drawing.
    struct Item
    {
        Graphic* Drawn = nullptr;
        Canvas* Inner = nullptr;
        float Alpha = 1;
        /// Into the clips; -1 for none.
        int Clip = -1;
        /// False for a mask that is not to be seen itself.
        bool Visible = true;
    };

    /// Finds out which graphics belong to the canvas.
    void Gather();
    /// Makes the mesh. False when the canvas has no extent and nothing can be said.
    bool Build();
    /// The topmost item at a point of the canvas's space that `wants` says yes to.
    Graphic* Find(const glm::vec2& point, const std::function<bool(Graphic&)>& wants) const;

    const std::vector<Item>& Items() const { return _items; }
    const std::vector<Batch>& Batches() const { return _batches; }
    const Mesh& GetMesh() const { return _mesh; }
    const std::vector<CanvasClip>& Clips() const { return _clips; }

private:
    struct Scope
    {
        float Alpha = 1;
        int Clip = -1;
    };
    struct Vertex
    {
        glm::vec3 Position;
        glm::vec2 Uv;
        glm::vec4 Tint;
        glm::vec4 Reading;
        glm::vec2 MaskUv;
    };

    void EnterOuterClips();
    void Visit(SceneObject& object, Scope scope);
    int AddClip(RectTransform& area, Graphic* shape, int outer);
    void PlaceClip(CanvasClip& clip);
    void Add(const Item& item);
    void AddClipped(const Item& item, const GraphicMesh& shape, const GraphicMesh::Part& part, std::size_t endIndex);
    void AddPolygon(const std::vector<Vertex>& corners);
    void BatchFor(const GraphicMesh::Part& part, const Item& item, const Ref<Texture>& mask);
    glm::mat4 ToCanvas(const RectTransform& area) const;

    Canvas& _canvas;
    std::vector<Item> _items;
    std::vector<CanvasClip> _clips;
    std::vector<Batch> _batches;
    Mesh _mesh;

    // While it is being built.
    glm::mat4 _toCanvas{1};
    std::vector<glm::vec3> _positions;
    std::vector<glm::vec2> _uv;
    std::vector<glm::vec2> _maskUv;
    std::vector<Color32> _colors;
    std::vector<glm::vec4> _readings;
    std::vector<std::uint32_t> _indices;
};

} // namespace engine
