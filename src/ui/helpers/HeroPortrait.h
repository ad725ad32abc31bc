#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/Image.h"

namespace skarn
{

/// The hero who is with the player, on the image beside it. Portraits are called like the hero and the mood:
/// "fox_cheer".
class HeroPortrait : public engine::Component
{
public:
    const std::string& Mood() const { return _mood; }
    void SetMood(const std::string& mood);

    static void Describe(engine::TypeDescription<HeroPortrait>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override { _listening.Clear(); }
    void Show();

    std::string _mood = "calm";
    engine::Connections _listening;
};

} // namespace skarn
