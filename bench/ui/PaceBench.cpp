#include "campaign/SkarnLevelManager.h"
#include "economy/CurrencyManager.h"
#include "engine/base/Clock.h"
#include "level/Moves.h"
#include "level/turns/SkarnGameStateController.h"
#include "support/Thumb.h"
#include "support/TimedGame.h"
#include "tutorial/TutorialScreenController.h"
#include "ui/afterlevel/SkarnAfterLevelWindowController.h"
#include "ui/campaign/SkarnCampaignScreenController.h"
#include "ui/gifts/GiftWindowController.h"
#include "ui/level/BoosterButtonController.h"
#include "ui/level/SkarnNavigationUIController.h"
#include "ui/menu/SkarnMenuScreenController.h"
#include "ui/windows/SkarnOutOfTurnsWindowController.h"
#include "view/screens/ScreenManager.h"
#include "view/windows/WindowWidgets.h"

using namespace skarn;
using vexa::AGame;

namespace
{

/// Where a thumb goes on tapping until its owner has seen what he can do next.
enum class Habit
{
    Rests,
    SameButton,
    Map,
    Dock,
    NextColour,
    /// A child: anywhere, and never looks.
    Anywhere
};
constexpr const char* HabitNames[] = {"rests", "same button", "map", "dock", "next colour", "a child"};

/// Seconds of the game's own clock.
struct Waits
{
    double All = 0;
    double Longest = 0;
    int Count = 0;

    void Add(int frames)
    {
        const double seconds = frames / 60.0;
        All += seconds;
        Longest = std::max(Longest, seconds);
        ++Count;
    }
    void Show(benchmark::State& state, const std::string& name) const
    {
        state.counters[name] = Count ? All / Count : 0;
        state.counters[name + " max"] = Longest;
    }
};

/// Plays by touches alone, in one rhythm, and writes down how long the game lets him wait and what it takes him wrongly
/// for. He wants the best move, now and then a potion, and the way on from every window, and notices after a while that
/// he can have them.
class Player : public engine::Object
{
public:
    Player(Habit habit, int framesBetweenTaps) : _habit(habit), _pace(framesBetweenTaps), _gap(framesBetweenTaps) {}

    void Play(int moves)
    {
        for (int frame = 0; (_moves < moves || _moveFrame) && frame < 60 * 60 * 30; ++frame)
        {
            const Wish wish = Wants();
            if (wish.What != _wish.What)
                _noticesIn = _frame + (_habit == Habit::Rests ? 12 : _random.Next(18, 42));
            if (wish.What != _wish.What || !wish.What)
                _wishFrame = _frame;
            _wish = wish;
            const bool knows = wish.What && _frame >= _noticesIn && _habit != Habit::Anywhere;
            if (_frame - _lastTouch < _gap || (!knows && _habit == Habit::Rests))
                Frame();
            else
                Touch(knows ? wish.Place : HabitPlace(), knows);
            // Whatever has no way out that he knows.
            if (_frame - _wishFrame > 60 * 15 && !wish.What)
                Thumb::PressBack();
        }
    }

    Waits FirstCell, PlainMove, Chain, Result, NextLevel, NextMove, Paid;
    int Moves() const { return _moves; }
    int UnmeantMoves = 0, UnmeantCosts = 0, UnmeantOthers = 0;
    int MeantTaps = 0, LostTaps = 0;
    int Lessons = 0, Pages = 0, PagesUnread = 0;

private:
    struct Wish
    {
        /// It is another one as soon as this changes; null for none.
        const void* What = nullptr;
        glm::vec2 Place{0};
    };

