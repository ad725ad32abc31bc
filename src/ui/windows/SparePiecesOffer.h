#pragma once

#include "money/exchange/VCExchangeButton.h"
#include "offers/OfferGenerators.h"

namespace skarn
{

/// A place in the shop for the pieces that a hero at the top level no longer needs. It is empty while there are none.
class SparePiecesOffer : public vexa::AViewBehaviour
{
public:
    engine::Ref<VCExchangeButton> Card;
    engine::Ref<SparePiecesOfferGenerator> Offers;

    static void Describe(engine::TypeDescription<SparePiecesOffer>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void Update();
    void OnTaken(IOfferConsumer&, const std::string&) { Update(); }

    engine::Connections _listening;
};

} // namespace skarn
