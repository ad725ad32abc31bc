#include "engine/base/Object.h"

namespace engine
{

const LifeRef& LifeRef::Endless()
{
    static Life life;
    static const LifeRef reference(&life);
    return reference;
}

LifeRef Object::GetLife() const
{
    Life* life = _life.load(std::memory_order_acquire);
    if (!life)
    {
        auto* fresh = new Life();
        if (_life.compare_exchange_strong(life, fresh, std::memory_order_acq_rel))
            life = fresh;
        else
            delete fresh;
    }
    return LifeRef(life);
}

void Object::EndLife()
{
    // Most objects end without anybody pointing at them: they share one life that is over.
    static Life over{false};
    Life* none = nullptr;
    over._holders.fetch_add(1, std::memory_order_relaxed);
    if (_life.compare_exchange_strong(none, &over, std::memory_order_acq_rel))
        return;
    over._holders.fetch_sub(1, std::memory_order_relaxed);
    none->_alive.store(false, std::memory_order_relaxed);
}

Object::~Object()
{
    if (Life* life = _life.load(std::memory_order_acquire))
    {
        life->_alive.store(false, std::memory_order_relaxed);
        LifeRef own; // Takes over the object's own hold and drops it.
        own._life = life;
    }
}

} // namespace engine
