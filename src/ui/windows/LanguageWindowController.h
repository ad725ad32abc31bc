#pragma once

#include "money/windows/ExtendedControllers.h"

namespace engine
{
class RectTransform;
}

namespace skarn
{

/// The languages to choose from, each as a button with a SetLanguage. The player's own is marked.
class LanguageWindowController : public WindowControllerExtended
{
public:
    std::vector<engine::Ref<engine::SceneObject>> LanguageButtons;
    engine::Ref<engine::RectTransform> Selection;
    std::string SelectionSoundName;

    void PrepareToOpenWindow(const engine::Value& context) override;
    void OnWindowOpened() override;

    static void Describe(engine::TypeDescription<LanguageWindowController>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void OnLanguageSet();
    void UpdateSelection();

    engine::Connections _clicks;
};

} // namespace skarn
