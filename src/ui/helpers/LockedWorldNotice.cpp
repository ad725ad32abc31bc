/*
 * Shows a notification about a locked world, then stays silent for a cooldown measured in scaled
 * time.
 */
#include "ui/helpers/LockedWorldNotice.h"

#include "core/AGame.h"
#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "view/toasts/InGameNotificationManager.h"

namespace skarn
{

void LockedWorldNotice::Tell(int levelsToUnlock, const engine::Ref<engine::Sprite>& world)
{
    auto* notifications = vexa::AGame::Service<vexa::IInGameNotificationManager>();
    const double now = engine::Clock::Get().ScaledTime();
    // Without a manager it leaves before the cooldown starts, so a call that showed nothing does
    // not silence the next one.
    if (!notifications || now < _silentUntil)
        return;
    // With the default of 4, a notice at second 10 mutes calls until second 14; at 14 it speaks
    // again.
    _silentUntil = now + NotificationCD;
    DescTranslation.LocalizeParams = {std::make_shared<vexa::IntLocalizeParam>("levelsToUnlock", levelsToUnlock)};
    notifications->ShowNotification(std::make_shared<vexa::UniversalDescInGameNotification>(
        TitleTerm, DescTranslation, engine::Color::White(), world));
}

void LockedWorldNotice::Describe(engine::TypeDescription<LockedWorldNotice>& type)
{
    type.Field("LockedWorldTitleTerm", &LockedWorldNotice::TitleTerm);
    type.Field("LockedWorldDescTranslation", &LockedWorldNotice::DescTranslation);
    type.Field("NotificationCD", &LockedWorldNotice::NotificationCD);
}

} // namespace skarn
