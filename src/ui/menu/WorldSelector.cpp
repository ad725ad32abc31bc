#include "ui/menu/WorldSelector.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "graphics/parallax/ParallaxManager.h"

#include <algorithm>
#include <cmath>

namespace skarn
{
namespace
{

/// The name is gone when the strip is nearly half way to the next world.
constexpr float TitleGoneAt = 0.46f;
/// A world that is so many places away can't be seen. At rest the neighbours are just outside, and rounding must not
/// bring them in.
constexpr float OutOfSight = 0.999f;

} // namespace

void WorldSelector::OnStarted()
{
    engine::Screen::Get().Changed.Add(this, &WorldSelector::SpreadWorlds);
    SpreadWorlds();
    SwipeSnapController::OnStarted();
    _worldIconList = {WorldIconTemplate.Get(), &Content->GetSceneObject()};
}

void WorldSelector::SpreadWorlds()
{
    const float gap = std::max(0.0f, (Viewport->Size().x - ChildWidth) / 2);
    auto& row = *Content->GetSceneObject().GetComponent<engine::RowLayout>();
    row.SetSpacing({gap, 0});
    row.SetPadding({.Right = gap});
}

void WorldSelector::Initialize(const Worlds& worlds)
{
    _worldPresets = worlds;
    UpdateWorlds();
    SelectedPage.SetValue(0);
    SetActiveWorld(0);
}

void WorldSelector::UpdateWorlds()
{
    _worldIconList.ActivateFirstXItems(NumberOfItems(), true);
    for (int i = 0; i < NumberOfItems(); ++i)
    {
        const AWorldDefinitionPreset& world = *_worldPresets[static_cast<std::size_t>(i)];
        _worldIconList[i]->SetState(world.IsUnlocked(), world.WorldImage, world.CurrentProgress(),
                                    world.RequiredLevelsForUnlock());
    }
    _worldIconList.DeactivateRest(NumberOfItems());
    ShowNearWorlds();
    SetActiveWorld(SelectedPage);
}

void WorldSelector::ShowNearWorlds()
{
    for (int i = 0; i < NumberOfItems(); ++i)
        if (std::abs(RelativePosition() - static_cast<float>(i)) < OutOfSight)
            _worldIconList[i]->WorldImage->SetEnabled(true);
}

void WorldSelector::OnTouched()
{
    // Until the finger has moved, the neighbours' pictures can be read beside the game: the strip would stutter.
    for (const int i : {NearestWorld() - 1, NearestWorld() + 1})
        if (i >= 0 && i < NumberOfItems())
            if (const auto& picture = _worldIconList[i]->WorldImage->GetSprite())
                picture->GetTexture();
}

void WorldSelector::SetActiveWorld(int index)
{
    if (index < 0 || index >= NumberOfItems())
        return;
    const AWorldDefinitionPreset& world = *_worldPresets[static_cast<std::size_t>(index)];
    if (WorldTitle)
        WorldTitle->SetTerm(world.TitleTerm);
    if (Progress)
        Progress->Show(index, world.IsUnlocked());
}

int WorldSelector::NearestWorld() const
{
    return static_cast<int>(std::nearbyint(RelativePosition()));
}

void WorldSelector::ShowSky() const
{
    auto* parallax = vexa::AGame::Service<ParallaxManager>();
    if (!parallax || _worldPresets.empty())
        return;
    const float place = std::clamp(RelativePosition(), 0.0f, static_cast<float>(NumberOfItems() - 1));
    const auto world = static_cast<std::size_t>(place);
    const std::size_t next = std::min(world + 1, _worldPresets.size() - 1);
    parallax->ShowSky(_worldPresets[world]->MenuSky, _worldPresets[next]->MenuSky, place - std::floor(place));
}

void WorldSelector::ChangeContentPosition(float x)
{
    const int before = NearestWorld();
    SwipeSnapController::ChangeContentPosition(x);
    ShowSky();
    ShowNearWorlds();
    const int now = NearestWorld();
    if (now < 0 || now >= NumberOfItems())
        return;
    if (now != before)
        SetActiveWorld(now);
    if (TitleGroup)
        TitleGroup->SetAlpha(std::max(0.0f, 1 - std::abs(RelativePosition() - static_cast<float>(now)) / TitleGoneAt));
}

bool WorldSelector::IsCurrentWorldUnlocked() const
{
    const int page = SelectedPage;
    return page >= 0 && page < NumberOfItems() && _worldPresets[static_cast<std::size_t>(page)]->IsUnlocked();
}

void WorldSelector::Describe(engine::TypeDescription<WorldSelector>& type)
{
    type.Extends<SwipeSnapController>();
    type.Field("TitleGroup", &WorldSelector::TitleGroup);
    type.Field("WorldTitle", &WorldSelector::WorldTitle);
    type.Field("Progress", &WorldSelector::Progress);
    type.Field("WorldIconTemplate", &WorldSelector::WorldIconTemplate);
    type.Method("TellIfLocked", &WorldSelector::TellIfLocked);
}

} // namespace skarn
