#pragma once

#include "foundation/pools/SceneObjectPools.h"
#include "hexmap/camera/CameraController.h"
#include "hexmap/world/IGameWorld.h"
#include "hexmap/world/IMapGeneratorPresets.h"

namespace vexa
{

/// What the map code asks for so often that a look-up each time would be a waste. A game root keeps it up to date: it
/// passes on what is registered and unregistered, whatever the type's key.
struct MapServices
{
    engine::Ref<IMapEventAggregator> EventAggregator;
    engine::Ref<IMapSequencer> Sequencer;
    engine::Ref<IMapGeneratorPresets> GeneratorPresets;
    engine::Ref<IGameWorldState> GameWorld;
    engine::Ref<SceneObjectPools> ScenePools;
    engine::Ref<vexa::CameraController> CameraController;

    void OnServiceRegistered(engine::Object* service) { Store(service, service); }
    void OnServiceUnregistered(engine::Object* service) { Store(service, nullptr); }

private:
    /// `value` goes where the service belongs: the first of these that it is.
    void Store(engine::Object* service, engine::Object* value);
};

} // namespace vexa
