#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

#include <string>

namespace engine
{
class Canvas;
}

namespace vexa
{

/// The back key shows and hides the canvas on this object and stops the game's time meanwhile.
class PauseManager : public engine::Component
{
public:
    void Pause();
    void Quit();
    static void Describe(engine::TypeDescription<PauseManager>& type);

private:
    void OnStarted() override;
    void OnFrame() override;
    engine::Ref<engine::Canvas> _canvas;
};

/// The button on this object changes to a screen.
class ChangeScreenButton : public engine::Component
{
public:
    std::string ScreenID;
    static void Describe(engine::TypeDescription<ChangeScreenButton>& type);

private:
    void OnCreated() override;
    void OnClick();
};

/// Once the phone has run low on memory, nothing is loaded ahead of time any more, in later runs too.
class LowMemoryDetectionForPreload : public engine::Component
{
private:
    void OnStarted() override;
    static void OnLowMemory();
};

} // namespace vexa
