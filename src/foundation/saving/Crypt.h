#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace vexa
{

/// Turns the text of a save file into something that a player does not edit, and back. The same text always gives the
/// same result, so an unchanged save is an unchanged file.
class Crypt
{
public:
    Crypt(std::string_view password, std::string_view salt);

    /// One line of Base64.
    std::string Encrypt(std::string_view text) const;
    /// None when the text is damaged or was encrypted with another password.
    std::optional<std::string> Decrypt(std::string_view encrypted) const;

private:
    std::array<unsigned char, 16> _key;
    std::array<unsigned char, 16> _vector;
};

} // namespace vexa
