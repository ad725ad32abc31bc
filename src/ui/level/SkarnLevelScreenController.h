#pragma once

#include "money/windows/ExtendedControllers.h"
#include "offers/ShortcutOfferController.h"
#include "ui/level/ASkarnGameController.h"
#include "view/screens/BaseScreenController.h"

namespace skarn
{

/// The screen on which a level is played. It comes with the level's map.
class SkarnLevelScreenController : public ScreenControllerExtended
{
public:
    engine::Ref<ASkarnGameController> GameController;
    /// Null where no video is to lie over the map.
    engine::Ref<ShortcutOfferController> ShortcutOfferButton;

    static void Describe(engine::TypeDescription<SkarnLevelScreenController>& type);

protected:
    void PrepareScreen(const vexa::ScreenArguments& arguments) override;
    void OnScreenOpened() override;
    void OnScreenReady() override;
    void OnScreenFocusChange(bool hasFocus) override;
    void HandleBackKeyPress() override { GameController->OnBackKeyPressed(); }

private:
    std::shared_ptr<SkarnMapData> _mapData;
};

} // namespace skarn
