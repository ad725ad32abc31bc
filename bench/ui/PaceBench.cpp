#include "campaign/SkarnLevelManager.h"
#include "engine/base/Clock.h"
#include "level/Moves.h"
#include "level/turns/SkarnGameStateController.h"
#include "support/Thumb.h"
#include "support/TimedGame.h"
#include "ui/afterlevel/SkarnAfterLevelWindowController.h"
#include "ui/campaign/SkarnCampaignScreenController.h"
#include "ui/gifts/GiftWindowController.h"
#include "ui/level/SkarnNavigationUIController.h"
#include "view/screens/ScreenManager.h"

using namespace skarn;
using vexa::AGame;

namespace
{

/// Seconds of the game's own clock, from a tap to what it brings.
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

/// Plays by touches alone, and writes down how long the game lets it wait. One that is impatient goes on tapping where
/// its last button was.
class Timekeeper
{
public:
    explicit Timekeeper(bool isImpatient) : _isImpatient(isImpatient) {}

    void Play(int moves)
    {
        for (int level = 0; level < 100; ++level)
            GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3, 10, 100}});
        AGame::Service<SkarnLevelManager>()->GenerateLevel(0, 100, false);
        for (int frames = 0; (_moves < moves || _moveFrame) && frames < 60 * 60 * 20; ++frames)
        {
            if (const auto window = AGame::Service<vexa::WindowManager>()->GetTopWindow())
                GoOnFrom(*window->WindowController());
            else if (auto* rules = Find<SkarnGameStateController>(); rules && rules->LevelWorld->MapEventAggregator)
                PlayLevel(*rules);
            else if (const auto* page = Find<SkarnCampaignScreenController>())
                ChooseLevel(*page);
            TapAgain();
            Frame();
        }
    }

    Waits FirstCell, PlainMove, Chain, Result, NextLevel;

private:
    template <class T>
    static T* Find()
    {
        const auto found = engine::Scenes::Get().FindAll<T>();
        return found.empty() ? nullptr : found.back();
    }
    void Frame()
    {
        engine::FrameLoop::Get().Run(1 / 60.0);
        ++_frame;
    }
    bool Tap(const engine::Ref<engine::Button>& button)
    {
        if (!button || !Thumb::Reaches(*button))
            return false;
        _place = Thumb::MiddleOf(button->GetSceneObject());
        Touch();
        return true;
    }
    void Touch()
    {
        engine::Input::Get().TouchDown(0, _place);
        Frame();
        engine::Input::Get().TouchLifted(0, _place);
        _lastTouch = _frame;
    }
    void TapAgain()
    {
        if (_isImpatient && _lastTouch && _frame - _lastTouch >= 24)
            Touch();
    }

    void PlayLevel(SkarnGameStateController& rules)
    {
        if (_level.Get() != &rules)
        {
            _level = &rules;
            vexa::AGameStateController::MapEventAggregator()->Register(this, &Timekeeper::OnCellWon);
            vexa::AGameStateController::MapEventAggregator()->Register(this, &Timekeeper::OnCombo);
        }
        if (!rules.IsInState<vexa::WaitingForInputState>() || rules.IsDecided())
            return;
        const Move move = GreedyMove(*rules.LevelWorld);
        const auto* bar = Find<SkarnNavigationUIController>();
        engine::Ref<engine::Button> button;
        if (move.HeightDelta)
            button = (move.HeightDelta > 0 ? bar->RaiseTerrainButton : bar->LowerTerrainButton)->Button;
        for (const SkarnChangeColorButton* biome : engine::Scenes::Get().FindAll<SkarnChangeColorButton>())
            if (move.Biome && biome->BiomeToChangeTo == move.Biome)
                button = biome->Button;
        if (!button || !Thumb::Reaches(*button))
            return;
        if (const int since = std::exchange(_moveFrame, 0))
            (_isPlain ? PlainMove : Chain).Add(_frame - since);
        if (const int since = std::exchange(_nextFrame, 0))
            NextLevel.Add(_frame - since);
        const int now = _frame;
        Tap(button);
        Frame();
        // It may still have been on its way up, and the tap too soon.
        if (rules.IsInState<vexa::WaitingForInputState>())
            return;
        ++_moves;
        _moveFrame = now;
        _awaitsCell = _isPlain = true;
    }
    void OnCellWon(const ManaConvertedEvent&)
    {
        if (std::exchange(_awaitsCell, false))
            FirstCell.Add(_frame - _moveFrame);
    }
    void OnCombo(const ComboCounterEvent& event) { _isPlain = _isPlain && event.NewCombo == 0; }

    void GoOnFrom(vexa::BaseWindowController& window)
    {
        if (const auto* result = dynamic_cast<SkarnAfterLevelWindowController*>(&window))
        {
            if (const int since = std::exchange(_moveFrame, 0))
                Result.Add(_frame - since);
            if (Tap(result->NextLevelBtn))
                _nextFrame = _frame;
            else if (!Tap(result->ContinueNoBonusBtn) && !Tap(result->NoThanksBtn))
                Tap(result->AgainBtn);
        }
        else if (const auto* gift = dynamic_cast<GiftWindowController*>(&window))
            Tap(gift->OpenGiftButton) || Tap(gift->ClaimCloseButton);
        else
            Thumb::PressBack();
    }

    void ChooseLevel(const SkarnCampaignScreenController& page)
    {
        const int next = GlobalData::MainCampaignData()->GetCompletedLevelsCount();
        for (const auto& button : page.Buttons)
            if (button->LevelNumber() == next)
                Tap(button->View->NewGameButton);
    }

    bool _isImpatient;
    engine::Ref<SkarnGameStateController> _level;
    int _frame = 0;
    int _moves = 0;
    glm::vec2 _place{0};
    int _lastTouch = 0;
    /// None when nothing is waited for.
    int _moveFrame = 0;
    int _nextFrame = 0;
    bool _awaitsCell = false;
    bool _isPlain = true;
};

/// Fifty moves at levels above the hundredth. Every run is the same.
void FiftyMoves(benchmark::State& state)
{
    for (auto _ : state)
    {
        const TimedGame game(false);
        // The player's rhythm is that of the frames.
        engine::Clock::Get().SetManual(engine::Clock::Get().UtcTicks());
        engine::Random::SeedRun(1);
        Timekeeper player(state.range(0));
        player.Play(50);
        player.FirstCell.Show(state, "cell");
        player.PlainMove.Show(state, "plain");
        player.Chain.Show(state, "chain");
        player.Result.Show(state, "result");
        player.NextLevel.Show(state, "next");
    }
}
BENCHMARK(FiftyMoves)->ArgName("taps")->Arg(false)->Arg(true)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