    template <class T>
    static T* Find()
    {
        const auto found = engine::Scenes::Get().FindAll<T>();
        return found.empty() ? nullptr : found.back();
    }
    static Wish To(const engine::Ref<engine::Button>& button)
    {
        return button && Thumb::Reaches(*button) ? Wish{button.Get(), Thumb::MiddleOf(button->GetSceneObject())}
                                                 : Wish{};
    }
    static Wish ToFirst(std::initializer_list<engine::Ref<engine::Button>> buttons)
    {
        for (const auto& button : buttons)
            if (const Wish wish = To(button); wish.What)
                return wish;
        return {};
    }
    static engine::Button* ButtonAt(glm::vec2 place)
    {
        const engine::Graphic* graphic = engine::Pointers::Get().GraphicAt(place);
        return graphic ? graphic->GetSceneObject().GetComponentInParents<engine::Button>() : nullptr;
    }
    static bool AwaitsMove()
    {
        const auto* rules = Find<SkarnGameStateController>();
        return rules && rules->IsInState<vexa::WaitingForInputState>() && !rules->IsDecided();
    }
    void Frame()
    {
        Thumb::Frames(1);
        ++_frame;
    }

    // --- What he wants ---

    Wish Wants()
    {
        const auto* lesson = Find<TutorialScreenController>();
        Lessons += _isInLesson && !lesson;
        _isInLesson = lesson;
        if (const auto window = AGame::Service<vexa::WindowManager>()->GetTopWindow())
            return WantsFrom(*window->WindowController());
        if (lesson)
        {
            const TutorialHintsController& hints = *lesson->GameController->HintsController;
            if (_page != hints.TitleLocalize->Term())
                _pageFrame = _frame;
            _page = hints.TitleLocalize->Term();
            return WantsFrom(*lesson, hints);
        }
        if (auto* rules = Find<SkarnGameStateController>(); rules && rules->LevelWorld->MapEventAggregator)
            return WantsMove(*rules);
        if (const auto* page = Find<SkarnCampaignScreenController>())
            for (const auto& button : page->Buttons)
                if (button->LevelNumber() == GlobalData::MainCampaignData()->GetCompletedLevelsCount())
                    return To(button->View->NewGameButton);
        const auto* menu = Find<SkarnMenuScreenController>();
        return menu ? To(menu->PlayButton) : Wish{};
    }
    static Wish WantsFrom(const TutorialScreenController& lesson, const TutorialHintsController& hints)
    {
        const engine::SceneObject& hand = hints.TapHintHand->GetSceneObject();
        if (hand.ActiveInHierarchy())
            return {lesson.GameController->Rules().CurrentTutorialState(), Thumb::PlaceOf(hand)};
        return ToFirst({hints.HintButtonContinue, hints.BoosterButtonController->Button});
    }
    Wish WantsFrom(vexa::BaseWindowController& window)
    {
        if (const auto* result = dynamic_cast<SkarnAfterLevelWindowController*>(&window))
        {
            if (const int since = std::exchange(_moveFrame, 0))
                Result.Add(_frame - since);
            return ToFirst({result->NextLevelBtn, result->ContinueNoBonusBtn, result->NoThanksBtn, result->AgainBtn});
        }
        if (const auto* gift = dynamic_cast<GiftWindowController*>(&window))
            return ToFirst({gift->OpenGiftButton, gift->ClaimCloseButton});
        if (const auto* end = dynamic_cast<SkarnOutOfTurnsWindowController*>(&window))
            return To(end->EndButton);
        const auto* close = window.GetSceneObject().GetComponentInChildren<vexa::CloseWindowButton>();
        return close ? To(close->GetSceneObject().GetComponent<engine::Button>()) : Wish{};
    }
    Wish WantsMove(SkarnGameStateController& rules)
    {
        if (_level.Get() != &rules)
        {
            _level = &rules;
            vexa::AGameStateController::MapEventAggregator()->Register(this, &Player::OnCellWon);
            vexa::AGameStateController::MapEventAggregator()->Register(this, &Player::OnCombo);
        }
        if (!AwaitsMove())
            return {};
        const auto* potion = Find<BoosterButtonController>();
        if (_moves % 8 == 7 && _paidAtMove != _moves && potion && potion->ButtonToggleList->State())
            return To(potion->Button);
        const Move move = GreedyMove(*rules.LevelWorld);
        const auto* bar = Find<SkarnNavigationUIController>();
        Wish wish;
        if (move.HeightDelta)
            wish = To((move.HeightDelta > 0 ? bar->RaiseTerrainButton : bar->LowerTerrainButton)->Button);
        for (const SkarnChangeColorButton* biome : engine::Scenes::Get().FindAll<SkarnChangeColorButton>())
            if (move.Biome && biome->BiomeToChangeTo == move.Biome)
                wish = To(biome->Button);
        if (!wish.What)
            return {};
        if (const int since = std::exchange(_moveFrame, 0))
            (_isPlain ? PlainMove : Chain).Add(_frame - since);
        if (const int since = std::exchange(_nextFrame, 0))
            NextLevel.Add(_frame - since);
        return wish;
    }

