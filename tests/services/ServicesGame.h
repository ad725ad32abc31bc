#pragma once

#include "core/DefaultGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/DateTime.h"
#include "engine/object/SceneObject.h"
#include "progress/GlobalData.h"
#include "support/SaveFolder.h"

/// A game with nothing but the services that a test adds. Its files outlast a restart.
class ServicesGame
{
public:
    explicit ServicesGame(bool withSettings = true) : Folder(withSettings)
    {
        engine::SceneObject::Create("Game").AddComponent<vexa::DefaultGame>();
    }

    /// As if the player had closed the game and opened it so much later.
    void Restart(std::int64_t secondsLater = 0)
    {
        const std::int64_t now = engine::Clock::Get().UtcTicks();
        Folder.StartAgain();
        engine::Clock::Get().SetManual(now + secondsLater * engine::TimeSpan::TicksPerSecond);
        engine::SceneObject::Create("Game").AddComponent<vexa::DefaultGame>();
    }

    template <class T, class Prepare>
    static T& Add(Prepare prepare)
    {
        engine::BuildScope build;
        T& service = engine::SceneObject::Create("Service").AddComponent<T>();
        if constexpr (requires { service.RegInGlobalManager; })
            service.RegInGlobalManager = true;
        prepare(service);
        return service;
    }
    template <class T>
    static T& Add()
    {
        return Add<T>([](T&) {});
    }

    /// So that levels can be won.
    void AddCampaign() { vexa::AGame::RegisterService<skarn::IWorldSaves>(&_worlds); }

    static void Frames(int count, double seconds = 1.0 / 60)
    {
        for (int i = 0; i < count; ++i)
            engine::FrameLoop::Get().Run(seconds);
    }

    SaveFolder Folder;

private:
    struct Worlds : engine::Object, skarn::IWorldSaves
    {
        std::vector<SaveFile> GetWorldSaves() const override { return {{"world0", ""}}; }
    } _worlds;
};
