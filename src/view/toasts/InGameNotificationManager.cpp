#include "view/toasts/InGameNotificationManager.h"

#include "core/AGame.h"
#include "engine/content/Instantiate.h"
#include "engine/describe/TypeDescription.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace vexa
{
namespace
{

engine::RectTransform& RectOf(const AInGameNotificationController& panel)
{
    return static_cast<engine::RectTransform&>(panel.GetTransform());
}

} // namespace

// --- One panel ---

void AInGameNotificationController::Run(ISequencer& sequencer, engine::TweenHandle animation)
{
    bool isNew = !SequenceAction;
    if (isNew)
        SequenceAction = std::make_shared<TweenSequenceAction>(std::move(animation));
    else
        isNew = SequenceAction->Reset(std::move(animation), 0, false, false);
    SequenceAction->OnComplete().Add(this, &AInGameNotificationController::OnSequenceComplete);
    // Used again from its own end, the action has not left the sequencer yet.
    if (isNew)
        sequencer.AddSingleImmediate(SequenceAction);
}

void AInGameNotificationController::OnSequenceComplete(ISequenceAction& action)
{
    action.OnComplete().Remove(this, &AInGameNotificationController::OnSequenceComplete);
    OnComplete.Dispatch(*this);
}

void AInGameNotificationController::OnDestroyed()
{
    if (SequenceAction && SequenceAction->IsActive())
    {
        SequenceAction->Kill(false);
        SequenceAction->Dispose();
    }
    OnComplete.Clear();
}

// --- The column ---

/// Closes the gaps in the column, a little in each frame.
class InGameNotificationManager::IngameNotificationStacker : public ARoutineSequenceAction
{
public:
    explicit IngameNotificationStacker(InGameNotificationManager& manager) : _manager(&manager) {}

protected:
    engine::Routine RoutineMethod() override
    {
        while (_manager && _manager->MovePanelsUp())
            co_await engine::NextFrame();
    }

private:
    engine::Ref<InGameNotificationManager> _manager;
};

void InGameNotificationManager::OnCreated()
{
    BaseParentViewBehaviour::OnCreated();
    if (RegInGlobalManager)
        AGame::RegisterService<IInGameNotificationManager>(this);
}

/// Some may have been asked for before the game had a sequencer.
engine::Routine InGameNotificationManager::ShowEarlyOnes()
{
    co_await engine::Until([this] { return Sequencer() != nullptr; });
    for (std::size_t waiting = _waiting.size(); waiting > 0; --waiting)
        ProcessQueue();
}

void InGameNotificationManager::OnDestroyed()
{
    AGame::UnregisterService<IInGameNotificationManager>(this);
    if (_stacker && _stacker->IsActive())
        _stacker->Dispose();
    BaseParentViewBehaviour::OnDestroyed();
}

/// Looked up when it is needed: toasts may be asked for before the game has one.
ISequencer* InGameNotificationManager::Sequencer()
{
    if (!_sequencer)
        _sequencer = AGame::Service<ISequencer>();
    return _sequencer.Get();
}

void InGameNotificationManager::ShowNotification(std::shared_ptr<IInGameNotification> notification)
{
    if (auto own = std::dynamic_pointer_cast<AInGameNotification>(notification))
    {
        _waiting.push_back(std::move(own));
        ProcessQueue();
    }
}

AInGameNotificationController* InGameNotificationManager::TakePanel()
{
    while (!_idle.empty())
    {
        const auto panel = _idle.back();
        _idle.pop_back();
        if (panel)
            return panel.Get();
    }
    if (!NotificationTemplate || !NotificationTemplate->GetComponent<AInGameNotificationController>())
        return nullptr;
    return engine::Instantiate(*NotificationTemplate, ParentTransform.Get())
        .GetComponent<AInGameNotificationController>();
}

void InGameNotificationManager::ProcessQueue()
{
    std::erase_if(_active, [](const auto& panel) { return !panel; });
    ISequencer* sequencer = Sequencer();
    if (!sequencer || _waiting.empty() || static_cast<int>(_active.size()) >= MaxActiveNotifications)
        return;
    AInGameNotificationController* panel = TakePanel();
    if (!panel)
    {
        engine::LogError("Toasts have no template with a controller");
        _waiting.clear();
        return;
    }
    const auto notification = std::move(_waiting.front());
    _waiting.pop_front();
    panel->OnComplete.Add(this, &InGameNotificationManager::OnPanelComplete);

    float y = 0;
    if (!_active.empty())
    {
        const engine::RectTransform& last = RectOf(*_active.back());
        y = last.AnchoredPosition().y - last.Size().y - Spacing;
    }
    RectOf(*panel).SetAnchoredPosition({0, y});
    _active.emplace_back(panel);
    if (InGameNotificationView* view = panel->View())
        notification->Apply(*view);
    panel->StartAnimation(*sequencer);

    if (!_stacker)
        _stacker = std::make_shared<IngameNotificationStacker>(*this);
    else if (_stacker->IsActive() || !_stacker->Reset(0, false, false))
        return;
    sequencer->AddSingleImmediate(_stacker);
}

void InGameNotificationManager::OnPanelComplete(AInGameNotificationController& panel)
{
    panel.OnComplete.Remove(this, &InGameNotificationManager::OnPanelComplete);
    std::erase_if(_active, [&](const auto& each) { return each == &panel; });
    _idle.emplace_back(&panel);
    ProcessQueue();
}

bool InGameNotificationManager::MovePanelsUp()
{
    std::erase_if(_active, [](const auto& panel) { return !panel; });
    float target = 0;
    for (const auto& panel : _active)
    {
        engine::RectTransform& rect = RectOf(*panel);
        const glm::vec2 position = rect.AnchoredPosition();
        const float y = std::min(position.y + Speed, target);
        rect.SetAnchoredPosition({position.x, y});
        target = y - rect.Size().y - Spacing;
    }
    return !_active.empty();
}

// --- Events ---

void InGameNotificationManager::RegisterListeners(IEventAggregator* bus)
{
    if (!bus)
        return;
    bus->Register(this, &InGameNotificationManager::OnUniversal);
    bus->Register(this, &InGameNotificationManager::OnLocalized);
    bus->Register(this, &InGameNotificationManager::OnCustom);
}

void InGameNotificationManager::UnRegisterListeners(IEventAggregator* bus)
{
    if (!bus)
        return;
    bus->Unregister(this, &InGameNotificationManager::OnUniversal);
    bus->Unregister(this, &InGameNotificationManager::OnLocalized);
    bus->Unregister(this, &InGameNotificationManager::OnCustom);
}

void InGameNotificationManager::OnUniversal(const CustomUniversalNotificationEvent& event)
{
    ShowNotification(std::make_shared<UniversalInGameInfoNotification>(event.Translation, event.Icon));
}

void InGameNotificationManager::OnLocalized(const CustomLocalizedNotificationEvent& event)
{
    if (event.TitleTerm.empty())
        ShowNotification(std::make_shared<LocalizedInGameInfoNotification>(event.InfoTerm, event.Icon));
    else
        ShowNotification(std::make_shared<LocalizedInGameNotification>(event.TitleTerm, event.InfoTerm,
                                                                       event.TitleColor, event.Icon));
}

void InGameNotificationManager::OnCustom(const CustomNotificationEvent& event)
{
    if (event.TitleText.empty())
        ShowNotification(std::make_shared<InGameInfoNotification>(event.InfoText, event.Icon));
    else
        ShowNotification(
            std::make_shared<InGameNotification>(event.TitleText, event.InfoText, event.TitleColor, event.Icon));
}

void InGameNotificationManager::Describe(engine::TypeDescription<InGameNotificationManager>& type)
{
    type.Extends<BaseParentViewBehaviour>();
    type.Field("RegInGlobalManager", &InGameNotificationManager::RegInGlobalManager);
    type.Field("NotificationTemplate", &InGameNotificationManager::NotificationTemplate);
    type.Field("ParentTransform", &InGameNotificationManager::ParentTransform);
    type.Field("MaxActiveNotifications", &InGameNotificationManager::MaxActiveNotifications);
    type.Field("Spacing", &InGameNotificationManager::Spacing);
    type.Field("Speed", &InGameNotificationManager::Speed);
}

} // namespace vexa
