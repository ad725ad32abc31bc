#pragma once

#include "engine/text/Localize.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "ui/helpers/LockedWorldNotice.h"
#include "view/controls/Toggles.h"
#include "view/screens/ParentViewBehaviour.h"

namespace skarn
{

/// Shows the next world as soon as the player gets near it, until it has been played.
class AfterLevelNewWorldButtonController : public vexa::ParentViewBehaviour
{
public:
    static constexpr const char* NewWorldClickedEventID = "NewWorldClickedEvent";

    engine::Ref<engine::Button> NewWorldButton;
    engine::Ref<engine::CanvasGroup> ButtonGroup;
    /// Paler while the world is locked.
    engine::Ref<engine::CanvasGroup> Words;
    engine::Ref<engine::Label> TextProgress;
    engine::Ref<engine::Localize> WorldName;
    engine::Ref<engine::Image> WorldImage;
    engine::Ref<vexa::AToggleableBehaviour> UnlockedToggle;
    LockedWorldNotice Notice;

    void Initialize(int targetWorld, bool enable);
    /// Only while it is shown.
    void EnableClick(bool enable);
    void ShowButton(bool show);
    /// By the last level that was won.
    bool HasWorldJustOpened() const { return _hasWorldJustOpened; }

    static void Describe(engine::TypeDescription<AfterLevelNewWorldButtonController>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void OnClick();

    int _targetWorld = 0;
    int _requiredLevels = 0;
    bool _shouldShowButton = false;
    bool _isShown = false;
    bool _isTargetWorldUnlocked = false;
    bool _hasWorldJustOpened = false;
    engine::Connections _clicks;
};

} // namespace skarn
