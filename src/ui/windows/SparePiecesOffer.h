#pragma once

#include "money/exchange/VCExchangeButton.h"

namespace skarn
{

/// A place in the shop for the pieces that a hero at the top level no longer needs: those of the first hero who has
/// enough of them. It is empty while there is none.
class SparePiecesOffer : public vexa::AViewBehaviour
{
public:
    engine::Ref<VCExchangeButton> Card;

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
