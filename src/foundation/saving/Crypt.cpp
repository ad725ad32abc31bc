#include "foundation/saving/Crypt.h"

#include <algorithm>
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>

namespace vexa
{
namespace
{

const unsigned char* Bytes(std::string_view text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

unsigned char* Bytes(std::string& text)
{
    return reinterpret_cast<unsigned char*>(text.data());
}

int Length(std::string_view text)
{
    if (text.size() > INT32_MAX / 2)
        throw std::length_error("Too long to encrypt");
    return static_cast<int>(text.size());
}

std::string ToBase64(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(static_cast<std::size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), Length(bytes))));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text)
{
    const std::size_t padding = text.size() - std::min(text.find_last_not_of('=') + 1, text.size());
    // The decoder itself would let blanks and line breaks through.
    const bool isClean = std::ranges::all_of(text, [](char c) { return c > ' '; });
    if (text.size() % 4 != 0 || padding > 2 || !isClean)
        return std::nullopt;
    std::string bytes(text.size() / 4 * 3, '\0');
    if (EVP_DecodeBlock(Bytes(bytes), Bytes(text), Length(text)) < 0)
        return std::nullopt;
    bytes.resize(bytes.size() - padding);
    return bytes;
}

/// None when the input does not fit the key.
std::optional<std::string> RunCipher(std::string_view input, const unsigned char* key, const unsigned char* vector,
                                     bool encrypt)
{
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    std::string output(input.size() + 16, '\0');
    int length = 0;
    int rest = 0;
    if (!context || !EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, key, vector, encrypt) ||
        !EVP_CipherUpdate(context.get(), Bytes(output), &length, Bytes(input), Length(input)) ||
        !EVP_CipherFinal_ex(context.get(), Bytes(output) + length, &rest))
        return std::nullopt;
    output.resize(static_cast<std::size_t>(length + rest));
    return output;
}

} // namespace

Crypt::Crypt(std::string_view password, std::string_view salt)
{
    // Two rounds guard against a curious player, not against an attacker, and cost nothing when the game starts.
    constexpr int rounds = 2;
    std::array<unsigned char, 32> derived;
    if (!PKCS5_PBKDF2_HMAC_SHA1(password.data(), Length(password), Bytes(salt), Length(salt), rounds, derived.size(),
                                derived.data()))
        throw std::runtime_error("Cannot derive the key of a save file");
    std::copy_n(derived.begin(), 16, _key.begin());
    std::copy_n(derived.begin() + 16, 16, _vector.begin());
}

std::string Crypt::Encrypt(std::string_view text) const
{
    const auto encrypted = RunCipher(text, _key.data(), _vector.data(), true);
    if (!encrypted)
        throw std::runtime_error("Cannot encrypt a save file");
    return ToBase64(*encrypted);
}

std::optional<std::string> Crypt::Decrypt(std::string_view encrypted) const
{
    const auto bytes = FromBase64(encrypted);
    return bytes ? RunCipher(*bytes, _key.data(), _vector.data(), false) : std::nullopt;
}

} // namespace vexa
