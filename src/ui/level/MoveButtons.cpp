#include "ui/level/MoveButtons.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "view/controls/RefusedTap.h"
#include "view/controls/Toggles.h"

namespace skarn
{

void AMoveButton::Bind(vexa::AGameStateController& gameStateController)
{
    _gameStateController = &gameStateController;
    Button->OnClick.Add(this, &AMoveButton::HandleClick);
}

void AMoveButton::ToggleActiveButton(bool isActive)
{
    if (Animator)
        Animator->SetBool("Disabled", !isActive);
}

void AMoveButton::ShowIdle(bool isIdle)
{
    if (ButtonToggleList)
        ButtonToggleList->SetState(isIdle);
    _askedUntil = 0;
}

bool AMoveButton::WantsMove()
{
    constexpr double SecondsToInsist = 2;
    const double now = engine::Clock::Get().ScaledTime();
    if (!ButtonToggleList || !ButtonToggleList->State() || now < _askedUntil)
        return true;
    // Whoever only taps on, to hurry what has just played, asks for nothing.
    if (!engine::Taps::Get().GoOn())
        _askedUntil = now + SecondsToInsist;
    if (auto* refused = GetSceneObject().GetComponent<vexa::RefusedTap>())
        refused->Refuse();
    return false;
}

void AMoveButton::HandleClick()
{
    const auto* world = _gameStateController ? _gameStateController->World() : nullptr;
    auto* player = world ? dynamic_cast<SkarnGamePlayer*>(world->CurrentPlayer()) : nullptr;
    if (!player || !WantsMove())
        return;
    if (Animator)
        Animator->SetTrigger("Pressed");
    Move(*player, *world->GetMapEventAggregator());
}

void AMoveButton::Describe(engine::TypeDescription<AMoveButton>& type)
{
    type.Extends<HintButton>();
    type.Field("Button", &AMoveButton::Button);
    type.Field("Animator", &AMoveButton::Animator);
    type.Field("ButtonToggleList", &AMoveButton::ButtonToggleList);
}

void SkarnChangeColorButton::Initialize(vexa::AGameStateController& gameStateController, SkarnBiomePreset& biome)
{
    BiomeToChangeTo = &biome;
    if (BiomeIcon)
        BiomeIcon->SetSprite(biome.BiomeIcon);
    Bind(gameStateController);
}

void SkarnChangeColorButton::UpdateButton(const SkarnGameWorld::EdgeLand& biomes, int currentHeight)
{
    ShowIdle(biomes.at(BiomeToChangeTo.Get()).at(static_cast<std::size_t>(currentHeight)) == 0);
}

void SkarnChangeColorButton::Move(SkarnGamePlayer& player, vexa::IMapEventAggregator& bus)
{
    bus.Trigger(PlayerChangedBiomeEvent(&player, BiomeToChangeTo.Get()));
}

void SkarnChangeColorButton::Describe(engine::TypeDescription<SkarnChangeColorButton>& type)
{
    type.Extends<AMoveButton>();
    type.Field("BiomeIcon", &SkarnChangeColorButton::BiomeIcon);
}

void SkarnChangeHeightButton::Initialize(vexa::AGameStateController& gameStateController, ChangeHeightButtonType type)
{
    _type = type;
    if (ButtonImage)
        ButtonImage->SetSprite(type == ChangeHeightButtonType::Lower ? LowerIcon : RaiseIcon);
    Bind(gameStateController);
}

void SkarnChangeHeightButton::UpdateButton(const std::vector<int>& land, int currentHeight)
{
    const auto landAt = [&](int height)
    { return height >= 0 && height < static_cast<int>(land.size()) ? land[static_cast<std::size_t>(height)] : -1; };
    const int there = landAt(currentHeight + Delta());
    bool isWayOn = false;
    for (int height = currentHeight + Delta(); landAt(height) >= 0; height += Delta())
        isWayOn |= landAt(height) > 0 && landAt(currentHeight) == 0;
    if (WayOnToggle)
        WayOnToggle->SetState(isWayOn);
    ShowIdle(there == 0 && !isWayOn);
    if (EndToggle)
        EndToggle->SetState(there < 0);
}

void SkarnChangeHeightButton::Move(SkarnGamePlayer& player, vexa::IMapEventAggregator& bus)
{
    bus.Trigger(PlayerChangedHeightEvent(&player, Delta()));
}

void SkarnChangeHeightButton::Describe(engine::TypeDescription<SkarnChangeHeightButton>& type)
{
    type.Extends<AMoveButton>();
    type.Field("RaiseIcon", &SkarnChangeHeightButton::RaiseIcon);
    type.Field("LowerIcon", &SkarnChangeHeightButton::LowerIcon);
    type.Field("ButtonImage", &SkarnChangeHeightButton::ButtonImage);
    type.Field("EndToggle", &SkarnChangeHeightButton::EndToggle);
    type.Field("WayOnToggle", &SkarnChangeHeightButton::WayOnToggle);
}

} // namespace skarn
