/*
 * Runs tweens and sequences of them through time. Tweens::Run calls Step on what plays; Step deals
 * with speed and delay, and MoveTo begins the tween if need be, shows the moment through ShowAt
 * and reports an arrival. A sequence shows a moment by calling MoveTo on its parts. Tweens keeps
 * two lists: `_playing` shares ownership of what runs, while `_known` holds plain pointers for
 * searches. Death is final: a dead tween can be neither moved nor played again.
 */
#include "engine/motion/Tween.h"

#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>
#include <utility>

namespace engine
{
namespace
{

/// Shorter rounds are not repeated: the frame would be spent on them.
constexpr double ShortestRound = 0.001;

} // namespace

Tween::~Tween()
{
    // Leaves a hole instead of erasing, so that the indices of the others stay right until Run
    // closes the gaps.
    if (Tweens* home = _home.Get())
    {
        home->_known[_homeIndex] = nullptr;
        home->_hasHoles = true;
    }
}

// The tween must already belong to a shared_ptr, since Enter calls shared_from_this. It plays from
// here on without a call of Play.
void Tween::Enlist(Tween& tween)
{
    Tweens& home = Tweens::Get();
    tween._home = &home;
    tween._homeIndex = home._known.size();
    home._known.push_back(&tween);
    tween._playing = true;
    home.Enter(tween);
}

// --- Settings ---

TweenHandle Tween::SetDelay(float seconds)
{
    if (!_begun && !_inSequence)
        _wait = std::max(0.0f, seconds);
    return shared_from_this();
}

TweenHandle Tween::SetEase(Ease ease, float overshoot, float period)
{
    _ease = ease;
    _overshoot = overshoot;
    _period = period;
    // Eased prefers the custom function, so it has to go for the named curve to count.
    _customEase = nullptr;
    return shared_from_this();
}

TweenHandle Tween::SetEase(Curve curve)
{
    // A curve that nobody has drawn yet.
    if (curve.IsEmpty())
        return SetEase(Ease::Linear);
    return SetEase([curve = std::move(curve)](float share) { return curve.At(share); });
}

TweenHandle Tween::SetEase(std::function<float(float)> ease)
{
    _customEase = std::move(ease);
    return shared_from_this();
}

TweenHandle Tween::SetLoops(int count, LoopMode mode)
{
    // Fixed once it has begun or lies in a sequence, which has worked out the part's end from it.
    // A negative count repeats without end.
    if (!_begun && !_inSequence)
    {
        _loops = count == 0 ? 1 : count;
        _loopMode = mode;
    }
    return shared_from_this();
}

TweenHandle Tween::SetUnscaledTime(bool unscaled)
{
    _unscaled = unscaled;
    return shared_from_this();
}

TweenHandle Tween::SetOwner(const Object* owner)
{
    // Owners add up, those of an earlier SetTarget included; losing one of them ends the tween.
    if (owner)
        _owners.push_back(owner->GetLife());
    return shared_from_this();
}

TweenHandle Tween::SetTarget(const Object* target)
{
    _target = target;
    return SetOwner(target);
}

TweenHandle Tween::SetId(std::string id)
{
    _id = std::move(id);
    return shared_from_this();
}

TweenHandle Tween::SetReusable(bool reusable)
{
    _reusable = reusable;
    return shared_from_this();
}

TweenHandle Tween::SetTimeScale(float scale)
{
    _timeScale = std::max(0.0f, scale);
    return shared_from_this();
}

// --- Controls ---

TweenHandle Tween::Play()
{
    if (!_dead && !_inSequence)
    {
        _backwards = false;
        _playing = true;
        // Lets Arrive report the same end again when a reusable tween is played once more.
        _place = Place::Between;
        if (Tweens* home = _home.Get())
            home->Enter(*this);
    }
    return shared_from_this();
}

TweenHandle Tween::Pause()
{
    // The next Run drops it from the list, so a paused tween lives on only if somebody else holds
    // a handle.
    if (!_inSequence)
        _playing = false;
    return shared_from_this();
}

TweenHandle Tween::PlayBackwards(float delay)
{
    if (!_dead && !_inSequence)
    {
        // Must come first, because Play sets the direction to forwards.
        Play();
        _backwards = true;
        _wait = std::max(0.0f, delay);
    }
    return shared_from_this();
}

void Tween::Complete(bool withCallbacks)
{
    if (_dead || _inSequence)
        return;
    _wait = 0;
    // An endless tween has no end to go to, so the current round becomes its last: in round 3,
    // counted from 0, `_loops` becomes 4.
    if (_loops < 0 && !_backwards)
        _loops = static_cast<int>(std::min<std::int64_t>(_round + 1, std::numeric_limits<int>::max()));
    MoveTo(_backwards ? 0 : Total(), !_backwards, withCallbacks);
}

void Tween::Kill(bool complete)
{
    if (_dead)
        return;
    // Complete does nothing for a part of a sequence, so it is moved directly.
    if (complete && _inSequence)
        MoveTo(Total(), true, true);
    else if (complete)
        Complete();
    End();
}

// --- Moving ---

bool Tween::LostOwner() const
{
    return !std::ranges::all_of(_owners, &LifeRef::Alive);
}

double Tween::Total() const
{
    // So short a tween counts as one round whatever its loops, which also avoids a division by
    // zero in RoundAt.
    if (_length < ShortestRound)
        return _length;
    return _loops < 0 ? std::numeric_limits<double>::infinity() : _length * _loops;
}

std::int64_t Tween::RoundAt(double time) const
{
    if (_length < ShortestRound)
        return 0;
    const auto round = static_cast<std::int64_t>(time / _length);
    // The very end belongs to the last round: with length 2 and 3 loops, time 6 gives 3, held at
    // 2.
    return _loops < 0 ? round : std::min<std::int64_t>(round, _loops - 1);
}

float Tween::Eased(float share) const
{
    return _customEase ? _customEase(share) : Evaluate(_ease, share, _overshoot, _period);
}

void Tween::Step(double seconds)
{
    seconds *= _timeScale;
    if (seconds <= 0)
        return;
    if (_wait > 0)
    {
        _wait -= seconds;
        if (_wait > 0)
            return;
        // What is left of the step after the delay counts: a delay of 0.2 and a step of 0.5 move
        // it by 0.3.
        seconds = -_wait;
        _wait = 0;
    }
    MoveTo(_backwards ? _time - seconds : _time + seconds, !_backwards, true);
}

void Tween::MoveTo(double time, bool forwards, bool callbacks)
{
    if (_dead)
        return;
    // Listeners may move or kill this tween from within. The count then differs, and the outer
    // move leaves off without overwriting the newer state.
    const std::uint32_t move = ++_move;
    const auto replaced = [&] { return _dead || _move != move; };

    if (!_begun)
    {
        _begun = true;
        if (callbacks && !LostOwner())
            OnStart.DispatchGuarded("Tween started");
        if (replaced())
            return;
        // Asked again, since a listener of OnStart may have destroyed an owner.
        if (LostOwner() || !Guard("Tween", [&] { Begin(); }))
            return End();
    }
    else if (LostOwner())
        return End();

    time = std::clamp(time, 0.0, Total());
    if (!Guard("Tween", [&] { ShowAt(time, forwards, callbacks); }))
        return End();
    if (replaced())
        return;
    _time = time;
    if (callbacks && !_tellingStep && !OnStep.Empty())
    {
        // A listener that completes it would hear of that step again, and again.
        _tellingStep = true;
        OnStep.DispatchGuarded("Tween step");
        _tellingStep = false;
    }
    if (replaced())
        return;

    // The direction decides, because a tween of length 0 is at both ends at once.
    if (forwards && time >= Total())
        Arrive(Place::End, callbacks);
    else if (!forwards && time <= 0)
        Arrive(Place::Start, callbacks);
    else
        _place = Place::Between;
}

void Tween::ShowAt(double time, bool forwards, bool callbacks)
{
    const auto showIn = [&](std::int64_t round, double inRound)
    {
        // Odd rounds run back: with length 2, 0.5 into round 1 shows 1.5, with the direction
        // turned.
        const bool mirrored = _loopMode == LoopMode::Yoyo && round % 2 != 0;
        Show(mirrored ? _length - inRound : inRound, forwards != mirrored, callbacks);
    };
    const std::int64_t round = RoundAt(time);
    // A long step finishes the rounds that it passes. With length 2, going from 1 to 5 shows the
    // ends of rounds 0 and 1, then 1 in round 2.
    while (_round != round && NeedsEveryRound() && !_dead)
    {
        showIn(_round, forwards ? _length : 0);
        _round += forwards ? 1 : -1;
        // Yoyo needs no reset, as its next round starts where this one stopped.
        if (_loopMode == LoopMode::Restart)
            BeginRound(forwards);
    }
    _round = round;
    if (!_dead)
        showIn(round, time - static_cast<double>(round) * _length);
}

void Tween::Arrive(Place place, bool callbacks)
{
    if (!_inSequence)
        _playing = false;
    // Already reported, and not played again since.
    if (_place == place)
        return;
    _place = place;
    // Over before anybody hears of it: what they do to it then does nothing.
    if (!_inSequence && !_reusable)
        End();
    if (callbacks)
        (place == Place::End ? OnComplete : OnRewind).DispatchGuarded("Tween ended");
}

void Tween::End()
{
    if (_dead)
        return;
    // Set before OnOver. No listener is told here, so a plain Kill does not call OnComplete.
    _dead = true;
    _playing = false;
    OnOver();
}

// --- Sequences ---

std::shared_ptr<TweenSequence> TweenSequence::Make()
{
    return Begun(std::shared_ptr<TweenSequence>(new TweenSequence()));
}

TweenSequence& TweenSequence::Insert(float at, const TweenHandle& tween)
{
    if (!tween || tween->_dead || tween->_inSequence)
        return *this;
    // From now on the sequence drives it through MoveTo, past Step, so its own time scale and
    // unscaled setting no longer count.
    tween->_inSequence = true;
    tween->_playing = false;
    // An endless part would give the sequence an endless length.
    tween->_loops = std::max(1, tween->_loops);
    Part part;
    // The delay becomes part of the place: at 1 with a delay of 0.5 and a length of 2, it runs
    // from 1.5 to 3.5.
    part.At = at + std::exchange(tween->_wait, 0.0);
    part.End = part.At + tween->Total();
    part.Inner = tween;
    return Add(std::move(part));
}

TweenSequence& TweenSequence::AppendInterval(float seconds)
{
    _length += std::max(0.0f, seconds);
    return *this;
}

TweenSequence& TweenSequence::InsertCallback(float at, Delegate<> callback)
{
    Part part;
    part.At = part.End = at;
    part.Call = std::move(callback);
    return Add(std::move(part));
}

TweenSequence& TweenSequence::Add(Part part)
{
    if (_begun)
        throw std::logic_error("A tween sequence that has begun takes nothing more");
    _length = std::max(_length, part.End);
    // Sorted by start, which Show relies on to stop early; parts with the same start keep the
    // order in which they were added.
    const auto after = std::ranges::upper_bound(_parts, part.At, {}, &Part::At);
    _parts.insert(after, std::move(part));
    return *this;
}

void TweenSequence::Show(double time, bool forwards, bool callbacks)
{
    if (forwards)
    {
        for (std::size_t i = 0; i < _parts.size() && _parts[i].At <= time && !_dead; ++i)
        {
            Part& part = _parts[i];
            if (part.Passed)
                continue;
            // Marked before the call, and also when callbacks are off: a callback passed silently
            // is not made up for later.
            part.Passed = time >= part.End;
            if (part.Inner)
                part.Inner->MoveTo(time - part.At, true, callbacks);
            else if (callbacks)
                Guard("Tween sequence", [&] { part.Call(); });
        }
        return;
    }
    // Last first, so that of two that move the same thing the earlier one's start value is left.
    for (std::size_t i = _parts.size(); i-- > 0 && !_dead;)
    {
        Part& part = _parts[i];
        // Going back to 2 moves a part from 1 to 3 to its own time 1 and opens it again; going
        // back to 3 leaves it passed. Callbacks are reopened but not called on the way back.
        const bool before = time <= part.At;
        if (part.Inner && part.Inner->_begun && part.Inner->_place != Place::Start && (before || time < part.End))
            part.Inner->MoveTo(time - part.At, false, callbacks);
        if (before || time < part.End)
            part.Passed = false;
    }
}

void TweenSequence::BeginRound(bool forwards)
{
    // Winds the parts silently to the side where the new round begins, so they can run again.
    Show(forwards ? 0 : _length, !forwards, false);
}

void TweenSequence::OnOver()
{
    for (Part& part : _parts)
        if (part.Inner)
            part.Inner->End();
}

// --- All tweens ---

Tweens::Tweens()
{
    FrameLoop::Get().Add(FrameStep::Tweens, "Tweens", [this] { Run(); });
}

Tweens& Tweens::Get()
{
    return Context::Get<Tweens>();
}

void Tweens::Enter(Tween& tween)
{
    // A tween paused and played again before the next Run is still listed and must not be stepped
    // twice.
    if (!std::exchange(tween._listed, true))
        _playing.push_back(tween.shared_from_this());
}

void Tweens::Run()
{
    const Clock& clock = Clock::Get();
    // What starts during the walk is appended and takes its first step in the next Run. Access by
    // index survives the list's growth.
    const std::size_t count = _playing.size();
    for (std::size_t i = 0; i < count; ++i)
    {
        // The list keeps it alive until the end of this walk.
        Tween& tween = *_playing[i];
        if (tween._playing)
            tween.Step(tween._unscaled ? clock.UnscaledDeltaTime() : clock.DeltaTime());
    }

    // Moved out first: what a tween holds may start others when it goes.
    std::vector<TweenHandle> over;
    std::size_t kept = 0;
    for (TweenHandle& tween : _playing)
    {
        if (!tween->_playing)
        {
            tween->_listed = false;
            over.push_back(std::move(tween));
        }
        else if (&tween != &_playing[kept++])
            _playing[kept - 1] = std::move(tween);
    }
    _playing.resize(kept);
    over.clear();

    if (std::exchange(_hasHoles, false))
    {
        // Done after the finished tweens are released, whose destructors may have left new holes.
        // The indices are renewed because each destructor uses its own.
        std::erase(_known, nullptr);
        for (std::size_t i = 0; i < _known.size(); ++i)
            _known[i]->_homeIndex = i;
    }
}

std::size_t Tweens::Count() const
{
    return static_cast<std::size_t>(std::ranges::count_if(_playing, &Tween::_playing));
}

template <class Test>
std::vector<TweenHandle> Tweens::FindWhere(bool inSequences, Test test) const
{
    std::vector<TweenHandle> found;
    // Returns handles instead of calling Kill in the walk, since listeners may make or destroy
    // tweens and so change `_known`.
    for (Tween* tween : _known)
        if (tween && !tween->_dead && tween->_inSequence == inSequences && test(*tween) && !tween->LostOwner())
            if (TweenHandle handle = std::static_pointer_cast<Tween>(tween->weak_from_this().lock()))
                found.push_back(std::move(handle));
    return found;
}

template <class Test>
void Tweens::KillWhere(bool complete, Test test)
{
    // A sequence brings its own parts to their end.
    for (const bool inSequences : {false, true})
        for (const TweenHandle& tween : FindWhere(inSequences, test))
            tween->Kill(complete);
}

std::vector<TweenHandle> Tweens::Find(const Object* target) const
{
    // Parts of a sequence are not found, though Kill reaches them.
    return FindWhere(false, [&](const Tween& tween) { return target && tween._target == target; });
}

std::vector<TweenHandle> Tweens::Find(const std::string& id) const
{
    return FindWhere(false, [&](const Tween& tween) { return tween._id == id; });
}

void Tweens::Kill(const Object* target, bool complete)
{
    KillWhere(complete, [&](const Tween& tween) { return target && tween._target == target; });
}

void Tweens::Kill(const std::string& id, bool complete)
{
    KillWhere(complete, [&](const Tween& tween) { return tween._id == id; });
}

} // namespace engine
