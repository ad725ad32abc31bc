#pragma once

#include "level/turns/ABaseSkarnGameStateController.h"
#include "ui/level/HintButton.h"

namespace engine
{
class Animator;
class Button;
class Image;
} // namespace engine

namespace vexa
{
class ToggleList;
}

namespace skarn
{

/// A button that makes a move.
class AMoveButton : public HintButton
{
public:
    engine::Ref<engine::Button> Button;
    /// With the trigger "Pressed" and the boolean "Disabled".
    engine::Ref<engine::Animator> Animator;
    /// On while the move would do nothing.
    engine::Ref<vexa::ToggleList> ButtonToggleList;

    void ToggleActiveButton(bool isActive);

    static void Describe(engine::TypeDescription<AMoveButton>& type);

protected:
    void Bind(vexa::AGameStateController& gameStateController);
    void SetUseless(bool isUseless);
    virtual void Move(SkarnGamePlayer& player, vexa::IMapEventAggregator& bus) = 0;

private:
    void HandleClick();

    engine::Ref<vexa::AGameStateController> _gameStateController;
};

/// Takes in land of one biome.
class SkarnChangeColorButton : public AMoveButton
{
public:
    engine::Ref<SkarnBiomePreset> BiomeToChangeTo;
    engine::Ref<engine::Image> BiomeIcon;

    void Initialize(vexa::AGameStateController& gameStateController, SkarnBiomePreset& biome);
    /// Greys out a biome of which a move from this height would win nothing.
    void UpdateButton(const SkarnGameWorld::EdgeLand& biomes, int currentHeight);

    static void Describe(engine::TypeDescription<SkarnChangeColorButton>& type);

protected:
    void Move(SkarnGamePlayer& player, vexa::IMapEventAggregator& bus) override;
};

enum class ChangeHeightButtonType
{
    Raise,
    Lower
};

/// Steps the region up or down.
class SkarnChangeHeightButton : public AMoveButton
{
public:
    engine::Ref<engine::Sprite> RaiseIcon;
    engine::Ref<engine::Sprite> LowerIcon;
    engine::Ref<engine::Image> ButtonImage;

    void Initialize(vexa::AGameStateController& gameStateController, ChangeHeightButtonType type);
    /// Greys out a step beyond the heights of the map.
    void UpdateButton(int heights, int currentHeight);

    static void Describe(engine::TypeDescription<SkarnChangeHeightButton>& type);

protected:
    void Move(SkarnGamePlayer& player, vexa::IMapEventAggregator& bus) override;

private:
    ChangeHeightButtonType _type = ChangeHeightButtonType::Raise;
};

} // namespace skarn
