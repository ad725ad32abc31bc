#pragma once

#include "engine/base/Described.h"

#include <cstdint>
#include <string>

namespace vexa
{

// Numbers that never lie in memory as they are, so that nobody finds the amount of a currency by searching for what the
// screen shows. Saves keep the masked form: changing how it is made would change what players own.

/// A masked 32-bit integer. Sums wrap around.
class SInt
{
public:
    SInt(std::int32_t value = 0) : _protectedValue(Shuffle(value)) {}

    std::int32_t Value() const { return Unshuffle(_protectedValue); }

    /// The masked form itself, to be stored and restored.
    std::int32_t ProtectedValue() const { return _protectedValue; }
    void SetProtectedValue(std::int32_t masked) { _protectedValue = masked; }

    static std::int32_t Shuffle(std::int32_t value);
    static std::int32_t Unshuffle(std::int32_t masked);

    friend SInt operator+(SInt a, SInt b);
    friend SInt operator-(SInt a, SInt b);

    std::string ToString() const { return std::to_string(Value()); }
    /// Wipes it. Zero is no masked form of 0.
    void Dispose() { _protectedValue = 0; }

private:
    std::int32_t _protectedValue;
};

/// A masked real number, split in two.
class SDouble
{
public:
    std::int64_t P1 = 0;
    std::int64_t P2 = 0;
    /// Carried along with the parts.
    bool Side = false;

    SDouble(double value = 0) { SetValue(value); }
    /// From a masked form that was stored.
    SDouble(std::int64_t p1, std::int64_t p2, bool side) : P1(p1), P2(p2), Side(side) {}

    double Value() const { return UnshuffleSingle(P1) + UnshuffleSingle(P2); }
    void SetValue(double value);

    void Shuffle(double value) { SetValue(value); }
    double Unshuffle() const { return Value(); }
    static std::int64_t ShuffleSingle(double part);
    static double UnshuffleSingle(std::int64_t masked);

    /// Part by part, in place.
    SDouble Add(const SDouble& other);
    SDouble Subtract(const SDouble& other);
    friend SDouble operator+(SDouble a, const SDouble& b) { return a.Add(b).Value(); }
    friend SDouble operator-(SDouble a, const SDouble& b) { return a.Subtract(b).Value(); }

    std::string ToString() const;
    void Dispose() { P1 = P2 = 0; }

    static void Describe(engine::TypeDescription<SDouble>& type);
};

} // namespace vexa
