#include "hexmap/world/HexGame.h"

namespace vexa
{

void MapServices::Store(engine::Object* service, engine::Object* value)
{
    const auto fits = [&]<class T>(engine::Ref<T>& place)
    {
        if (!dynamic_cast<T*>(service))
            return false;
        place = dynamic_cast<T*>(value);
        return true;
    };
    fits(EventAggregator) || fits(Sequencer) || fits(GeneratorPresets) || fits(GameWorld) || fits(ScenePools) ||
        fits(CameraController);
}

HexGame* HexGame::Instance()
{
    AGame* root = AGame::Instance();
    return root ? &dynamic_cast<HexGame&>(*root) : nullptr;
}

void HexGame::OnServiceRegistered(TypeKey type, engine::Object* service)
{
    AGame::OnServiceRegistered(type, service);
    Map.OnServiceRegistered(service);
}

void HexGame::OnServiceUnregistered(TypeKey type, engine::Object* service)
{
    AGame::OnServiceUnregistered(type, service);
    Map.OnServiceUnregistered(service);
}

} // namespace vexa
