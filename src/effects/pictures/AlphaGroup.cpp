/*
 * Writes Alpha to the renderers only when it differs from the value written last; _shownAlpha
 * starts at -1, so the default of 1 is written too.
 */
#include "effects/pictures/AlphaGroup.h"

#include "engine/describe/TypeDescription.h"

namespace pellmore
{

void AlphaGroup::OnUpdate()
{
    if (Alpha == _shownAlpha)
        return;
    _renderers.SetAlpha(Alpha);
    _shownAlpha = Alpha;
}

void AlphaGroup::Describe(engine::TypeDescription<AlphaGroup>& type)
{
    type.Field("Alpha", &AlphaGroup::Alpha);
    type.Method("SetAlpha", &AlphaGroup::SetAlpha);
}

} // namespace pellmore
