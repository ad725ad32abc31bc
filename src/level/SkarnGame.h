#pragma once

#include "core/AGame.h"
#include "foundation/logic/CameraPositionTranslator.h"
#include "foundation/sequencing/Sequencer.h"
#include "hexmap/world/MapServices.h"
#include "view/windows/WindowDefinition.h"

namespace vexa
{
class ScreenManager;
class WindowManager;
} // namespace vexa

namespace skarn
{

/// Says where places of the level's map are on the screen.
class LevelPositionTranslator : public vexa::CameraPositionTranslator
{
public:
    static void Describe(engine::TypeDescription<LevelPositionTranslator>& type);
};

/// The game's root. It lives from the start to the end of the run and keeps what every level uses at hand.
class SkarnGame : public vexa::AGame
{
public:
    ~SkarnGame() override;

    /// Tells of the reward for those who signed up before the game was out.
    engine::Ref<vexa::WindowDefinition> PreregistrationWindow;

    // For the menu and the window after a level: true once they have happened in this run.

    bool AnimateMenuFromStarsDone = false;
    bool WatchedAfterLevelMultiplicationAd = false;

    /// Null without a root; an error when the root is another game's.
    static SkarnGame* Instance();

    /// The services of the running level; empty places when there is none.
    static const vexa::MapServices& Map();
    static vexa::WindowManager* WindowManager();
    static vexa::ScreenManager* ScreenManager();

    /// z is the distance from the camera. Without a level the position comes back as it is.
    static glm::vec3 ToScreenPosition(const glm::vec3& worldPosition);
    static glm::vec3 ToViewportPosition(const glm::vec3& worldPosition);

    /// Once, to those who got it. True when the window opens.
    static bool TryShowPreregistrationNotification();

    static void Describe(engine::TypeDescription<SkarnGame>& type);

protected:
    bool KeepAcrossScenes() const override { return true; }
    void SetupOnCreate() override;
    void OnServiceRegistered(vexa::TypeKey type, engine::Object* service) override;
    void OnServiceUnregistered(vexa::TypeKey type, engine::Object* service) override;

private:
    vexa::MapServices _map;
    std::unique_ptr<vexa::SceneObjectPools> _pools;
    std::unique_ptr<vexa::Sequencer> _sequencer;
};

} // namespace skarn
