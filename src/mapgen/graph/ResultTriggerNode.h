#pragma once

#include "mapgen/graph/TriggerNode.h"

#include <optional>

namespace vexa
{

/// A node that works out one result from its inputs and keeps it until one of them changes.
template <class T>
class ResultTriggerNode : public TriggerNode
{
public:
    bool ValidateData() override
    {
        if (!UpdateData(_port))
            return false;
        TriggerOutputDataChanged(_port);
        return true;
    }

    bool UpdateData(std::string_view) override
    {
        if (IsDataValid())
            return true;
        std::optional<T> result = Compute();
        if (!result)
            return false;
        SetResult(std::move(*result), NodeStamp());
        return true;
    }

    std::any GetValue(const engine::GraphPort& port) override
    {
        return port.Name() == _port ? std::any(_result) : std::any();
    }

protected:
    using ResultType = T;

    /// The result is given at the output `port`.
    explicit ResultTriggerNode(std::string port) : _port(std::move(port)) { AddOutput<T>(_port); }

    /// Pulls the inputs and works out the result. Nothing when an input is missing: then the node stays invalid, and an
    /// older result never passes for a new one.
    virtual std::optional<T> Compute() = 0;

    const T& Result() const { return _result; }
    /// `stamp` is that of the change for which it was worked out.
    void SetResult(T result, std::int32_t stamp)
    {
        _result = std::move(result);
        SetDataStamp(stamp);
    }
    void Clear() override { _result = T(); }

private:
    std::string _port;
    T _result{};
};

} // namespace vexa
