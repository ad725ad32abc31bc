#pragma once

#include "engine/ui/widgets/ScrollArea.h"
#include "money/windows/ExtendedControllers.h"
#include "ui/achievements/AchievementsEntry.h"
#include "view/controls/DynamicObjectList.h"

namespace skarn
{

/// All achievements, those that wait to be claimed first.
class AchievementsWindow : public WindowControllerExtended
{
public:
    /// Template and parent of the entries.
    vexa::DynamicObjectList<AchievementsEntry> Entries;
    engine::Ref<engine::ScrollArea> AchievementScroll;

    void PrepareToOpenWindow(const engine::Value& context) override;

    static void Describe(engine::TypeDescription<AchievementsWindow>& type);

protected:
    void OnShow() override;
    void HandleGameEvent(const std::string& eventID, bool& stopPropagation, const engine::Value& param) override;
};

/// Says on the menu's button how much waits to be claimed.
class AchievementsWindowButton : public engine::Component
{
public:
    engine::Ref<engine::SceneObject> Notification;
    /// Optional.
    engine::Ref<engine::Label> Count;

    static void Describe(engine::TypeDescription<AchievementsWindowButton>& type);

private:
    void OnCreated() override;
    void UpdateNotification(const LeveledAchievement&) { ShowNotification(); }
    void ShowNotification();
};

} // namespace skarn
