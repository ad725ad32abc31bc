#pragma once

#include "core/AGame.h"
#include "hexmap/world/MapServices.h"

namespace vexa
{

class ScreenManager;
class WindowManager;

/// The root of a game that is nothing but a hex map.
class HexGame : public AGame
{
public:
    float AnimationSpeedFactor = 1;
    MapServices Map;
    engine::Ref<vexa::WindowManager> WindowManager;
    engine::Ref<vexa::ScreenManager> ScreenManager;

    /// Null without a root; an error when the root is another game's.
    static HexGame* Instance();

protected:
    bool KeepAcrossScenes() const override { return true; }
    void OnServiceRegistered(TypeKey type, engine::Object* service) override;
    void OnServiceUnregistered(TypeKey type, engine::Object* service) override;
};

} // namespace vexa
