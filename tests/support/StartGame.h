#pragma once

#include "engine/app/Application.h"
#include "engine/app/FrameLoop.h"
#include "engine/audio/Audio.h"
#include "engine/base/Files.h"
#include "engine/object/Scene.h"
#include "progress/GlobalData.h"
#include "skarn/GameContent.h"

/// Starts the whole game as ./play does, on the folder and the screen that the caller has set up. It needs about
/// fifteen frames to its menu. A new player would have a lesson first.
inline void StartGame(int frames, bool isNewPlayer = false)
{
    skarn::OpenGameContent();
    if (!isNewPlayer)
        skarn::GlobalData::ApplicationData().TutorialPlayed = true;
    engine::Audio::Get().Load(engine::ContentFolder() / "sounds");
    engine::Application::Get().Start();
    engine::Scenes::Get().Load("Start");
    for (int frame = 0; frame < frames; ++frame)
        engine::FrameLoop::Get().Run(1 / 60.0);
}
