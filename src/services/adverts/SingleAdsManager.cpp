#include "services/adverts/SingleAdsManager.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void SingleAdsManager::Describe(engine::TypeDescription<SingleAdsManager>& type)
{
    type.Extends<AAdsManager>();
    type.Field("Adverts", &SingleAdsManager::Adverts);
}

std::vector<AAdverts*> SingleAdsManager::GetAdverts() const
{
    return Adverts ? std::vector{Adverts.Get()} : std::vector<AAdverts*>();
}

} // namespace vexa
