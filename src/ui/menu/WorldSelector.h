#pragma once

#include "campaign/AWorldDefinitionPreset.h"
#include "engine/text/Localize.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/menu/SwipeSnapController.h"
#include "ui/menu/WorldProgressDisplay.h"
#include "ui/menu/WorldSelectIcon.h"
#include "view/controls/DynamicObjectList.h"

namespace skarn
{

/// The worlds of the campaign, side by side, and the name of the one in the middle.
class WorldSelector : public SwipeSnapController
{
public:
    using Worlds = std::vector<engine::Ref<AWorldDefinitionPreset>>;

    engine::Ref<engine::CanvasGroup> TitleGroup;
    engine::Ref<engine::Localize> WorldTitle;
    engine::Ref<engine::SceneObject> WorldIconTemplate;
    /// Optional.
    engine::Ref<WorldProgressDisplay> Progress;

    void Initialize(const Worlds& worlds);
    /// Something was won: worlds may be open now.
    void UpdateWorlds();
    bool IsCurrentWorldUnlocked() const;
    void TellIfLocked() { _worldIconList[SelectedPage]->TellIfLocked(); }

    int NumberOfItems() const override { return static_cast<int>(_worldPresets.size()); }
    void OnTouched() override;

    static void Describe(engine::TypeDescription<WorldSelector>& type);

protected:
    void OnStarted() override;
    void ChangeContentPosition(float x) override;

private:
    /// On a wide screen they stand further apart, so that one sees none but the chosen one.
    void SpreadWorlds();
    void SetActiveWorld(int index);
    void ShowSky() const;
    /// Their pictures are large: each is read when the strip begins to move towards its world.
    void ShowNearWorlds();
    int NearestWorld() const;

    Worlds _worldPresets;
    vexa::DynamicObjectList<WorldSelectIcon> _worldIconList;
};

} // namespace skarn
