#include "engine/base/Context.h"

#include "engine/base/MainThread.h"

namespace engine
{

std::vector<Context::HolderBase*> Context::_slots;
std::vector<std::pair<std::size_t, std::unique_ptr<Context::HolderBase>>> Context::_inOrderMade;

void Context::Reset()
{
    // Work that was posted may know what goes now, and what goes may post more.
    MainThread::Clear();
    // One by one: a destructor may still ask for what is older, and may even make something new.
    while (!_inOrderMade.empty())
    {
        auto [slot, holder] = std::move(_inOrderMade.back());
        _inOrderMade.pop_back();
        holder.reset();
        _slots[slot] = nullptr;
    }
    MainThread::Clear();
}

std::size_t Context::NewSlot()
{
    static std::size_t count = 0;
    return count++;
}

void Context::Keep(std::size_t slot, std::unique_ptr<HolderBase> holder)
{
    if (slot >= _slots.size())
        _slots.resize(slot + 1);
    _slots[slot] = holder.get();
    _inOrderMade.emplace_back(slot, std::move(holder));
}

} // namespace engine
