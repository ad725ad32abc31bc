#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"
#include "foundation/values/ValueTypes.h"

namespace vexa
{

/// The service that knows at what share of the full resolution the player wants the world drawn.
class DynamicResolution : public engine::Component
{
public:
    MinMaxPair FactorLimits{0.25f, 1};

    float DynamicResolutionFactor() const;
    void SetDynamicResolutionFactor(float factor);
    /// Applies without keeping it; gives what was applied.
    float ApplyDynamicResolutionFactor(float factor);

    static void Describe(engine::TypeDescription<DynamicResolution>& type);

private:
    void OnStarted() override;
    void OnDestroyed() override;
};

} // namespace vexa
