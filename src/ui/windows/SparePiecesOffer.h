#pragma once

#include "money/exchange/VCExchangeButton.h"

namespace skarn
{

/// A place in the shop for the pieces that a hero at the top level no longer needs. It is empty while there are none.
class SparePiecesOffer : public vexa::AViewBehaviour
{
public:
    engine::Ref<VCExchangeButton> Card;
    /// One for each hero, paid with its pieces. The card has the first one that the player can take.
    std::vector<std::string> OfferIDs;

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
