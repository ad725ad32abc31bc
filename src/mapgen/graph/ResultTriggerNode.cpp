#include "mapgen/graph/ResultTriggerNode.h"

namespace vexa
{

bool ResultTriggerNode::ValidateData()
{
    if (!UpdateData(PortName()))
        return false;
    TriggerOutputDataChanged(PortName());
    return true;
}

bool ResultTriggerNode::UpdateData(std::string_view)
{
    if (IsDataValid())
        return true;
    if (!Compute())
        return false;
    SetDataStamp(NodeStamp());
    return true;
}

std::any ResultTriggerNode::GetValue(const engine::GraphPort& port)
{
    return port.Name() == PortName() ? Result() : std::any();
}

} // namespace vexa
