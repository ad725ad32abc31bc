#pragma once

#include "foundation/sequencing/Sequencer.h"
#include "foundation/sequencing/WaitForSequenceEnd.h"

namespace vexa
{

/// The sequencer of a level, as a service. Everything that changes the map waits its turn on one track, the cells that
/// come into view on another.
class IMapSequencer : public virtual ISequencer
{
public:
    virtual void AppendMapEvent(std::shared_ptr<ASequenceAction> action) = 0;
    /// To the front, or with `afterPlayingAction` right behind the one that plays now: several of these run newest
    /// first, before everything that waits.
    virtual void PrependMapEvent(std::shared_ptr<ASequenceAction> action, bool afterPlayingAction) = 0;
    /// The track exists until the end of the frame in which it ran empty.
    virtual bool GetMapEventPlayingState() const = 0;
    virtual std::shared_ptr<Sequence> GetMapEventTrack() const = 0;

    virtual void AppendCellReveal(std::shared_ptr<ASequenceAction> action) = 0;
    virtual bool GetCellRevealPlayingState() const = 0;
    virtual std::shared_ptr<Sequence> GetCellRevealTrack() const = 0;
};

class MapSequencer : public Sequencer, public IMapSequencer
{
public:
    static constexpr const char* MapEventTrack = "MapEvent";
    static constexpr const char* CellRevealTrack = "CellReveal";
    static constexpr const char* MapUITrack = "MapUI";

    void AppendMapEvent(std::shared_ptr<ASequenceAction> action) override { Append(std::move(action), MapEventTrack); }
    void PrependMapEvent(std::shared_ptr<ASequenceAction> action, bool afterPlayingAction) override
    {
        MainSequence->Prepend(std::move(action), MapEventTrack, afterPlayingAction);
    }
    bool GetMapEventPlayingState() const override { return GetMapEventTrack() != nullptr; }
    std::shared_ptr<Sequence> GetMapEventTrack() const override { return GetTrackSequence(MapEventTrack); }

    void AppendCellReveal(std::shared_ptr<ASequenceAction> action) override
    {
        Append(std::move(action), CellRevealTrack);
    }
    bool GetCellRevealPlayingState() const override { return GetCellRevealTrack() != nullptr; }
    std::shared_ptr<Sequence> GetCellRevealTrack() const override { return GetTrackSequence(CellRevealTrack); }
};

/// `co_await WaitForMapSequenceEnd()`: until the map has nothing more to show.
class WaitForMapSequenceEnd : public WaitForSequenceEnd<IMapSequencer>
{
public:
    WaitForMapSequenceEnd() : WaitForSequenceEnd(MapSequencer::MapEventTrack) {}
};

} // namespace vexa
