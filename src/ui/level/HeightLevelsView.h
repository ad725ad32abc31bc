#pragma once

#include "level/turns/ABaseSkarnGameStateController.h"

namespace engine
{
class Image;
}

namespace skarn
{

/// A slab for every height of the level: the region's own in its colour, those below it and those still free above.
class HeightLevelsView : public engine::Component
{
public:
    /// From the lowest up; as many are shown as the level has heights.
    std::vector<engine::Ref<engine::Image>> Slabs;
    engine::Ref<engine::Sprite> BelowSprite;
    engine::Ref<engine::Sprite> FreeSprite;

    void Initialize(SkarnGameWorld& world);

    static void Describe(engine::TypeDescription<HeightLevelsView>& type);

private:
    void HandleUpdateUIEvent(const UpdateUIEvent&) { Show(); }
    void Show();

    engine::Ref<SkarnGameWorld> _world;
};

} // namespace skarn
