#pragma once

#include "engine/object/Component.h"

namespace skarn
{

class IOfferConsumer;

/// Tells analytics of every offer that is taken with the button beside it.
class OfferUsedTracking : public engine::Component
{
private:
    void OnCreated() override;
    void OnOfferConsumed(IOfferConsumer& sender, const std::string& offerID);
};

} // namespace skarn
