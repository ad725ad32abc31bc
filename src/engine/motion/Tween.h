#pragma once

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Ref.h"
#include "engine/base/Signal.h"
#include "engine/motion/Ease.h"

#include <cstdint>
#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

namespace engine
{

class Tween;
class Tweens;
using TweenHandle = std::shared_ptr<Tween>;

enum class LoopMode
{
    /// Begins anew each time.
    Restart,
    /// Every second time runs back.
    Yoyo
};

/// Something that moves by itself over time: a value on its way to another one, a punch, or a sequence of these.
/// It plays from the frame in which it is made, unless it is paused at once:
///
///     TweenPosition(transform, target, 0.3f)->SetEase(Ease::InOutQuad)->SetOwner(this);
///
/// When it has come to its end it is over: all operations on it do nothing from then on. Handles may be kept forever.
class Tween : public Object, public std::enable_shared_from_this<Tween>
{
public:
    ~Tween() override;

    // Settings, for the time before it first plays. Each gives the tween itself.

    /// Waits so long before it plays. The start value is read after that.
    TweenHandle SetDelay(float seconds);
    TweenHandle SetEase(Ease ease, float overshoot = 1.70158f, float period = 0.3f);
    TweenHandle SetEase(Curve curve);
    TweenHandle SetEase(std::function<float(float)> ease);
    /// `count` below 0 repeats without end.
    TweenHandle SetLoops(int count, LoopMode mode = LoopMode::Restart);
    /// Goes on while the game's time stands still.
    TweenHandle SetUnscaledTime(bool unscaled = true);
    /// Ends silently as soon as this object is destroyed. With several owners the first one counts. The ready-made
    /// tweens belong to what they move from the start.
    TweenHandle SetOwner(const Object* owner);
    /// What `Tweens::Kill` and `Tweens::Find` know it by; it ends with it as with an owner.
    TweenHandle SetTarget(const Object* target);
    TweenHandle SetId(std::string id);
    /// Stays usable when it has come to its end, to be played backwards or again. Killing ends it.
    TweenHandle SetReusable(bool reusable = true);

    // What others hear. Each end is told once for each time that it is reached.

    /// Plays for the first time; the delay is over.
    Event<> OnStart;
    Event<> OnStep;
    /// Reached its end.
    Event<> OnComplete;
    /// Played backwards, back at its start.
    Event<> OnRewind;

    // Controls, at any time. A tween inside a sequence takes only Kill; the rest is the sequence's business.

    TweenHandle Play();
    TweenHandle Pause();
    /// From where it is back to its start, after this delay.
    TweenHandle PlayBackwards(float delay = 0);
    /// Brings it at once to where it is heading: to its end, or to its start when it plays backwards. Without end it
    /// finishes the round it is in.
    void Complete(bool withCallbacks = true);
    /// Ends it where it is, or with `complete` after bringing it to where it is heading.
    void Kill(bool complete = false);

    /// 1 is normal speed, 0 stands still. May change while it plays.
    float TimeScale() const { return _timeScale; }
    TweenHandle SetTimeScale(float scale);

    /// False once it is over, in whatever way. One that was killed or lost its owner tells nobody: who waits for a
    /// tween asks this too.
    bool Active() const { return !_dead; }
    bool Playing() const { return _playing && !_dead; }
    /// Seconds of one round, without the delay.
    float Duration() const { return static_cast<float>(_length); }

protected:
    explicit Tween(double length) : _length(length > 0 ? length : 0) {}

    /// Every new tween goes through here: it is known to `Tweens` and plays.
    template <class T>
    static std::shared_ptr<T> Begun(std::shared_ptr<T> tween)
    {
        Enlist(*tween);
        return tween;
    }

    /// Plays for the first time: reads its start value.
    virtual void Begin() {}
    /// Shows the moment `time` of a round.
    virtual void Show(double time, bool forwards, bool callbacks) = 0;
    /// Another round begins: silently back to the start, or on to the end when played backwards. Only a tween that
    /// needs every round is told.
    virtual void BeginRound(bool forwards) {}
    virtual bool NeedsEveryRound() const { return false; }
    /// It is over for good.
    virtual void OnOver() {}

    /// The share of the way after this share of the time.
    float Eased(float share) const;

    double _length = 0;
    Ease _ease = Ease::Default;

private:
    friend class TweenSequence;
    friend class Tweens;

    enum class Place
    {
        Start,
        Between,
        End
    };

    static void Enlist(Tween& tween);
    void Step(double seconds);
    void MoveTo(double time, bool forwards, bool callbacks);
    void ShowAt(double time, bool forwards, bool callbacks);
    void Arrive(Place place, bool callbacks);
    void End();
    bool LostOwner() const;
    double Total() const;
    std::int64_t RoundAt(double time) const;

