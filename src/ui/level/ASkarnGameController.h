#pragma once

#include "hexmap/turns/IntelligenceController.h"
#include "level/turns/ABaseSkarnGameStateController.h"

namespace skarn
{

class SkarnGameUIController;

/// Builds a level in its scene and starts it: levels and lessons do this in the same way. It owns the level's event bus
/// and its sequencer. A service, to be found under this class.
class ASkarnGameController : public engine::Component
{
public:
    engine::Ref<ABaseSkarnGameStateController> GameStateController;
    engine::Ref<SkarnGameUIController> GameUIController;
    /// Of everything that the level plays.
    float GlobalTimeScale = 1.3f;

    virtual void InitializeGame(std::shared_ptr<SkarnMapData> mapData);
    /// Lets the player in.
    void StartGame();
    void OnScreenFocusChange(bool hasFocus);
    void OnBackKeyPressed();
    /// Every world has its own.
    void ShowSky(int worldIndex);

    SkarnMapData& MapData() const { return *_mapData; }

    static void Describe(engine::TypeDescription<ASkarnGameController>& type);

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void SetCameraLimits() const;
    void OnNextTurnStarted(int playerNumber);
    void OnPlayerChanged(int playerNumber);
    void OnTurnEnded(int playerNumber);

    std::unique_ptr<vexa::MapEventAggregator> _bus;
    std::unique_ptr<vexa::MapSequencer> _sequencer;
    std::unique_ptr<vexa::IIntelligenceController> _intelligenceController;
    std::shared_ptr<SkarnMapData> _mapData;
};

/// The levels of the campaign.
class SkarnGameController : public ASkarnGameController
{
public:
    void InitializeGame(std::shared_ptr<SkarnMapData> mapData) override;

    static void Describe(engine::TypeDescription<SkarnGameController>& type);
};

} // namespace skarn
