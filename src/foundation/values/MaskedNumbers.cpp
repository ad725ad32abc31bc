#include "foundation/values/MaskedNumbers.h"

#include "engine/base/NumberText.h"
#include "engine/describe/TypeDescription.h"

#include <bit>

namespace vexa
{

namespace
{

constexpr std::uint32_t MaskBits = 0xB5297A4D;
constexpr int Turn = 13;

constexpr std::uint32_t SwapNeighbours(std::uint32_t word)
{
    return (word & 0x55555555u) << 1 | (word >> 1 & 0x55555555u);
}
constexpr std::uint32_t Mask(std::uint32_t word)
{
    return std::rotl(SwapNeighbours(word), Turn) ^ MaskBits;
}
constexpr std::uint32_t Unmask(std::uint32_t word)
{
    return SwapNeighbours(std::rotr(word ^ MaskBits, Turn));
}

/// Above one half, both parts and their sum are exact: what goes in comes out.
constexpr double FirstShare = 0.6875;

template <std::uint32_t Change(std::uint32_t)>
std::uint64_t ChangeLowHalf(std::uint64_t pattern)
{
    return (pattern & 0xFFFFFFFF00000000u) | Change(static_cast<std::uint32_t>(pattern));
}

} // namespace

std::int32_t SInt::Shuffle(std::int32_t value)
{
    return static_cast<std::int32_t>(Mask(static_cast<std::uint32_t>(value)));
}

std::int32_t SInt::Unshuffle(std::int32_t masked)
{
    return static_cast<std::int32_t>(Unmask(static_cast<std::uint32_t>(masked)));
}

SInt operator+(SInt a, SInt b)
{
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(a.Value()) + static_cast<std::uint32_t>(b.Value()));
}

SInt operator-(SInt a, SInt b)
{
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(a.Value()) - static_cast<std::uint32_t>(b.Value()));
}

std::int64_t SDouble::ShuffleSingle(double part)
{
    return std::bit_cast<std::int64_t>(ChangeLowHalf<Mask>(std::bit_cast<std::uint64_t>(part)));
}

double SDouble::UnshuffleSingle(std::int64_t masked)
{
    return std::bit_cast<double>(ChangeLowHalf<Unmask>(std::bit_cast<std::uint64_t>(masked)));
}

void SDouble::SetValue(double value)
{
    const double first = value * FirstShare;
    P1 = ShuffleSingle(first);
    P2 = ShuffleSingle(value - first);
}

SDouble SDouble::Add(const SDouble& other)
{
    P1 = ShuffleSingle(UnshuffleSingle(P1) + UnshuffleSingle(other.P1));
    P2 = ShuffleSingle(UnshuffleSingle(P2) + UnshuffleSingle(other.P2));
    return *this;
}

SDouble SDouble::Subtract(const SDouble& other)
{
    P1 = ShuffleSingle(UnshuffleSingle(P1) - UnshuffleSingle(other.P1));
    P2 = ShuffleSingle(UnshuffleSingle(P2) - UnshuffleSingle(other.P2));
    return *this;
}

std::string SDouble::ToString() const
{
    return engine::NumberText(Value());
}

void SDouble::Describe(engine::TypeDescription<SDouble>& type)
{
    type.Field("P1", &SDouble::P1);
    type.Field("P2", &SDouble::P2);
    type.Field("Side", &SDouble::Side);
}

} // namespace vexa
