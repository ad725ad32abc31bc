#pragma once

#include "economy/rewards/CurrencyRewards.h"
#include "engine/graphics/Sprite.h"
#include "hexmap/coordinates/CubeCoordinates.h"
#include "hexmap/events/MapEventAggregator.h"

#include <glm/vec3.hpp>
#include <optional>

namespace skarn
{

class ABaseBoosterPreset;
enum class GameSpeed;
class SkarnBiomePreset;
class SkarnGamePlayer;

// What the parts of a level tell each other on its bus, besides the records of the hex map. Records hold plain
// pointers: they are read while the event is raised and not kept.

// --- Moves ---

struct PlayerChangedBiomeEvent : vexa::IPlayerActionEvent
{
    PlayerChangedBiomeEvent(SkarnGamePlayer* player, SkarnBiomePreset* newBiome) : Player(player), NewBiome(newBiome) {}
    SkarnGamePlayer* Player;
    SkarnBiomePreset* NewBiome;
};

struct PlayerChangedHeightEvent : vexa::IPlayerActionEvent
{
    PlayerChangedHeightEvent(SkarnGamePlayer* player, int changeDelta) : Player(player), ChangeDelta(changeDelta) {}
    SkarnGamePlayer* Player;
    /// One step: -1 or 1.
    int ChangeDelta;
};

/// So many moves more, or fewer.
struct PlayerMovesChangedEvent : vexa::IPlayerActionEvent
{
    PlayerMovesChangedEvent(SkarnGamePlayer* player, int movesCount, bool checkEndgameCondition)
        : Player(player), MovesCount(movesCount), CheckEndgameCondition(checkEndgameCondition)
    {
    }
    SkarnGamePlayer* Player;
    int MovesCount;
    bool CheckEndgameCondition;
};

/// A counted move is over.
struct TurnEndedEvent : vexa::IEvent
{
    explicit TurnEndedEvent(bool addingBonusMoves) : AddingBonusMoves(addingBonusMoves) {}
    bool AddingBonusMoves;
};

enum class ComboEventType
{
    Increment,
    Reset
};

struct ComboCounterEvent : vexa::IEvent
{
    ComboCounterEvent(ComboEventType type, int newCombo) : Type(type), NewCombo(newCombo) {}
    ComboEventType Type;
    /// The new total.
    int NewCombo;
};

/// A move, a spell or a thing has come to the last land that it shows; the rest of it only trails off.
struct ActShownEvent : vexa::IEvent
{
};

struct BoosterActivatedEvent : vexa::IEvent
{
    explicit BoosterActivatedEvent(const ABaseBoosterPreset* booster) : Booster(booster) {}
    const ABaseBoosterPreset* Booster;
};

/// The wave has passed a cell that was won.
struct ManaConvertedEvent : vexa::IEvent
{
    explicit ManaConvertedEvent(const glm::vec3& position) : Position(position) {}
    /// Of the cell, in the world.
    glm::vec3 Position;
};

// --- Out of moves, the end, the ways out ---

struct OutOfTurnsEvent : vexa::IEvent
{
    OutOfTurnsEvent(bool possibleExtraTurns, int bonusMoves)
        : PossibleExtraTurns(possibleExtraTurns), BonusMoves(bonusMoves)
    {
    }
    bool PossibleExtraTurns;
    int BonusMoves;
};

struct AddBonusMovesEvent : vexa::IEvent
{
    explicit AddBonusMovesEvent(int bonusMovesAdded) : BonusMovesAdded(bonusMovesAdded) {}
    int BonusMovesAdded;
};

struct LevelEndedEvent : vexa::IEvent
{
    explicit LevelEndedEvent(bool won) : Won(won) {}
    bool Won;
};

struct ShowAfterLevelWindowEvent : vexa::IEvent
{
    bool Won = false;
    bool FirstTry = false;
    int Stars = 0;
    int OldStars = 0;
    int Score = 0;
    int Turns = 0;
    int MaxTurns = 0;
    engine::Ref<engine::Sprite> WorldSprite;
    bool IsNewTurns = false;
    bool IsNewScore = false;
    /// Counts from 1.
    int LevelNumber = 0;
    int WorldIndex = 0;
    int TargetTurns = 0;
    /// What new stars bring; null for none. The player is owed it already.
    std::shared_ptr<vexa::CurrencyIntRewardInstance> Reward;
    /// The usual is not for this level.
    bool HasOwnReward = false;
};

struct SkarnNextLevelEvent : vexa::IEvent
{
};
struct SkarnRestartLevelEvent : vexa::IEvent
{
};

struct QuitMapEvent : vexa::IEvent
{
    explicit QuitMapEvent(bool quitToMenu = false) : QuitToMenu(quitToMenu) {}
    /// Else to the campaign's page.
    bool QuitToMenu;
};

// --- What the controls show ---

/// Something was done in the interface that goes by a name.
struct UIEvent : vexa::IEvent
{
    explicit UIEvent(std::string id) : ID(std::move(id)) {}
    std::string ID;

    /// What is selected on the map is no longer.
    static UIEvent DeselectMapObjectBtnEvent() { return UIEvent("_DeselectMOBtnClick"); }
};

/// Something that the controls show has changed.
struct UpdateUIEvent : vexa::IEvent
{
};

struct ToggleControlButtonsEvent : vexa::IEvent
{
    explicit ToggleControlButtonsEvent(bool isActive) : IsActive(isActive) {}
    bool IsActive;
};

struct ChangeGameSpeedEvent : vexa::IEvent
{
    explicit ChangeGameSpeedEvent(GameSpeed speed) : Speed(speed) {}
    GameSpeed Speed;
};

/// The move that wins most now.
struct ShowPlayHintEvent : vexa::IEvent
{
    enum class Type
    {
        None,
        Biome,
        HeightDown,
        HeightUp
    };
    explicit ShowPlayHintEvent(Type hintType) : HintType(hintType) {}
    explicit ShowPlayHintEvent(SkarnBiomePreset* biome) : HintType(Type::Biome), Biome(biome) {}
    Type HintType;
    SkarnBiomePreset* Biome = nullptr;
    bool ShowImmediately = false;
};

/// Every tap on the map.
struct SpawnClickParticlesEvent : vexa::IEvent
{
    explicit SpawnClickParticlesEvent(const glm::vec3& position) : Position(position) {}
    glm::vec3 Position;
};

// --- The camera ---

struct ToggleAutoCameraEvent : vexa::IEvent
{
    explicit ToggleAutoCameraEvent(bool isAutoCameraOn) : IsAutoCameraOn(isAutoCameraOn) {}
    bool IsAutoCameraOn;
};

/// Without a set-up of its own, or from as far away: the whole revealed map.
struct FocusCameraEvent : vexa::IEvent
{
    FocusCameraEvent() = default;
    explicit FocusCameraEvent(const glm::vec3& position) : Position(position), UseCustomSetup(true) {}
    FocusCameraEvent(const glm::vec3& position, float zoomSize)
        : Position(position), ZoomSize(zoomSize), UseCustomSetup(true)
    {
    }
    /// Seconds.
    std::optional<float> Duration;
    std::optional<glm::vec3> Position;
    std::optional<float> ZoomSize;
    /// y turns the camera, in degrees.
    std::optional<glm::vec3> Rotation;
    std::optional<float> VerticalAngle;
    bool UseCustomSetup = false;
};

struct ShakeCameraEvent : vexa::IEvent
{
    enum class ShakeType
    {
        light,
        medium,
        strong
    };
    explicit ShakeCameraEvent(ShakeType type) : Type(type) {}
    ShakeType Type;
};

} // namespace skarn
