#pragma once

#include "engine/content/Asset.h"

#include <cstdint>
#include <memory>
#include <string>

namespace vexa
{

/// The application's version, on the game root.
class GameVersion : public engine::Asset
{
public:
    std::int32_t Major = 0;
    std::int32_t Minor = 0;
    std::int32_t Revision = 0;
    std::int32_t Package = 0;

    /// Up to four numbers with points between them, as a build writes them.
    static std::unique_ptr<GameVersion> Parse(const std::string& text);
    /// The first `depth` numbers behind the prefix. `zeros` has a digit for each: how wide it is at least.
    std::string GetString(int depth = 3, std::string_view prefix = {}, std::string_view zeros = "003") const;
    std::int32_t GetCode() const;

    /// Appends one number, with zeros in front until it has `fillZeros` digits.
    static void WriteVersion(std::string& text, std::int32_t version, int fillZeros);

    static void Describe(engine::TypeDescription<GameVersion>& type);
};

} // namespace vexa
