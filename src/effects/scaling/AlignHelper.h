#pragma once

#include "engine/object/SceneObject.h"

namespace pellmore
{

/// Lays the children of its object out in rows, from its own place upwards, when it is told to. Rectangles on a canvas
/// have a GridLayout for that.
class AlignHelper : public engine::Component
{
public:
    std::vector<engine::Ref<engine::SceneObject>> IgnoreListTransforms;
    /// In a row.
    int ItemsWidth = 1;
    float SpaceWidth = 0;
    float SpaceHeight = 0;
    float StartX = 0;
    float StartY = 0;
    /// The first row lies around the middle.
    bool CenterX = false;

    void RefreshPosition();

    static void Describe(engine::TypeDescription<AlignHelper>& type);

private:
    void OnStarted() override { RefreshPosition(); }
};

} // namespace pellmore
