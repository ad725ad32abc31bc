#pragma once

#include "engine/app/FrameLoop.h"
#include "engine/audio/Audio.h"
#include "level/events/LevelEvents.h"
#include "level/SkarnGame.h"
#include "level/turns/SkarnGameStateController.h"
#include "level/world/HeadlessWorldGraphics.h"
#include "level/world/SkarnGameWorld.h"

#include <stdexcept>

namespace skarn
{

/// A running level that nobody draws. Several may follow each other in one game.
class HeadlessLevel
{
public:
    HeadlessLevel() = default;
    HeadlessLevel(const HeadlessLevel&) = delete;
    virtual ~HeadlessLevel() { End(); }

    vexa::MapEventAggregator Bus;
    vexa::MapSequencer Sequencer;
    SkarnGameWorld* World = nullptr;
    /// Null until turns begin.
    SkarnGameStateController* Turns = nullptr;
    /// For a level that is drawn after all; set before it starts.
    engine::Ref<ASkarnWorldGraphics> Looks;
    /// What waves have paid, which is a Hex for every cell.
    int Paid = 0;

    void Start(std::shared_ptr<SkarnMapData> data)
    {
        if (!engine::Audio::Get().FindGroup("Hex_Appear"))
            engine::Audio::Get().Load("content/sounds");
        BeginGame();
        vexa::AGame::RegisterService<vexa::IMapEventAggregator>(&Bus);
        vexa::AGame::RegisterService<vexa::IMapSequencer>(&Sequencer);
        Bus.Register<vexa::AddCurrencyToPlayerEvent>(vexa::EventHandler<vexa::AddCurrencyToPlayerEvent>(
            vexa::AGame::Instance(), [this](const auto& event) { Paid += event.CurrencyAmountsInt.at(0).Value; }));
        engine::SceneObject& object = engine::SceneObject::Create("World");
        World = &object.AddComponent<SkarnGameWorld>();
        World->Haste = 1;
        World->WorldGraphics = Looks ? Looks.Get() : &object.AddComponent<HeadlessWorldGraphics>();
        vexa::AGame::RegisterService<vexa::IGameWorldState>(World);
        World->LoadWorld({std::move(data), &Bus, &Sequencer});
        World->SetObserver(1);
    }

    /// Once for all its levels.
    static void BeginGame()
    {
        if (!vexa::AGame::Instance())
            engine::SceneObject::Create("Game").AddComponent<SkarnGame>();
    }

    /// From now on taps and buttons are moves, and the level can be won and lost.
    void BeginTurns()
    {
        Turns = &World->GetSceneObject().AddComponent<SkarnGameStateController>();
        Turns->LevelWorld = World;
        Frame();
        Turns->InitializeGame();
        PlayOut();
    }

    /// Queues it as a move is queued, and lets everything play to its end.
    template <class Action, class... Arguments>
    void Play(Arguments&&... arguments)
    {
        Sequencer.AppendMapEvent(std::make_shared<Action>(*World, std::forward<Arguments>(arguments)...));
        PlayOut();
    }
    /// Throws when something never ends.
    void PlayOut()
    {
        for (int frames = 0; Sequencer.IsPlaying(); ++frames)
        {
            if (frames == 10'000)
                throw std::logic_error("An action never ends");
            Frame();
        }
    }
    virtual void Frame() { engine::FrameLoop::Get().Run(0.1); }

protected:
    void End()
    {
        if (!World)
            return;
        Sequencer.Dispose();
        Bus.Dispose();
        vexa::AGame::UnregisterService<vexa::IMapEventAggregator>(&Bus);
        vexa::AGame::UnregisterService<vexa::IMapSequencer>(&Sequencer);
        vexa::AGame::UnregisterService<vexa::IGameWorldState>(World);
        World->UnloadWorld();
        engine::DestroyNow(&World->GetSceneObject());
        World = nullptr;
    }
};

} // namespace skarn
