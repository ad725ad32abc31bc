#pragma once

#include "engine/base/Color.h"
#include "engine/base/Described.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Component.h"

namespace vexa
{

/// Tells the player, as soon as a screen is open, that something that was saved could not be read.
class DamagedSaveToast : public engine::Component
{
public:
    std::string TitleTerm;
    std::string TextTerm;
    engine::Ref<engine::Sprite> Icon;
    engine::Color TitleColor;

    static void Describe(engine::TypeDescription<DamagedSaveToast>& type);

private:
    void OnStarted() override;
    void OnScreenChanged(const std::string& screenName);
};

} // namespace vexa
