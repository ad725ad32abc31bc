#include "progress/ProgressTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "progress/GameLoadFinalization.h"
#include "progress/SpecialOffersSO.h"

namespace skarn
{

void RegisterProgressTypes(engine::TypeRegistry& types)
{
    types.Add<GameLoadFinalization>("GameLoadFinalization");
    types.Add<SpecialOfferRewardPack>("SpecialOfferRewardPack");
}

} // namespace skarn
