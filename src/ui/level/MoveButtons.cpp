#include "ui/level/MoveButtons.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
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

void AMoveButton::HandleClick()
{
    const auto* world = _gameStateController ? _gameStateController->World() : nullptr;
    auto* player = world ? dynamic_cast<SkarnGamePlayer*>(world->CurrentPlayer()) : nullptr;
    if (!player)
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
}

void SkarnChangeColorButton::Initialize(vexa::AGameStateController& gameStateController, SkarnBiomePreset& biome)
{
    BiomeToChangeTo = &biome;
    if (BiomeIcon)
        BiomeIcon->SetSprite(biome.BiomeIcon);
    Bind(gameStateController);
}

void SkarnChangeColorButton::UpdateButton(const std::map<const SkarnBiomePreset*, std::vector<bool>>& biomes,
                                          int currentHeight)
{
    const auto own = biomes.find(BiomeToChangeTo.Get());
    ButtonToggleList->SetState(own == biomes.end() || !own->second.at(static_cast<std::size_t>(currentHeight)));
}

void SkarnChangeColorButton::Move(SkarnGamePlayer& player, vexa::IMapEventAggregator& bus)
{
    bus.Trigger(PlayerChangedBiomeEvent(&player, BiomeToChangeTo.Get()));
}

void SkarnChangeColorButton::Describe(engine::TypeDescription<SkarnChangeColorButton>& type)
{
    type.Extends<AMoveButton>();
    type.Field("BiomeIcon", &SkarnChangeColorButton::BiomeIcon);
    type.Field("ButtonToggleList", &SkarnChangeColorButton::ButtonToggleList);
}

void SkarnChangeHeightButton::Initialize(vexa::AGameStateController& gameStateController, ChangeHeightButtonType type)
{
    _type = type;
    if (ButtonImage)
        ButtonImage->SetSprite(type == ChangeHeightButtonType::Lower ? LowerIcon : RaiseIcon);
    Bind(gameStateController);
}

void SkarnChangeHeightButton::Move(SkarnGamePlayer& player, vexa::IMapEventAggregator& bus)
{
    bus.Trigger(PlayerChangedHeightEvent(&player, _type == ChangeHeightButtonType::Raise ? 1 : -1));
}

void SkarnChangeHeightButton::Describe(engine::TypeDescription<SkarnChangeHeightButton>& type)
{
    type.Extends<AMoveButton>();
    type.Field("RaiseIcon", &SkarnChangeHeightButton::RaiseIcon);
    type.Field("LowerIcon", &SkarnChangeHeightButton::LowerIcon);
    type.Field("ButtonImage", &SkarnChangeHeightButton::ButtonImage);
}

} // namespace skarn
