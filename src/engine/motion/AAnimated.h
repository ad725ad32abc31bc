#pragma once

#include "engine/object/Component.h"

#include <vector>

namespace engine
{

class Model;

/// Something that plays clips: moved on once a frame, after the tweens, while it is enabled on an active object.
class AAnimated : public Component
{
public:
    /// Goes on while the game's time stands still.
    bool UnscaledTime = false;
    /// Whose clips are meant where a clip names a model's clip but no model.
    Ref<engine::Model> Model;

    static void Describe(TypeDescription<AAnimated>& type);

protected:
    void OnEnabled() override;

private:
    friend class Animations;
    virtual void Animate(float seconds) = 0;

    bool _listed = false;
};

/// All that play clips.
class Animations
{
public:
    Animations();
    static Animations& Get();

    /// Called by the frame loop.
    void Run();

private:
    friend class AAnimated;
    std::vector<Ref<AAnimated>> _all;
};

} // namespace engine
