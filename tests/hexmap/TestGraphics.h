#pragma once

#include "engine/graphics/MeshRenderer.h"
#include "hexmap/graphics/MapGraphics.h"

namespace vexa::test
{

/// Draws nothing, but has pieces of border and marks to give.
class TestGraphics : public AWorldGraphics, public IMapObjectsPool
{
public:
    /// What is out at the moment.
    int Borders = 0;
    int Markers = 0;

    int GetObserver() const override { return 1; }
    engine::Ref<AMapUI> MapUI;
    AMapUI* GetMapUI() const override { return MapUI.Get(); }
    engine::SceneObject* GetParentTransform(const IVisualMapEntity&) const override { return &GetSceneObject(); }
    engine::SceneObject* CreateBorder(engine::SceneObject& parent, const engine::Color&, Direction) override
    {
        return Give(parent, Borders);
    }
    void RecycleBoarderObject(engine::SceneObject& border) override { TakeBack(border, Borders); }
    engine::SceneObject* GetUnitSelectorObject(const glm::vec3&) override { return Give(GetSceneObject(), Markers); }
    void RecycleUnitSelectorObject(engine::SceneObject& marker) override { TakeBack(marker, Markers); }

private:
    static engine::SceneObject* Give(engine::SceneObject& parent, int& count)
    {
        ++count;
        auto& piece = engine::SceneObject::Create("piece", &parent);
        piece.AddComponent<engine::MeshRenderer>();
        return &piece;
    }
    static void TakeBack(engine::SceneObject& piece, int& count)
    {
        --count;
        engine::Destroy(&piece);
    }
};

} // namespace vexa::test
