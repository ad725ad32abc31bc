#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine
{

// Numbers as text: the same on every device, with a point before the decimals and commas between thousands. What a
// player reads is written by Languages::WriteNumber.

/// The shortest text that reads back as the same number.
std::string NumberText(float number);
std::string NumberText(double number);

/// By a designer's format: "0", "0.00", "#,0", "0.##", with other text around it kept; or "D2" (at least two digits),
/// "F1" (one decimal), "N0" (thousands and no decimals). Halves are rounded away from zero. An empty format gives the
/// plain number.
std::string NumberText(std::int64_t number, std::string_view format);
std::string NumberText(float number, std::string_view format);
std::string NumberText(double number, std::string_view format);
inline std::string NumberText(int number, std::string_view format)
{
    return NumberText(std::int64_t{number}, format);
}

} // namespace engine