    // --- What he does ---

    glm::vec2 HabitPlace()
    {
        const glm::vec2 screen = engine::Screen::Get().Size();
        switch (_habit)
        {
        case Habit::Map:
            return screen * 0.5f;
        case Habit::Dock:
            return {screen.x / 2, screen.x * 0.18f};
        case Habit::NextColour:
            return _otherColour;
        case Habit::Anywhere:
        {
            const std::vector<engine::Button*> buttons = Thumb::ReachedButtons();
            const int which = _random.Next(static_cast<int>(buttons.size()) + 2);
            // Now and then he stays where he is.
            if (which < static_cast<int>(buttons.size()) && _random.Next(3) > 0)
                _place = Thumb::MiddleOf(buttons[static_cast<std::size_t>(which)]->GetSceneObject());
            else if (_random.Next(2) == 0)
                _place = screen * glm::vec2(_random.Next(100), _random.Next(100)) / 100.0f;
            return _place;
        }
        default:
            return _place;
        }
    }
    void Touch(glm::vec2 place, bool isMeant)
    {
        _place = place;
        _lastTouch = _frame;
        _gap = _pace + _random.Next(-_pace / 5, _pace / 5 + 1);
        const bool couldMove = AwaitsMove();
        const engine::Ref<engine::Button> button = ButtonAt(place);
        const bool costs = button && button->Hears == engine::HeardTaps::AfterRest;
        const bool hurries = button && button->Hears == engine::HeardTaps::All;
        const auto* lesson = Find<TutorialScreenController>();
        const bool isPage = lesson && button == lesson->GameController->HintsController->HintButtonContinue;
        const int shownFor = _frame - _wishFrame;
        _hasClicked = false;
        if (button)
            _clicks.Add(button->OnClick, this, &Player::OnClick);
        engine::Input::Get().TouchDown(0, place);
        Frame();
        engine::Input::Get().TouchLifted(0, place);
        Frame();
        _clicks.Clear();

        const bool hasMoved = couldMove && !AwaitsMove() && !costs;
        if (hasMoved)
        {
            ++_moves;
            _moveFrame = _lastTouch;
            _awaitsCell = _isPlain = true;
            for (const SkarnChangeColorButton* biome : engine::Scenes::Get().FindAll<SkarnChangeColorButton>())
                if (biome->GetSceneObject().ActiveInHierarchy() && biome->Button != button)
                    _otherColour = Thumb::MiddleOf(biome->GetSceneObject());
            NextMove.Add(shownFor);
        }
        else if (isMeant && _hasClicked && costs)
        {
            Paid.Add(shownFor);
            _paidAtMove = _moves;
        }
        else if (isMeant && _hasClicked)
            _nextFrame = _lastTouch;
        Pages += isPage && _hasClicked;
        PagesUnread += isPage && _hasClicked && _lastTouch - _pageFrame < 42;
        MeantTaps += isMeant;
        LostTaps += isMeant && button && !_hasClicked;
        if (isMeant)
            return;
        UnmeantCosts += _hasClicked && costs;
        if (_habit == Habit::Anywhere)
            return;
        UnmeantMoves += hasMoved;
        UnmeantOthers += _hasClicked && !costs && !hasMoved && !hurries;
    }
    void OnClick() { _hasClicked = true; }
    void OnCellWon(const ManaConvertedEvent&)
    {
        if (std::exchange(_awaitsCell, false))
            FirstCell.Add(_frame - _moveFrame);
    }
    void OnCombo(const ComboCounterEvent& event) { _isPlain = _isPlain && event.NewCombo == 0; }

