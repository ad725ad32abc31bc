#include "ui/level/HeightLevelsView.h"

#include "engine/describe/TypeDescription.h"
#include "engine/ui/Image.h"

namespace skarn
{

void HeightLevelsView::Initialize(SkarnGameWorld& world)
{
    _world = &world;
    world.MapEventAggregator->Register(this, &HeightLevelsView::HandleUpdateUIEvent);
    Show();
}

void HeightLevelsView::Show()
{
    const int current = _world->CurrentHeightLevel();
    const int heights = _world->Data().NumberOfHeights();
    for (int height = 0; const auto& slab : Slabs)
    {
        slab->GetSceneObject().SetActive(height < heights);
        slab->SetSprite(height < current   ? BelowSprite
                        : height > current ? FreeSprite
                                           : _world->CurrentBiomePreset()->HeightIcon);
        ++height;
    }
}

void HeightLevelsView::Describe(engine::TypeDescription<HeightLevelsView>& type)
{
    type.Field("Slabs", &HeightLevelsView::Slabs);
    type.Field("BelowSprite", &HeightLevelsView::BelowSprite);
    type.Field("FreeSprite", &HeightLevelsView::FreeSprite);
}

} // namespace skarn
