#pragma once

#include "engine/base/Signal.h"

namespace vexa
{

/// How many frames per second the player wants, kept in the preferences as "TargetFPS".
class FrameRateSetter
{
public:
    /// Hears every choice.
    static engine::Signal<int>& OnTargetFpsChanged();

    static int GetTargetFps();
    /// The player's choice: applied, kept and announced.
    static void SetTargetFps(int value);
    /// Applied as long as the player has chosen nothing.
    static void SetDefaultFrameRate(int defaultValue);

    /// Has the stored choice applied when the application starts.
    static void ApplyAtStart();

private:
    static void ClearOnReload();
    static void OnRuntimeMethodLoad();
};

} // namespace vexa
