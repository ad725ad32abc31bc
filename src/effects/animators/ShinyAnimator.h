#pragma once

#include "effects/animators/ShinyWrapper.h"
#include "effects/materials/DynamicMaterial.h"
#include "effects/timing/TimeAnimatorEngine.h"

namespace pellmore
{

/// The way that a light takes over a picture.
enum class ShinyType
{
    /// Aslant, from the upper left to the lower right.
    CLASSIC,
    LEFT,
    TOP,
    /// From the edge to the middle.
    CENTER,
    /// As the designer's texture says: the light reaches a point when it stands at that point's alpha.
    CUSTOM
};

/// The textures of the ways that come with the game.
class ShinyShared
{
public:
    ShinyShared();
    static ShinyShared& Instance();

    engine::Ref<engine::Texture> CLASSIC, LEFT, TOP, CENTER;

    bool IsInDatabase(const engine::Ref<engine::Texture>& texture) const;
    const engine::Ref<engine::Texture>& GetTexture(ShinyType type) const;
};

/// Lets a light sweep over the picture of the dynamic material beside it.
class ShinyAnimator : public TimeAnimatorEngine
{
public:
    pellmore::ShinyType ShinyType = pellmore::ShinyType::CLASSIC;
    /// One of one's own makes the type CUSTOM.
    engine::Ref<engine::Texture> ShinyTexture;
    /// Where the light stands at the start and at the end: it is outside of the picture below 0 and above 1.
    glm::vec2 ShinyMove{1.18f, 0};
    engine::Gradient ShinyColor;
    ShinySettings Settings;

    /// After changing one of the above.
    void SetAllValues();

    static void Describe(engine::TypeDescription<ShinyAnimator>& type);

private:
    void OnEnabled() override;
    void UpdateProgress(float progressValue, bool turnOff) override;
    void ChooseTexture();

    engine::Ref<DynamicMaterial> _material;
    ShinyWrapper _shiny;
    engine::Ref<engine::Texture> _customTexture;
    RendererState _lastState;
};

} // namespace pellmore
