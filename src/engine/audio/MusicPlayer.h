#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace engine
{

/// Lets music play from when it is enabled. The music goes on until another player has its turn, so scenes that follow
/// each other with the same music share it without a break.
class MusicPlayer : public Component
{
public:
    /// A group of the music bus; none lets the music fade out.
    std::string GroupName;
    float FadeSeconds = 1;
    bool Repeat = true;

    static void Describe(TypeDescription<MusicPlayer>& type);

private:
    void OnEnabled() override;
};

} // namespace engine
