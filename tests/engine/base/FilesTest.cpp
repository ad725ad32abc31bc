#include "engine/base/Files.h"
#include "engine/base/TemporaryFolder.h"
#include "support/FullDisk.h"

#include <gtest/gtest.h>
#include <system_error>
#include <thread>

using namespace engine;

namespace
{

class FilesTest : public testing::Test
{
protected:
    TemporaryFolder Temporary;
    const std::filesystem::path& Folder = Temporary.Path();
};

TEST_F(FilesTest, AFullDiskLeavesTheOldContent)
{
    const auto path = Folder / "file";
    EXPECT_EQ(ReadFile(path), std::nullopt);
    WriteFileSafely(path, "old");

    {
        const FullDisk full;
        EXPECT_THROW(WriteFileSafely(path, "new"), std::system_error);
    }
    EXPECT_EQ(ReadFile(path), "old");
    EXPECT_FALSE(std::filesystem::exists(path.string() + ".tmp"));
    WriteFileSafely(path, "new");
    EXPECT_EQ(ReadFile(path), "new");
    EXPECT_THROW(WriteFileSafely(Folder / "missing" / "file", ""), std::system_error);
}

TEST_F(FilesTest, SeveralWritersNeverMixTheirContents)
{
    const auto path = Folder / "file";
    std::vector<std::thread> writers;
    for (char letter = 'a'; letter < 'e'; ++letter)
        writers.emplace_back(
            [&, letter]
            {
                for (int i = 0; i < 50; ++i)
                    WriteFileSafely(path, std::string(static_cast<std::size_t>(letter) * 100, letter));
            });
    for (int i = 0; i < 200; ++i)
        if (const auto content = ReadFile(path))
        {
            ASSERT_FALSE(content->empty());
            ASSERT_EQ(*content, std::string(static_cast<std::size_t>(content->front()) * 100, content->front()));
        }
    for (std::thread& writer : writers)
        writer.join();
}

} // namespace
