#include "engine/base/Files.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <system_error>
#include <thread>

using namespace engine;

namespace
{

class FilesTest : public testing::Test
{
protected:
    void SetUp() override
    {
        std::string name = testing::TempDir() + "files.XXXXXX";
        Folder = mkdtemp(name.data());
    }
    void TearDown() override { std::filesystem::remove_all(Folder); }

    std::filesystem::path Folder;
};

TEST_F(FilesTest, AFullDiskLeavesTheOldContent)
{
    const auto path = Folder / "file";
    EXPECT_EQ(ReadFile(path), std::nullopt);
    WriteFileSafely(path, "old");

    // The system's limit on a file's length fails a write in the same place as a full disk.
    struct rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit small{1000, before.rlim_max};
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    EXPECT_THROW(WriteFileSafely(path, std::string(5000, 'n')), std::system_error);
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);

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