    double _time = 0;
    std::int64_t _round = 0;
    /// Counts moves: one that a callback began inside another one replaces it.
    std::uint32_t _move = 0;
    double _wait = 0;
    float _timeScale = 1;
    float _overshoot = 1.70158f;
    float _period = 0.3f;
    int _loops = 1;
    LoopMode _loopMode = LoopMode::Restart;
    Place _place = Place::Start;
    bool _playing = false;
    bool _backwards = false;
    bool _begun = false;
    bool _dead = false;
    bool _unscaled = false;
    bool _reusable = false;
    bool _inSequence = false;
    bool _listed = false;
    bool _tellingStep = false;
    std::function<float(float)> _customEase;
    std::vector<LifeRef> _owners;
    const Object* _target = nullptr;
    std::string _id;
    Ref<Tweens> _home;
    std::size_t _homeIndex = 0;
};

/// Moves a value through a getter and a setter, from what it is when the tween first plays to `to`. T is float, double,
/// std::int32_t, std::int64_t (rounded at each step), a vector or a colour.
template <class T>
TweenHandle TweenValue(std::function<T()> get, std::function<void(const T&)> set, std::type_identity_t<T> to,
                       float duration);

/// Swings a value out along `punch` and back, a little less each time, and ends at exactly the value with which it
/// began. `vibrations` counts the swings outwards; `elasticity` 0 only swings back to the start, 1 as far beyond it.
TweenHandle TweenPunch(std::function<glm::vec3()> get, std::function<void(const glm::vec3&)> set, glm::vec3 punch,
                       float duration, int vibrations = 10, float elasticity = 1);

extern template TweenHandle TweenValue(std::function<float()>, std::function<void(const float&)>, float, float);
extern template TweenHandle TweenValue(std::function<double()>, std::function<void(const double&)>, double, float);
extern template TweenHandle TweenValue(std::function<std::int32_t()>, std::function<void(const std::int32_t&)>,
                                       std::int32_t, float);
extern template TweenHandle TweenValue(std::function<std::int64_t()>, std::function<void(const std::int64_t&)>,
                                       std::int64_t, float);
extern template TweenHandle TweenValue(std::function<glm::vec2()>, std::function<void(const glm::vec2&)>, glm::vec2,
                                       float);
extern template TweenHandle TweenValue(std::function<glm::vec3()>, std::function<void(const glm::vec3&)>, glm::vec3,
                                       float);
extern template TweenHandle TweenValue(std::function<glm::vec4()>, std::function<void(const glm::vec4&)>, glm::vec4,
                                       float);
extern template TweenHandle TweenValue(std::function<Color()>, std::function<void(const Color&)>, Color, float);

/// Several tweens on one time line, played as one.
class TweenSequence final : public Tween
{
public:
    static std::shared_ptr<TweenSequence> Make();

    // For the time before it first plays. A tween that is put in belongs to the sequence, with its delay, ease and
    // loops; one without end plays a single round. Time scales inside count for nothing.

    TweenSequence& Append(const TweenHandle& tween) { return Insert(static_cast<float>(_length), tween); }
    TweenSequence& Insert(float at, const TweenHandle& tween);
    TweenSequence& AppendInterval(float seconds);
    /// Called when time passes it forwards.
    TweenSequence& InsertCallback(float at, Delegate<> callback);

private:
    TweenSequence() : Tween(0) { _ease = Ease::Linear; }

    struct Part
    {
        double At = 0;
        double End = 0;
        TweenHandle Inner;
        Delegate<> Call;
        bool Passed = false;
    };

    void Show(double time, bool forwards, bool callbacks) override;
    void BeginRound(bool forwards) override;
    bool NeedsEveryRound() const override { return true; }
    void OnOver() override;
    TweenSequence& Add(Part part);

    std::vector<Part> _parts;
};

/// All tweens: moves them once a frame, after the routines.
class Tweens final : public Object
{
public:
    Tweens();
    ~Tweens() override { EndLife(); }
    static Tweens& Get();

    /// Tweens of this target, or with this id, that are not over; those inside sequences are left out.
    std::vector<TweenHandle> Find(const Object* target) const;
    std::vector<TweenHandle> Find(const std::string& id) const;
    /// Kills what has this target or id, inside sequences too.
    void Kill(const Object* target, bool complete = false);
    void Kill(const std::string& id, bool complete = false);

    /// How many play.
    std::size_t Count() const;

    /// Called by the frame loop.
    void Run();

private:
    friend class Tween;

    void Enter(Tween& tween);
    template <class Test>
    void KillWhere(bool complete, Test test);
    template <class Test>
    std::vector<TweenHandle> FindWhere(bool inSequences, Test test) const;

    std::vector<TweenHandle> _playing;
    /// Also those that are paused, which only their handles keep.
    std::vector<Tween*> _known;
    bool _hasHoles = false;
};

} // namespace engine
