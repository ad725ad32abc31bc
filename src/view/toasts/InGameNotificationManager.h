#pragma once

#include "core/IEventAggregator.h"
#include "foundation/sequencing/ARoutineSequenceAction.h"
#include "foundation/sequencing/ISequencer.h"
#include "foundation/sequencing/TweenSequenceAction.h"
#include "view/screens/ParentViewBehaviour.h"
#include "view/toasts/InGameNotification.h"

#include <deque>

namespace vexa
{

/// On the root of a toast's panel: plays its whole life. The panel must end invisible, it is used again.
class AInGameNotificationController : public engine::Component
{
public:
    engine::Signal<AInGameNotificationController&> OnComplete;

    virtual InGameNotificationView* View() const = 0;
    virtual void StartAnimation(ISequencer& sequencer) = 0;

protected:
    /// Runs the panel's animation and tells OnComplete when it ends. A panel keeps its one action.
    void Run(ISequencer& sequencer, engine::TweenHandle animation);
    /// Hears the end of the action and passes it on.
    void OnSequenceComplete(ISequenceAction& action);
    void OnDestroyed() override;

    std::shared_ptr<TweenSequenceAction> SequenceAction;
};

struct CustomUniversalNotificationEvent : IEvent
{
    CustomUniversalNotificationEvent(UniversalTranslation translation, engine::Ref<engine::Sprite> icon)
        : Translation(std::move(translation)), Icon(std::move(icon))
    {
    }
    UniversalTranslation Translation;
    engine::Ref<engine::Sprite> Icon;
};

/// Without a title it is one line.
struct CustomLocalizedNotificationEvent : IEvent
{
    CustomLocalizedNotificationEvent(std::string titleTerm, std::string infoTerm, engine::Ref<engine::Sprite> icon,
                                     const engine::Color& titleColor)
        : TitleTerm(std::move(titleTerm)), InfoTerm(std::move(infoTerm)), Icon(std::move(icon)), TitleColor(titleColor)
    {
    }
    std::string TitleTerm;
    std::string InfoTerm;
    engine::Ref<engine::Sprite> Icon;
    engine::Color TitleColor;
};

/// Without a title it is one line.
struct CustomNotificationEvent : IEvent
{
    CustomNotificationEvent(std::string titleText, std::string infoText, engine::Ref<engine::Sprite> icon,
                            const engine::Color& titleColor)
        : TitleText(std::move(titleText)), InfoText(std::move(infoText)), Icon(std::move(icon)), TitleColor(titleColor)
    {
    }
    std::string TitleText;
    std::string InfoText;
    engine::Ref<engine::Sprite> Icon;
    engine::Color TitleColor;
};

class IInGameNotificationManager
{
public:
    virtual ~IInGameNotificationManager() = default;
    virtual void ShowNotification(std::shared_ptr<IInGameNotification> notification) = 0;
};

/// Small panels that come, stay for a moment and go, one under the other; a few at a time, the others wait.
class InGameNotificationManager : public BaseParentViewBehaviour, public IInGameNotificationManager
{
public:
    bool RegInGlobalManager = false;
    /// Its root has an AInGameNotificationController.
    engine::Ref<engine::SceneObject> NotificationTemplate;
    engine::Ref<engine::SceneObject> ParentTransform;
    std::int32_t MaxActiveNotifications = 3;
    float Spacing = 10;
    /// How far panels move up in a frame.
    float Speed = 6;

    void ShowNotification(std::shared_ptr<IInGameNotification> notification) override;
    /// Another sequencer than the game's.
    void Initialize(ISequencer* sequencer) { _sequencer = sequencer; }
    virtual void RegisterListeners(IEventAggregator* bus);
    virtual void UnRegisterListeners(IEventAggregator* bus);

    static void Describe(engine::TypeDescription<InGameNotificationManager>& type);

protected:
    void OnCreated() override;
    void OnStarted() override { StartRoutine(ShowEarlyOnes()); }
    void OnDestroyed() override;

private:
    class IngameNotificationStacker;

    engine::Routine ShowEarlyOnes();
    ISequencer* Sequencer();
    void ProcessQueue();
    void OnPanelComplete(AInGameNotificationController& panel);
    AInGameNotificationController* TakePanel();
    /// False when no panel is left.
    bool MovePanelsUp();
    void OnUniversal(const CustomUniversalNotificationEvent& event);
    void OnLocalized(const CustomLocalizedNotificationEvent& event);
    void OnCustom(const CustomNotificationEvent& event);

    std::vector<engine::Ref<AInGameNotificationController>> _active;
    std::vector<engine::Ref<AInGameNotificationController>> _idle;
    std::deque<std::shared_ptr<AInGameNotification>> _waiting;
    std::shared_ptr<IngameNotificationStacker> _stacker;
    engine::Ref<ISequencer> _sequencer;
};

} // namespace vexa
