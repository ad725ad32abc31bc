#pragma once

#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include "graphics/parallax/AParallaxLayer.h"

namespace engine
{
class RectTransform;
}

namespace skarn
{

/// Where the moving rectangle of a layer and the one that it rests in come from.
enum class ParallaxControlType
{
    /// The layer moves in a new rectangle around it.
    CreateParent,
    /// The layer rests, and its children move in a new rectangle.
    CreateChild,
    /// The designer names both.
    Manual
};

/// Moves a rectangle of the interface.
class Parallax2DLayer : public AParallaxLayer
{
public:
    // At these sides the layer moves only as far as it goes on covering the area that its holder lies in.

    bool ConstrainTop = false;
    bool ConstrainBottom = false;
    bool ConstrainLeft = false;
    bool ConstrainRight = false;

    // How much larger the layer becomes at each side, in its largest movements.

    float AutoExpandTop = 0;
    float AutoExpandBottom = 0;
    float AutoExpandLeft = 0;
    float AutoExpandRight = 0;

    ParallaxControlType ControlType = ParallaxControlType::CreateParent;
    engine::Ref<engine::RectTransform> ParentTransform;
    engine::Ref<engine::RectTransform> ChildTransform;

    void UpdateLayer(const glm::vec2& viewDirection) override;

    static void Describe(engine::TypeDescription<Parallax2DLayer>& type);

protected:
    void Initialize() override;

private:
    void MakeParentHolder();
    void MakeChildHolder();
    void Expand();
    void FindConstrainedRegion();

    bool _initialized = false;
    /// Offsets from here to there are allowed.
    glm::vec2 _lowest;
    glm::vec2 _highest;
    glm::vec2 _childOffset{0};
};

} // namespace skarn
