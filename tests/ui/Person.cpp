#include "ui/Person.h"

#include "campaign/SkarnLevelManager.h"
#include "core/AGame.h"
#include "level/Moves.h"
#include "level/SkarnGame.h"
#include "tutorial/TutorialScreenController.h"
#include "ui/afterlevel/SkarnAfterLevelWindowController.h"
#include "ui/campaign/SkarnCampaignScreenController.h"
#include "ui/gifts/GiftWindowController.h"
#include "ui/level/SkarnNavigationUIController.h"
#include "ui/menu/SkarnMenuScreenController.h"
#include "view/screens/ScreenManager.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace skarn
{
namespace
{

/// A look at the screen after each tap.
constexpr int LookFrames = 20;

template <class T>
T* OnScreen()
{
    const std::vector<T*> found = engine::Scenes::Get().FindAll<T>();
    return found.empty() ? nullptr : found.front();
}
/// With what it lies on: many buttons have the same name.
std::string NameOf(const engine::Button& button)
{
    const engine::SceneObject& object = button.GetSceneObject();
    return fmt::format("{}/{}", object.Parent() ? object.Parent()->Name() : "", object.Name());
}
std::string Screen()
{
    return vexa::AGame::Service<vexa::ScreenManager>()->CurrentScreenID();
}
vexa::WindowDetailHandle Window()
{
    return vexa::AGame::Service<vexa::WindowManager>()->GetTopWindow();
}
bool IsResult(const vexa::WindowDetailHandle& window)
{
    return window && dynamic_cast<SkarnAfterLevelWindowController*>(window->WindowController());
}

} // namespace

int Person::WonLevels()
{
    int won = 0;
    for (int world = 0; const MainCampaignSO* levels = GlobalData::GetWorldCampaignData(world); ++world)
        won += levels->GetCompletedLevelsCount();
    return won;
}

std::string Person::Story() const
{
    const auto window = Window();
    return fmt::format("{} levels won, on {}{}, after {}", WonLevels(), Screen(),
                       window ? " in " + window->GetWindowDefinition().Name() : "", fmt::join(_lastTaps, ", "));
}

void Person::Step()
{
    const auto window = Window();
    const std::string screen = Screen();
    const bool isPlaying = !window && (screen == "SkarnLevel" || screen == "TutorialLevel");
    if (WonLevels() != std::exchange(_wonBefore, WonLevels()))
    {
        _curiousLeft = Curiosity;
        _losses = 0;
    }

    if (isPlaying && screen == "SkarnLevel")
        PlayLevel();
    else if (isPlaying)
        FollowLesson();
    else if (_curiousLeft > 0 && !IsResult(window))
    {
        --_curiousLeft;
        // There is more to see elsewhere.
        const bool isBored = (window || screen == "SkarnCampaignMenu") && _random.Next(3) == 0;
        if (isBored || !TryAnything())
            PressBack();
    }
    else if (window)
        GoOnFrom(*window->WindowController());
    else
        GoOnFromPage();
    Frames(LookFrames);
}

void Person::PlayLevel()
{
    const auto* rules = OnScreen<SkarnGameStateController>();
    if (!rules || !rules->IsInState<vexa::WaitingForInputState>() || rules->IsDecided())
        return;
    const std::vector<Move> moves = PossibleMoves(*rules->LevelWorld);
    if (moves.empty())
        return;
    const bool isTired = WonLevels() % 7 == 6 && _losses == 0 && _random.Next(2) == 0;
    // What has failed twice would fail again.
    const bool triesAnotherWay = _losses > 1 && _random.Next(4) == 0;
    const Move move = isTired || triesAnotherWay
                          ? moves[static_cast<std::size_t>(_random.Next(static_cast<int>(moves.size())))]
                          : GreedyMove(*rules->LevelWorld);
    for (SkarnChangeColorButton* button : engine::Scenes::Get().FindAll<SkarnChangeColorButton>())
        if (move.Biome && button->BiomeToChangeTo == move.Biome)
            TapAndRemember(*button->Button);
    const auto* bar = OnScreen<SkarnNavigationUIController>();
    if (bar && move.HeightDelta)
        TapAndRemember(*(move.HeightDelta > 0 ? bar->RaiseTerrainButton : bar->LowerTerrainButton)->Button);
}

void Person::FollowLesson()
{
    const auto* lesson = OnScreen<TutorialScreenController>();
    if (!lesson)
        return;
    const TutorialHintsController& hints = *lesson->GameController->HintsController;
    if (hints.TapHintHand->GetSceneObject().ActiveInHierarchy())
        Thumb::Tap(PlaceOf(hints.TapHintHand->GetSceneObject()));
    else if (!Thumb::Tap(hints.HintButtonContinue))
        Thumb::Tap(hints.BoosterButtonController->Button);
}

void Person::GoOnFrom(vexa::BaseWindowController& window)
{
    if (const auto* result = dynamic_cast<SkarnAfterLevelWindowController*>(&window))
    {
        const bool hasLost = result->AgainBtn->GetSceneObject().ActiveInHierarchy();
        // Time to look around.
        if (WonLevels() % 3 == 0 && Thumb::Tap(result->MainMenuBtn))
            return void(_losses += hasLost);
        for (const auto* button :
             {&result->NextLevelBtn, &result->ContinueNoBonusBtn, &result->NoThanksBtn, &result->AgainBtn})
            if (*button && Reaches(**button))
            {
                _losses += hasLost;
                return void(TapAndRemember(**button));
            }
        return;
    }
    if (const auto* gift = dynamic_cast<GiftWindowController*>(&window))
        if (Thumb::Tap(gift->OpenGiftButton) || Thumb::Tap(gift->ClaimCloseButton))
            return;
    PressBack();
}

void Person::GoOnFromPage()
{
    if (const auto* menu = OnScreen<SkarnMenuScreenController>(); menu && Screen() == "SkarnMenu")
    {
        const glm::vec2 middle = engine::Screen::Get().Size() / 2.0f;
        if (menu->WorldPicker->IsCurrentWorldUnlocked())
            Thumb::Tap(menu->PlayButton);
        else
            Swipe(middle, middle * glm::vec2(1.8f, 1));
        return;
    }
    const auto* page = OnScreen<SkarnCampaignScreenController>();
    if (!page || Screen() != "SkarnCampaignMenu")
        return PressBack();
    const SkarnCampaignButton& first = *page->Buttons.front();
    const int next =
        GlobalData::GetWorldCampaignData(first.WorldIndex)->GetCompletedLevelsCount() - first.LevelNumber();
    if (next < 0)
        Thumb::Tap(page->LeftButton);
    else if (next >= static_cast<int>(page->Buttons.size()))
        Thumb::Tap(page->RightButton);
    else
        TapAndRemember(*page->Buttons[static_cast<std::size_t>(next)]->View->NewGameButton);
}

bool Person::TryAnything()
{
    std::vector<engine::Button*> buttons = ReachedButtons();
    if (buttons.empty())
        return false;
    const auto times = [&](const engine::Button* button) { return _tapped[NameOf(*button)]; };
    const int least = times(*std::ranges::min_element(buttons, {}, times));
    std::erase_if(buttons, [&](const engine::Button* button) { return times(button) > least; });
    return TapAndRemember(*buttons[static_cast<std::size_t>(_random.Next(static_cast<int>(buttons.size())))]);
}

bool Person::TapAndRemember(engine::Button& button)
{
    const std::string name = NameOf(button);
    if (!Thumb::Tap(&button))
        return false;
    ++_tapped[name];
    _lastTaps.push_back(name);
    if (_lastTaps.size() > 12)
        _lastTaps.erase(_lastTaps.begin());
    return true;
}

} // namespace skarn
