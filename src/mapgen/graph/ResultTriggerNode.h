#pragma once

#include "mapgen/graph/TriggerNode.h"

namespace vexa
{

/// A node that works out one result from its inputs and keeps it until one of them changes.
class ResultTriggerNode : public TriggerNode
{
public:
    bool ValidateData() override;
    bool UpdateData(std::string_view outputPort) override;
    std::any GetValue(const engine::GraphPort& port) override;

protected:
    /// The output that gives the result.
    virtual std::string_view PortName() const = 0;
    virtual std::any Result() const = 0;
    /// Pulls the inputs and works out the result. False when an input is missing: then the node stays invalid, and an
    /// older result never passes for a new one.
    virtual bool Compute() = 0;
};

} // namespace vexa
