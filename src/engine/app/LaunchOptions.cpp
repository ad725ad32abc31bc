#include "engine/app/LaunchOptions.h"

#include "engine/device/LocalAdverts.h"

#include <algorithm>
#include <charconv>
#include <fmt/format.h>
#include <glm/vector_relational.hpp>
#include <stdexcept>
#include <string_view>

namespace engine
{
namespace
{

/// Numbers with the given signs between them, such as "540x960" or "100,200@30".
template <class... T>
bool ReadNumbers(std::string_view text, std::string_view separators, T&... numbers)
{
    const char* at = text.data();
    const char* const end = at + text.size();
    std::size_t next = 0;
    const auto read = [&](auto& number)
    {
        if (next > 0 && (at == end || *at++ != separators[next - 1]))
            return false;
        ++next;
        const auto [after, error] = std::from_chars(at, end, number);
        at = after;
        return error == std::errc();
    };
    return (read(numbers) && ...) && at == end;
}

struct AdvertKind
{
    std::string_view Name;
    AdvertBehaviour Behaviour;
};
constexpr AdvertKind AdvertKinds[] = {{"plays", AdvertBehaviour::Plays},
                                      {"refuses", AdvertBehaviour::Refuses},
                                      {"fails", AdvertBehaviour::Fails},
                                      {"ends-early", AdvertBehaviour::EndsEarly},
                                      {"rewards-late", AdvertBehaviour::RewardsLate}};

} // namespace

LaunchOptions LaunchOptions::Parse(std::span<const char* const> arguments)
{
    LaunchOptions options;
    for (std::size_t i = 0; i < arguments.size(); ++i)
    {
        const std::string_view name = arguments[i];
        const auto value = [&]() -> std::string_view
        {
            if (i + 1 == arguments.size())
                throw std::invalid_argument(fmt::format("{} needs a value; --help lists the options", name));
            return arguments[++i];
        };
        const auto check = [&](bool fits, std::string_view form)
        {
            if (!fits)
                throw std::invalid_argument(fmt::format("{} wants {}, not \"{}\"", name, form, arguments[i]));
        };

        if (name == "--help" || name == "-h")
            options.Help = true;
        else if (name == "--offscreen")
            options.Offscreen = true;
        else if (name == "--frames")
            check(ReadNumbers(value(), "", options.Frames) && options.Frames > 0, "a number above 0");
        else if (name == "--size")
        {
            glm::ivec2 size{0};
            constexpr int largest = 8192;
            check(ReadNumbers(value(), "x", size.x, size.y) && size.x > 0 && size.y > 0 && size.x <= largest &&
                      size.y <= largest,
                  "WIDTHxHEIGHT in pixels");
            options.Size = size;
        }
        else if (name == "--insets")
        {
            glm::vec4& sides = options.Insets;
            check(ReadNumbers(value(), ",,,", sides.x, sides.y, sides.z, sides.w) &&
                      glm::all(glm::greaterThanEqual(sides, glm::vec4(0))),
                  "LEFT,TOP,RIGHT,BOTTOM in pixels");
        }
        else if (name == "--save-dir")
            options.SaveDirectory = value();
        else if (name == "--screenshot")
            options.Screenshot = value();
        else if (name == "--sound")
            options.Sound = value();
        else if (name == "--tap")
        {
            ScriptedTap tap;
            check(ReadNumbers(value(), ",@", tap.Position.x, tap.Position.y, tap.Frame) && tap.Frame >= 0, "X,Y@FRAME");
            options.Taps.push_back(tap);
        }
        else if (name == "--seed")
        {
            std::int32_t seed = 0;
            check(ReadNumbers(value(), "", seed), "a whole number");
            options.Seed = seed;
        }
        else if (name == "--scene")
            options.Scene = value();
        else if (name == "--open")
            options.Open = value();
        else if (name == "--adverts")
        {
            const auto* const kind = std::ranges::find(AdvertKinds, value(), &AdvertKind::Name);
            check(kind != std::end(AdvertKinds), "plays, refuses, fails, ends-early or rewards-late");
            options.Adverts = kind->Behaviour;
        }
        else
            throw std::invalid_argument(fmt::format("Unknown option {}; --help lists the options", name));
    }
    if (!options.Screenshot.empty() && options.Frames == 0)
        throw std::invalid_argument("--screenshot needs --frames N: the picture is taken after the last frame");
    if (!options.Sound.empty() && !options.Offscreen)
        throw std::invalid_argument("--sound needs --offscreen: with a window the sounds are played");
    return options;
}

const char* LaunchOptions::HelpText()
{
    return
#include "engine/app/Options.txt"
        ;
}

} // namespace engine
