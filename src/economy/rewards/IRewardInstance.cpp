#include "economy/rewards/IRewardInstance.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void ARewardInstance::Describe(engine::TypeDescription<ARewardInstance>& type)
{
    type.Field("clmd", &ARewardInstance::_isClaimed);
}

} // namespace vexa
