#include "core/GameVersion.h"

#include "engine/describe/TypeDescription.h"

#include <cstdio>
#include <fmt/format.h>

namespace vexa
{

std::unique_ptr<GameVersion> GameVersion::Parse(const std::string& text)
{
    auto version = std::make_unique<GameVersion>();
    std::sscanf(text.c_str(), "%d.%d.%d.%d", &version->Major, &version->Minor, &version->Revision, &version->Package);
    return version;
}

std::string GameVersion::GetString(int depth, std::string_view prefix, std::string_view zeros) const
{
    std::string text(prefix);
    const std::int32_t numbers[] = {Major, Minor, Revision, Package};
    for (std::size_t i = 0; i < std::size(numbers) && static_cast<int>(i) < depth; ++i)
    {
        if (i > 0)
            text += '.';
        WriteVersion(text, numbers[i], i < zeros.size() ? zeros[i] - '0' : 0);
    }
    return text;
}

void GameVersion::WriteVersion(std::string& text, std::int32_t version, int fillZeros)
{
    fmt::format_to(std::back_inserter(text), "{:0{}}", version, fillZeros > 1 ? fillZeros : 1);
}

std::int32_t GameVersion::GetCode() const
{
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(Major) * 1'000'000u +
                                     static_cast<std::uint32_t>(Minor) * 1'000u + static_cast<std::uint32_t>(Revision));
}

void GameVersion::Describe(engine::TypeDescription<GameVersion>& type)
{
    type.Field("Major", &GameVersion::Major);
    type.Field("Minor", &GameVersion::Minor);
    type.Field("Revision", &GameVersion::Revision);
    type.Field("Package", &GameVersion::Package);
}

} // namespace vexa
