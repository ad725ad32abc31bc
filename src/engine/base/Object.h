#pragma once

#include "engine/base/Described.h"

#include <atomic>
#include <cstdint>

namespace engine
{

/// Says whether an object is still alive, to everyone who points at it. Shared by the object and its references,
/// so it outlives both. Counted atomically: references may be copied on any thread.
class Life
{
public:
    bool Alive() const { return _alive.load(std::memory_order_relaxed); }

private:
    friend class Object;
    friend class LifeRef;

    explicit Life(bool alive = true) : _alive(alive) {}

    std::atomic<std::uint32_t> _holders{1};
    std::atomic<bool> _alive;
};

/// Holds a Life. An empty one counts as dead.
class LifeRef
{
public:
    LifeRef() = default;
    explicit LifeRef(Life* life) : _life(life) { Hold(); }
    LifeRef(const LifeRef& other) : _life(other._life) { Hold(); }
    LifeRef(LifeRef&& other) noexcept : _life(other._life) { other._life = nullptr; }
    ~LifeRef() { Drop(); }

    LifeRef& operator=(LifeRef other) noexcept
    {
        Life* life = _life;
        _life = other._life;
        other._life = life;
        return *this;
    }

    bool Alive() const { return _life && _life->Alive(); }
    /// Of what belongs to nobody and does not end.
    static const LifeRef& Endless();
    bool operator==(const LifeRef&) const = default;

private:
    friend class Object;

    void Hold()
    {
        if (_life)
            _life->_holders.fetch_add(1, std::memory_order_relaxed);
    }
    void Drop()
    {
        if (_life && _life->_holders.fetch_sub(1, std::memory_order_acq_rel) == 1)
            delete _life;
    }

    Life* _life = nullptr;
};

/// Base of everything that a Ref can point at and that may listen to signals, own tweens or run routines:
/// all of these end with it.
class Object
{
public:
    Object() = default;
    /// A copy is a new object: nobody who points at the original points at it.
    Object(const Object&) {}
    Object& operator=(const Object&) { return *this; }
    virtual ~Object();

    /// False once the object is destroyed, which for a scene object comes before its memory is freed.
    bool IsAlive() const
    {
        const Life* life = _life.load(std::memory_order_acquire);
        return !life || life->Alive();
    }

    /// What references hold; made when the first one asks.
    LifeRef GetLife() const;

protected:
    /// From now on every reference to this object reads as none.
    void EndLife();

private:
    mutable std::atomic<Life*> _life{nullptr};
};

} // namespace engine
