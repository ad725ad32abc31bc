#include "engine/base/Context.h"

#include "engine/base/MainThread.h"

namespace engine
{

std::vector<std::pair<Context::Place*, std::unique_ptr<Context::HolderBase>>> Context::_inOrderMade;

void Context::Reset()
{
    // Work that was posted may know what goes now, and what goes may post more.
    MainThread::Clear();
    // One by one: a destructor may still ask for what is older, and may even make something new.
    while (!_inOrderMade.empty())
    {
        auto [place, holder] = std::move(_inOrderMade.back());
        _inOrderMade.pop_back();
        holder.reset();
        *place = nullptr;
    }
    MainThread::Clear();
}

void Context::Keep(Place& place, std::unique_ptr<HolderBase> holder)
{
    place = holder.get();
    _inOrderMade.emplace_back(&place, std::move(holder));
}

} // namespace engine
