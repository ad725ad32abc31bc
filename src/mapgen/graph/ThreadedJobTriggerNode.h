#pragma once

#include "mapgen/graph/ThreadJob.h"
#include "mapgen/graph/TriggerNodeGraph.h"

#include <functional>
#include <optional>

namespace vexa
{

/// A node whose result takes long to work out. It does so at once, or beside the game when its graph says so: then it
/// is invalid until the result arrives, and tells the nodes behind it. Base is a ResultTriggerNode or a
/// TexturePreviewTriggerNode.
template <class Base>
class ThreadedJobTriggerNode : public Base
{
protected:
    using T = typename Base::ResultType;
    using Base::Base;

    /// Pulls the inputs and packs the work, which reads nothing but what it holds. Empty when an input is missing.
    virtual std::function<T()> PrepareJob() = 0;

    void Clear() override
    {
        _job.Abort();
        Base::Clear();
    }

    std::optional<T> Compute() final
    {
        const std::int32_t stamp = this->NodeStamp();
        if (_job.IsRunning() && _runningStamp == stamp)
            return {};
        _job.Abort();
        std::function<T()> work = PrepareJob();
        if (!work)
            return {};
        const TriggerNodeGraph* graph = this->CastTriggerNodeGraph();
        if (!graph || !graph->AsyncProcessing)
            return work();
        _runningStamp = stamp;
        _job.Start(
            [this, stamp, work = std::move(work)]() -> std::function<void()>
            {
                return [this, stamp, result = work()]
                {
                    this->SetResult(result, stamp);
                    this->ValidateData();
                };
            });
        return {};
    }

private:
    ThreadJob _job;
    std::int32_t _runningStamp = 0;
};

} // namespace vexa
