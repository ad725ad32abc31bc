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
class AToggleableBehaviour;
class ToggleList;
} // namespace vexa

namespace skarn
{

/// A button that makes a move.
class AMoveButton : public HintButton
{
public:
    engine::Ref<engine::Button> Button;
    /// With the trigger "Pressed" and the boolean "Disabled".
    engine::Ref<engine::Animator> Animator;
    /// On while the move would win nothing. One may still want it for what comes next, so whoever taps twice makes it.
    engine::Ref<vexa::ToggleList> ButtonToggleList;

    void ToggleActiveButton(bool isActive);

    static void Describe(engine::TypeDescription<AMoveButton>& type);

protected:
    void Bind(vexa::AGameStateController& gameStateController);
    void ShowIdle(bool isIdle);
    virtual void Move(SkarnGamePlayer& player, vexa::IMapEventAggregator& bus) = 0;

private:
    void HandleClick();
    /// False for a tap that only asks what the button does, or only goes on.
    bool WantsMove();

    engine::Ref<vexa::AGameStateController> _gameStateController;
    double _askedUntil = 0;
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
    /// On while the land can't go there.
    engine::Ref<vexa::AToggleableBehaviour> EndToggle;
    /// On while no colour wins land and this is the way to some.
    engine::Ref<vexa::AToggleableBehaviour> WayOnToggle;

    void Initialize(vexa::AGameStateController& gameStateController, ChangeHeightButtonType type);
    /// Shows what a step brings, from the land that touches the region at each height.
    void UpdateButton(const std::vector<int>& land, int currentHeight);

    static void Describe(engine::TypeDescription<SkarnChangeHeightButton>& type);

protected:
    void Move(SkarnGamePlayer& player, vexa::IMapEventAggregator& bus) override;

private:
    int Delta() const { return _type == ChangeHeightButtonType::Raise ? 1 : -1; }

    ChangeHeightButtonType _type = ChangeHeightButtonType::Raise;
};

} // namespace skarn
