#include "foundation/values/ValueTypes.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"

#include <fmt/format.h>

namespace vexa
{

std::string Size::ToString() const
{
    return fmt::format("({}, {})", Width, Height);
}

void Size::Describe(engine::TypeDescription<Size>& type)
{
    type.Field("Width", &Size::Width);
    type.Field("Height", &Size::Height);
}

std::string Version::ToBaseString() const
{
    return fmt::format("{}.{}.{}.{}", Major, Minor, Build, Revision);
}

void Version::Describe(engine::TypeDescription<Version>& type)
{
    type.Field("Major", &Version::Major);
    type.Field("Minor", &Version::Minor);
    type.Field("Build", &Version::Build);
    type.Field("Revision", &Version::Revision);
}

void Amount::Describe(engine::TypeDescription<Amount>& type)
{
    type.Field("Type", &Amount::Type);
    type.Field("AbsoluteValue", &Amount::AbsoluteValue);
    type.Field("RelativeValue", &Amount::RelativeValue);
}

float MinMaxPair::RandomValue() const
{
    // The largest draw is the upper end itself.
    constexpr std::int32_t steps = 1 << 24;
    const float share = static_cast<float>(engine::Random::Shared().Next(steps + 1)) / static_cast<float>(steps);
    return Min + (Max - Min) * share;
}

void MinMaxPair::Describe(engine::TypeDescription<MinMaxPair>& type)
{
    type.Field("Min", &MinMaxPair::Min);
    type.Field("Max", &MinMaxPair::Max);
}

} // namespace vexa
