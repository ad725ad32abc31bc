#include "foundation/saving/Crypt.h"

#include <gtest/gtest.h>

using vexa::Crypt;

namespace
{

TEST(CryptTest, OnlyTheSamePasswordReadsTheText)
{
    const Crypt crypt("device", "0123456789abcdef");
    const std::string texts[] = {"", "a", "fifteen letters", "sixteen letters!", std::string(100'000, 'x')};
    for (const std::string& text : texts)
    {
        const std::string encrypted = crypt.Encrypt(text);
        EXPECT_EQ(crypt.Encrypt(text), encrypted);
        EXPECT_EQ(crypt.Decrypt(encrypted), text);
        EXPECT_NE(Crypt("other device", "0123456789abcdef").Decrypt(encrypted), text);
    }
}

/// Made by another implementation of the same ciphers: files must stay readable whatever library does the work.
TEST(CryptTest, KeepsItsForm)
{
    EXPECT_EQ(Crypt("pass", "0123456789abcdef").Encrypt("{\"a\":1}"), "0m2wiQIepz2+4valw5jR7g==");
}

TEST(CryptTest, RefusesDamagedText)
{
    const Crypt crypt("device", "0123456789abcdef");
    const std::string good = crypt.Encrypt("a save of two blocks or so");
    for (const std::string& damaged : {std::string(), good.substr(1), good.substr(0, good.size() - 4), " " + good,
                                       good + "\n", good + "====", std::string("===="), std::string("not base 64!")})
        EXPECT_EQ(crypt.Decrypt(damaged), std::nullopt) << damaged;
}

} // namespace
