#include "engine/ui/CanvasPicture.h"

#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Masks.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

namespace engine
{
namespace
{

/// Where a point of something flat lies.
glm::vec3 PointAt(const glm::mat4& matrix, const glm::vec2& point)
{
    return glm::vec3(matrix[3]) + glm::vec3(matrix[0]) * point.x + glm::vec3(matrix[1]) * point.y;
}

float Cross(const glm::vec2& a, const glm::vec2& b)
{
    return a.x * b.y - a.y * b.x;
}

/// Keeps what lies to the right of the line from `a` to `b`. `at` reads a corner's position, `mix` makes a new one.
template <class Corner, class At, class Mix>
void CutAlong(std::vector<Corner>& shape, const glm::vec2& a, const glm::vec2& b, At at, Mix mix)
{
    std::vector<Corner> kept;
    kept.reserve(shape.size() + 1);
    const auto side = [&](const Corner& corner) { return Cross(glm::vec2(at(corner)) - a, b - a); };
    for (std::size_t i = 0; i < shape.size(); ++i)
    {
        const Corner& from = shape[i];
        const Corner& to = shape[(i + 1) % shape.size()];
        const float before = side(from), after = side(to);
        if (before >= 0)
            kept.push_back(from);
        if ((before > 0 && after < 0) || (before < 0 && after > 0))
            kept.push_back(mix(from, to, before / (before - after)));
    }
    shape = std::move(kept);
}

template <class Corner, class At, class Mix>
void CutTo(std::vector<Corner>& shape, std::span<const glm::vec2> frame, At at, Mix mix)
{
    for (std::size_t i = 0; i < frame.size() && !shape.empty(); ++i)
        CutAlong(shape, frame[i], frame[(i + 1) % frame.size()], at, mix);
}

/// Mirrored things run the other way around.
void MakeClockwise(std::span<glm::vec2> corners)
{
    float area = 0;
    for (std::size_t i = 0; i < corners.size(); ++i)
        area += Cross(corners[i], corners[(i + 1) % corners.size()]);
    if (area > 0)
        std::ranges::reverse(corners);
}

Rect BoundsOf(std::span<const glm::vec2> corners)
{
    glm::vec2 min(INFINITY), max(-INFINITY);
    for (const glm::vec2& corner : corners)
    {
        min = glm::min(min, corner);
        max = glm::max(max, corner);
    }
    return Rect::FromCorners(min, max);
}

bool IsUpright(std::span<const glm::vec2> corners)
{
    constexpr float Tolerance = 1e-3f;
    if (corners.size() != 4)
        return false;
    for (std::size_t i = 0; i < 4; ++i)
    {
        const glm::vec2 side = glm::abs(corners[(i + 1) % 4] - corners[i]);
        if (side.x > Tolerance && side.y > Tolerance)
            return false;
    }
    return true;
}

} // namespace

void CanvasPicture::Gather()
{
    _items.clear();
    _clips.clear();
    Scope scope;
    scope.Alpha = CanvasGroup::On(_canvas.GetSceneObject()).Alpha;
    EnterOuterClips();
    scope.Clip = static_cast<int>(_clips.size()) - 1;
    Visit(_canvas.GetSceneObject(), scope);
}

/// A canvas in another one is cut by the masks around it too.
void CanvasPicture::EnterOuterClips()
{
    std::vector<SceneObject*> around;
    for (SceneObject* at = _canvas.GetSceneObject().Parent(); at; at = at->Parent())
        around.push_back(at);
    for (auto at = around.rbegin(); at != around.rend(); ++at)
    {
        auto* area = dynamic_cast<RectTransform*>(&(*at)->GetTransform());
        const auto* rectangle = (*at)->GetComponent<RectMask>();
        const auto* picture = (*at)->GetComponent<PictureMask>();
        if (area && ((rectangle && rectangle->Enabled()) || (picture && picture->Enabled())))
            AddClip(*area, nullptr, static_cast<int>(_clips.size()) - 1);
    }
    _canvas.SetDependsOnPlace(!_clips.empty());
}

int CanvasPicture::AddClip(RectTransform& area, Graphic* shape, int outer)
{
    CanvasClip& clip = _clips.emplace_back();
    clip.Area = &area;
    clip.Outer = outer;
    clip.Shape = shape || outer < 0 ? shape : _clips[static_cast<std::size_t>(outer)].Shape;
    return static_cast<int>(_clips.size()) - 1;
}

void CanvasPicture::Visit(SceneObject& object, Scope scope)
{
    if (!object.ActiveInHierarchy())
        return;
    auto* area = dynamic_cast<RectTransform*>(&object.GetTransform());
    if (area && &object != &_canvas.GetSceneObject())
        if (auto* inner = object.GetComponent<Canvas>())
        {
            if (inner->Enabled() && !inner->OverridesOrder())
            {
                _items.push_back({.Inner = inner});
                inner->_drawnIn = &_canvas;
            }
            return;
        }

    Graphic* shape = nullptr;
    int clip = scope.Clip;
    const std::size_t own = _items.size();
    if (area)
        for (const auto& component : object.Components())
        {
            if (!component->IsAlive() || !component->Enabled())
                continue;
            if (auto* graphic = dynamic_cast<Graphic*>(component.get()))
            {
                if (!graphic->IsJoined())
                    continue;
                _items.push_back({.Drawn = graphic, .Clip = scope.Clip});
                area->SetDrawnBy(&_canvas);
                if (!shape)
                    shape = graphic;
            }
            else if (const auto* group = dynamic_cast<CanvasGroup*>(component.get()))
            {
                if (&object != &_canvas.GetSceneObject())
                    scope.Alpha = (group->IgnoresParentGroups() ? 1.0f : scope.Alpha) * group->Alpha();
            }
            else if (dynamic_cast<RectMask*>(component.get()))
                clip = AddClip(*area, nullptr, clip);
        }
    if (const auto* mask = shape ? object.GetComponent<PictureMask>() : nullptr; mask && mask->Enabled())
    {
        clip = AddClip(*area, shape, clip);
        for (std::size_t i = own; i < _items.size(); ++i)
            _items[i].Visible = mask->ShowsPicture();
    }
    for (std::size_t i = own; i < _items.size(); ++i)
        _items[i].Alpha = scope.Alpha;
    scope.Clip = clip;
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        Visit(object.Child(i), scope);
}

glm::mat4 CanvasPicture::ToCanvas(const RectTransform& area) const
{
    return _toCanvas * area.LocalToWorld();
}

void CanvasPicture::PlaceClip(CanvasClip& clip)
{
    const glm::mat4 toCanvas = ToCanvas(*clip.Area);
    clip.Corners.clear();
    for (const glm::vec3& corner : clip.Area->LocalCorners())
        clip.Corners.emplace_back(PointAt(toCanvas, glm::vec2(corner)));
    MakeClockwise(clip.Corners);
    if (clip.Outer >= 0)
        CutTo(
            clip.Corners, _clips[static_cast<std::size_t>(clip.Outer)].Corners, [](const glm::vec2& at) { return at; },
            [](const glm::vec2& a, const glm::vec2& b, float t) { return glm::mix(a, b, t); });
    if (clip.Outer >= 0 && _clips[static_cast<std::size_t>(clip.Outer)].Corners.empty())
        clip.Corners.clear();
    clip.Bounds = BoundsOf(clip.Corners);
    clip.IsUpright = IsUpright(clip.Corners);
}

bool CanvasPicture::Build()
{
    const glm::mat4& world = _canvas.GetTransform().LocalToWorld();
    if (std::abs(glm::determinant(glm::mat3(world))) < 1e-20f)
        return false;
    _toCanvas = glm::inverse(world);
    for (CanvasClip& clip : _clips)
        PlaceClip(clip);

    _batches.clear();
    for (const Item& item : _items)
        if (item.Inner)
        {
            Batch batch;
            batch.Inner = item.Inner;
            _batches.push_back(std::move(batch));
        }
        else if (item.Visible && item.Alpha > 0)
            Add(item);

    static const ShaderName Picture("_MainTex"), Letters("_Letters"), Mask("_Mask");
    for (Batch& batch : _batches)
    {
        if (batch.Picture)
            batch.Look.SetTexture(Picture, batch.Picture);
        if (batch.Letters)
            batch.Look.SetTexture(Letters, batch.Letters);
        if (batch.Mask)
            batch.Look.SetTexture(Mask, batch.Mask);
    }
    _mesh.MarkDynamic();
    _mesh.SetVertices(std::exchange(_positions, {}));
    _mesh.SetUv(0, std::exchange(_uv, {}));
    _mesh.SetUv(1, std::exchange(_maskUv, {}));
    _mesh.SetColors(std::exchange(_colors, {}));
    _mesh.SetExtra(std::exchange(_readings, {}));
    _mesh.SetIndices(std::exchange(_indices, {}));
    return true;
}

void CanvasPicture::BatchFor(const GraphicMesh::Part& part, const Item& item, const Ref<Texture>& mask)
{
    const Ref<Material>& material = item.Drawn->GetMaterial();
    if (!_batches.empty())
    {
        Batch& last = _batches.back();
        const auto suits = [](const Ref<Texture>& used, const Ref<Texture>& wanted)
        { return !used || !wanted || used == wanted; };
        if (!last.Inner && last.Material == material && last.Mask == mask && suits(last.Picture, part.Picture) &&
            suits(last.Letters, part.Letters))
        {
            if (part.Picture)
                last.Picture = part.Picture;
            if (part.Letters)
                last.Letters = part.Letters;
            return;
        }
    }
    Batch batch;
    batch.Picture = part.Picture;
    batch.Letters = part.Letters;
    batch.Mask = mask;
    batch.Material = material;
    batch.FirstIndex = static_cast<int>(_indices.size());
    _batches.push_back(std::move(batch));
}

void CanvasPicture::Add(const Item& item)
{
    const GraphicMesh& shape = item.Drawn->Shape();
    if (shape.Indices.empty())
        return;
    const glm::mat4 toCanvas = ToCanvas(item.Drawn->Area());

    // Most things lie wholly inside or outside of what is visible.
    bool cut = false;
    if (item.Clip >= 0)
    {
        const CanvasClip& clip = _clips[static_cast<std::size_t>(item.Clip)];
        glm::vec2 min(INFINITY), max(-INFINITY);
        for (const GraphicVertex& vertex : shape.Vertices)
        {
            const glm::vec2 at(PointAt(toCanvas, vertex.Position));
            min = glm::min(min, at);
            max = glm::max(max, at);
        }
        const glm::vec2 left = clip.Bounds.Min(), right = clip.Bounds.Max();
        if (clip.Corners.size() < 3 || max.x <= left.x || max.y <= left.y || min.x >= right.x || min.y >= right.y)
            return;
        cut = clip.Shape || !clip.IsUpright || min.x < left.x || min.y < left.y || max.x > right.x || max.y > right.y;
    }

    const auto alpha = [&](Color32 tint)
    {
        if (item.Alpha < 1)
            tint.a = static_cast<std::uint8_t>(std::lround(static_cast<float>(tint.a) * item.Alpha));
        return tint;
    };
    for (std::size_t i = 0; i < shape.Parts.size(); ++i)
    {
        const GraphicMesh::Part& part = shape.Parts[i];
        const std::size_t end = i + 1 < shape.Parts.size() ? shape.Parts[i + 1].FirstIndex : shape.Indices.size();
        if (cut)
        {
            AddClipped(item, shape, part, end);
            continue;
        }
        BatchFor(part, item, nullptr);
        // Vertices of other parts come along once, with the first.
        if (i == 0)
            for (const GraphicVertex& vertex : shape.Vertices)
            {
                _positions.push_back(PointAt(toCanvas, vertex.Position));
                _uv.push_back(vertex.Uv);
                _maskUv.emplace_back(0);
                _colors.push_back(alpha(vertex.Tint));
                _readings.push_back(vertex.Reading);
            }
        const auto first = static_cast<std::uint32_t>(_positions.size() - shape.Vertices.size());
        for (std::size_t index = part.FirstIndex; index < end; ++index)
            _indices.push_back(first + shape.Indices[index]);
        _batches.back().IndexCount = static_cast<int>(_indices.size()) - _batches.back().FirstIndex;
    }
}

void CanvasPicture::AddClipped(const Item& item, const GraphicMesh& shape, const GraphicMesh::Part& part,
                               std::size_t endIndex)
{
    const CanvasClip& clip = _clips[static_cast<std::size_t>(item.Clip)];
    const glm::mat4 toCanvas = ToCanvas(item.Drawn->Area());
    const auto at = [](const Vertex& vertex) { return glm::vec2(vertex.Position); };
    const auto mix = [](const Vertex& a, const Vertex& b, float t)
    {
        return Vertex{glm::mix(a.Position, b.Position, t), glm::mix(a.Uv, b.Uv, t), glm::mix(a.Tint, b.Tint, t),
                      a.Reading, glm::mix(a.MaskUv, b.MaskUv, t)};
    };

    // The mask is made of rectangles too; within each of them its picture is spread evenly.
    struct Cell
    {
        glm::vec2 Corners[4];
        glm::vec2 Origin, Across, Up;
        Rect Uv;
    };
    std::vector<Cell> cells;
    Ref<Texture> mask;
    if (clip.Shape)
    {
        const GraphicMesh& picture = clip.Shape->Shape();
        const glm::mat4 fromMask = ToCanvas(clip.Shape->Area());
        if (!picture.Parts.empty())
            mask = picture.Parts.front().Picture;
        for (std::size_t i = 0; mask && i + 4 <= picture.Vertices.size(); i += 4)
        {
            Cell cell;
            for (std::size_t j = 0; j < 4; ++j)
                cell.Corners[j] = glm::vec2(PointAt(fromMask, picture.Vertices[i + j].Position));
            cell.Origin = cell.Corners[0];
            cell.Across = cell.Corners[3] - cell.Corners[0];
            cell.Up = cell.Corners[1] - cell.Corners[0];
            cell.Uv = Rect::FromCorners(picture.Vertices[i].Uv, picture.Vertices[i + 2].Uv);
            MakeClockwise(cell.Corners);
            cells.push_back(cell);
        }
    }
    BatchFor(part, item, mask);

    for (std::size_t index = part.FirstIndex; index + 3 <= endIndex; index += 3)
    {
        std::vector<Vertex> triangle;
        for (std::size_t corner = 0; corner < 3; ++corner)
        {
            const GraphicVertex& vertex = shape.Vertices[shape.Indices[index + corner]];
            const Color tint = vertex.Tint;
            triangle.push_back({PointAt(toCanvas, vertex.Position),
                                vertex.Uv,
                                {tint.r, tint.g, tint.b, tint.a * std::min(item.Alpha, 1.0f)},
                                vertex.Reading,
                                glm::vec2(0)});
        }
        CutTo(triangle, clip.Corners, at, mix);
        if (!mask)
        {
            AddPolygon(triangle);
            continue;
        }
        for (const Cell& cell : cells)
        {
            std::vector<Vertex> piece = triangle;
            CutTo(piece, cell.Corners, at, mix);
            const float area = Cross(cell.Across, cell.Up);
            if (piece.size() < 3 || area == 0)
                continue;
            for (Vertex& vertex : piece)
            {
                const glm::vec2 from = glm::vec2(vertex.Position) - cell.Origin;
                vertex.MaskUv =
                    cell.Uv.Min() + cell.Uv.Size() * glm::vec2(Cross(from, cell.Up), Cross(cell.Across, from)) / area;
            }
            AddPolygon(piece);
        }
    }
    _batches.back().IndexCount = static_cast<int>(_indices.size()) - _batches.back().FirstIndex;
}

void CanvasPicture::AddPolygon(const std::vector<Vertex>& corners)
{
    if (corners.size() < 3)
        return;
    const auto first = static_cast<std::uint32_t>(_positions.size());
    for (const Vertex& corner : corners)
    {
        _positions.push_back(corner.Position);
        _uv.push_back(corner.Uv);
        _maskUv.push_back(corner.MaskUv);
        _colors.emplace_back(Color{corner.Tint.r, corner.Tint.g, corner.Tint.b, corner.Tint.a});
        _readings.push_back(corner.Reading);
    }
    for (std::uint32_t i = 2; i < corners.size(); ++i)
        _indices.insert(_indices.end(), {first, first + i - 1, first + i});
}

Graphic* CanvasPicture::Find(const glm::vec2& point, const std::function<bool(Graphic&)>& wants) const
{
    for (auto item = _items.rbegin(); item != _items.rend(); ++item)
    {
        if (item->Inner)
        {
            if (Graphic* graphic = item->Inner->Find(_canvas.GetTransform().TransformPoint({point, 0}), wants))
                return graphic;
            continue;
        }
        if (item->Clip >= 0)
        {
            const auto& frame = _clips[static_cast<std::size_t>(item->Clip)].Corners;
            std::vector<glm::vec2> at{point};
            CutTo(
                at, frame, [](const glm::vec2& corner) { return corner; },
                [](const glm::vec2& a, const glm::vec2&, float) { return a; });
            if (at.empty() || frame.size() < 3)
                continue;
        }
        const RectTransform& area = item->Drawn->Area();
        const glm::vec3 world = _canvas.GetTransform().TransformPoint({point, 0});
        if (item->Drawn->IsHit(glm::vec2(area.InverseTransformPoint(world))) && wants(*item->Drawn))
            return item->Drawn;
    }
    return nullptr;
}

} // namespace engine
