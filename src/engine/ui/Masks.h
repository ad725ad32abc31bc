#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace engine
{

/// Hides what lies below it and sticks out of its rectangle, and keeps taps from it.
class RectMask : public Component
{
private:
    void OnEnabled() override { Changed(); }
    void OnDisabled() override { Changed(); }
    void Changed();
};

/// Shows what lies below it only where the image on its object is, softly at its edges. Inside another one, the inner
/// picture counts, and of the outer one its rectangle.
class PictureMask : public Component
{
public:
    /// Whether the image itself is seen too.
    bool ShowsPicture() const { return _showsPicture; }
    void SetShowsPicture(bool shows);

    static void Describe(TypeDescription<PictureMask>& type);

private:
    void OnEnabled() override { Changed(); }
    void OnDisabled() override { Changed(); }
    void Changed();

    bool _showsPicture = true;
};

} // namespace engine
