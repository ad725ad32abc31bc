#pragma once

#include <string>
#include <string_view>

namespace engine
{

/// The characters of a text; what is no valid UTF-8 becomes U+FFFD.
std::u32string FromUtf8(std::string_view text);
std::string ToUtf8(std::u32string_view characters);

} // namespace engine