    Habit _habit;
    int _pace;
    /// Until the next tap: nobody keeps time like a clock.
    int _gap;
    engine::Random _random{1};
    engine::Ref<SkarnGameStateController> _level;
    Wish _wish;
    int _wishFrame = 0;
    int _noticesIn = 0;
    int _frame = 0;
    int _moves = 0;
    glm::vec2 _place{0};
    glm::vec2 _otherColour{0};
    int _lastTouch = 0;
    engine::Connections _clicks;
    bool _hasClicked = false;
    bool _isInLesson = false;
    std::string _page;
    int _pageFrame = 0;
    /// None when nothing is waited for.
    int _moveFrame = 0;
    int _nextFrame = 0;
    int _paidAtMove = 0;
    bool _awaitsCell = false;
    bool _isPlain = true;
};

/// The player's rhythm is that of the frames, and every run is the same.
void StandStill()
{
    engine::Clock::Get().SetManual(engine::Clock::Get().UtcTicks());
    engine::Random::SeedRun(1);
}

/// Fifty moves at levels above the hundredth.
void FiftyMoves(benchmark::State& state)
{
    for (auto _ : state)
    {
        const TimedGame game(false);
        StandStill();
        for (int level = 0; level < 100; ++level)
            GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3, 10, 100}});
        AGame::Service<SkarnLevelManager>()->GenerateLevel(0, 100, true);
        Player player(state.range(0) ? Habit::SameButton : Habit::Rests, 24);
        player.Play(50);
        player.FirstCell.Show(state, "cell");
        player.PlainMove.Show(state, "plain");
        player.Chain.Show(state, "chain");
        player.Result.Show(state, "result");
        player.NextLevel.Show(state, "next");
    }
}
BENCHMARK(FiftyMoves)->ArgName("taps")->Arg(false)->Arg(true)->Unit(benchmark::kSecond)->Iterations(1);

/// From the first start on, with money to lose. The second number is the rhythm in hundredths of a second.
void Thumbs(benchmark::State& state)
{
    for (auto _ : state)
    {
        const TimedGame game(false, 0);
        StandStill();
        GlobalData::ApplicationData().TutorialPlayed = false;
        Thumb::Frames(60);
        auto& wallet = *AGame::Service<vexa::ICurrencyManager>()->GlobalWallet();
        for (const char* currency : {"coins", "gems", "mana_potion"})
            wallet.AddCurrency<std::int32_t>(currency, 5000, vexa::DirtyFlag::Manual);
        Player player(static_cast<Habit>(state.range(0)), static_cast<int>(state.range(1)) * 60 / 100);
        player.Play(100);
        state.SetLabel(HabitNames[state.range(0)]);
        const std::pair<const char*, int> counts[] = {
            {"moves", player.Moves()},
            {"unmeant moves", player.UnmeantMoves},
            {"unmeant costs", player.UnmeantCosts},
            {"unmeant others", player.UnmeantOthers},
            {"meant taps", player.MeantTaps},
            {"lost", player.LostTaps},
            {"lessons", player.Lessons},
            {"pages", player.Pages},
            {"unread", player.PagesUnread},
        };
        for (const auto& [name, count] : counts)
            state.counters[name] = count;
        player.NextMove.Show(state, "next move");
        player.Paid.Show(state, "paid");
    }
}
BENCHMARK(Thumbs)
    ->ArgNames({"habit", "pace"})
    ->ArgsProduct({{1, 2, 3, 4, 5}, {15, 25, 35, 45, 55, 70}})
    ->Unit(benchmark::kSecond)
    ->Iterations(1);

} // namespace
