#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"
#include "engine/ui/Layouts.h"

namespace engine
{

/// Says how much room its object wants, or keeps it out of the layout around it.
class LayoutElement : public Component, public ILayoutElement
{
public:
    // Negative values leave it to the other elements on the object.

    const glm::vec2& MinimumSize() const { return _minimumSize; }
    void SetMinimumSize(const glm::vec2& size);
    const glm::vec2& PreferredSize() const { return _preferredSize; }
    void SetPreferredSize(const glm::vec2& size);
    /// Its share of the room that is left over.
    const glm::vec2& FlexibleSize() const { return _flexibleSize; }
    void SetFlexibleSize(const glm::vec2& size);
    /// The layout around it neither places nor counts it.
    bool IgnoresLayout() const { return _ignoresLayout; }
    void SetIgnoresLayout(bool ignores);

    LayoutSizes SizesAlong(int axis) const override;
    int LayoutPriority() const override { return 1; }

    static void Describe(TypeDescription<LayoutElement>& type);

private:
    void OnEnabled() override { Changed(); }
    void OnDisabled() override { Changed(); }
    void Changed();

    glm::vec2 _minimumSize{-1};
    glm::vec2 _preferredSize{-1};
    glm::vec2 _flexibleSize{-1};
    bool _ignoresLayout = false;
};

} // namespace engine
