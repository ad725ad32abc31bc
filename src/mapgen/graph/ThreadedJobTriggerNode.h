#pragma once

#include "mapgen/graph/ThreadJob.h"
#include "mapgen/graph/TriggerNodeGraph.h"

#include <functional>

namespace vexa
{

/// A node whose result takes long to work out. It does so at once, or beside the game when its graph says so: then it
/// is invalid until the result arrives, and tells the nodes behind it. Base is ResultTriggerNode or
/// TexturePreviewTriggerNode, Output the result.
template <class Base, class Output>
class ThreadedJobTriggerNode : public Base
{
protected:
    /// Pulls the inputs and packs the work, which reads nothing but what it holds. Empty when an input is missing.
    virtual std::function<Output()> PrepareJob() = 0;

    void Clear() override
    {
        _job.Abort();
        _output = Output();
    }

    const Output& JobOutput() const { return _output; }
    std::any Result() const override { return _output; }

    bool Compute() final
    {
        const std::int32_t stamp = this->NodeStamp();
        if (_job.IsRunning() && _runningStamp == stamp)
            return false;
        _job.Abort();
        std::function<Output()> work = PrepareJob();
        if (!work)
            return false;
        const TriggerNodeGraph* graph = this->CastTriggerNodeGraph();
        if (!graph || !graph->AsyncProcessing)
        {
            _output = work();
            return true;
        }
        _runningStamp = stamp;
        _job.Start(
            [this, stamp, work = std::move(work)]() -> std::function<void()>
            {
                return [this, stamp, output = work()]
                {
                    _output = output;
                    this->SetDataStamp(stamp);
                    this->ValidateData();
                };
            });
        return false;
    }

private:
    ThreadJob _job;
    std::int32_t _runningStamp = 0;
    Output _output{};
};

} // namespace vexa
