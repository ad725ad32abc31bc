#include "hexmap/world/MapServices.h"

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

} // namespace vexa
