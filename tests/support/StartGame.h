#pragma once

#include "engine/app/Application.h"
#include "engine/app/FrameLoop.h"
#include "engine/audio/Audio.h"
#include "engine/base/Files.h"
#include "engine/object/Scene.h"
#include "skarn/GameContent.h"

/// Starts the whole game as ./play does, on the folder and the screen that the caller has set up. It needs about sixty
/// frames to its menu.
inline void StartGame(int frames)
{
    skarn::OpenGameContent();
    engine::Audio::Get().Load(engine::ContentFolder() / "sounds");
    engine::Application::Get().Start();
    engine::Scenes::Get().Load("Start");
    for (int frame = 0; frame < frames; ++frame)
        engine::FrameLoop::Get().Run(1 / 60.0);
}
