#pragma once

#include "level/world/SkarnGameWorld.h"

namespace skarn
{

/// When a step of a lesson is over.
enum class TutorialStepEnd
{
    /// The player wants to go on.
    Continue,
    Move,
    /// All land is won. That ends every other step of a lesson, too.
    MapWon,
    Spell
};

/// A step of a lesson: what it says, and what it shows while it is current. Steps are a designer's data and know
/// nothing about the level between their calls.
class ABaseTutorialState
{
public:
    virtual ~ABaseTutorialState() = default;

    std::string DescriptionTerm;
    TutorialStepEnd Ends = TutorialStepEnd::Continue;
    /// For analytics, when the step ends; none without one.
    std::string OnboardingID;
    /// The same for each move that does not end it.
    std::string MoveOnboardingID;

    bool IsTapToContinue() const { return Ends == TutorialStepEnd::Continue; }
    virtual void OnStateEnter(SkarnGameWorld& world) const {}
    virtual void OnStateExit(SkarnGameWorld& world) const {}

    static void Describe(engine::TypeDescription<ABaseTutorialState>& type);
};

class IntroState : public ABaseTutorialState
{
};

/// The player's land shines.
class ShowOwnedLandState : public ABaseTutorialState
{
public:
    void OnStateEnter(SkarnGameWorld& world) const override;
    void OnStateExit(SkarnGameWorld& world) const override;
};

/// The camera comes near to the first wild land in sight that is meant.
class AShowWildLandState : public ABaseTutorialState
{
public:
    void OnStateEnter(SkarnGameWorld& world) const override;

protected:
    virtual bool IsMeant(const SkarnGameWorld& world, const SkarnHexCell& cell) const = 0;
};

/// At another height than the region.
class ShowHeightsState : public AShowWildLandState
{
protected:
    bool IsMeant(const SkarnGameWorld& world, const SkarnHexCell& cell) const override;
};

class ShowObjectState : public AShowWildLandState
{
protected:
    bool IsMeant(const SkarnGameWorld& world, const SkarnHexCell& cell) const override;
};

class ShowWaterState : public AShowWildLandState
{
protected:
    bool IsMeant(const SkarnGameWorld& world, const SkarnHexCell& cell) const override { return !cell.IsConvertible(); }
};

/// The player moves: on cells that touch the region, and that the step allows.
class AMoveState : public ABaseTutorialState
{
public:
    virtual bool CanConvert(const SkarnHexCell& cell) const { return cell.IsNeighbouringCell(); }

    /// Lets the cell shine that is to be tapped; the hand follows when the camera is there.
    void OnStateEnter(SkarnGameWorld& world) const override;
    void OnStateExit(SkarnGameWorld& world) const override;

protected:
    void ShowTarget(SkarnGameWorld& world, float secondsToHint) const;
    /// The one that is farthest to the right; null when there is none.
    SkarnHexCell* FindTarget(const SkarnGameWorld& world) const;
};

class FirstMoveState : public AMoveState
{
};
class ContinueConvertingState : public AMoveState
{
};

/// Steps up or down, by a tap on land that lies there. The camera is near already.
class ChangeHeightState : public AMoveState
{
public:
    void OnStateEnter(SkarnGameWorld& world) const override;
};

/// The player moves by the level's arrows, not on the land.
class ConvertUsingButton : public AMoveState
{
public:
    bool CanConvert(const SkarnHexCell&) const override { return false; }
    void OnStateEnter(SkarnGameWorld& world) const override;
};

/// Only the cell with the thing that the lesson is about.
class ConvertObjectState : public AMoveState
{
public:
    bool CanConvert(const SkarnHexCell& cell) const override;
};

class DescribeManaState : public ABaseTutorialState
{
public:
    void OnStateEnter(SkarnGameWorld& world) const override;
    void OnStateExit(SkarnGameWorld& world) const override;
};

class UseManaPotionState : public ABaseTutorialState
{
public:
    void OnStateEnter(SkarnGameWorld& world) const override;
};

class FinalTutorialState : public ABaseTutorialState
{
public:
    void OnStateEnter(SkarnGameWorld& world) const override;
};

} // namespace skarn
