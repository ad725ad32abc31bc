#pragma once

#include "engine/ui/Image.h"
#include "view/texts/UniversalTranslation.h"

namespace skarn
{

/// Tells what a locked world takes, but not with every tap.
struct LockedWorldNotice
{
    std::string TitleTerm;
    /// Gets the parameter "levelsToUnlock".
    vexa::UniversalTranslation DescTranslation;
    /// Seconds in which it does not say it again.
    float NotificationCD = 4;

    void Tell(int levelsToUnlock, const engine::Ref<engine::Sprite>& world);

    static void Describe(engine::TypeDescription<LockedWorldNotice>& type);

private:
    double _silentUntil = 0;
};

} // namespace skarn
