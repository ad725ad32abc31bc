/*
 * Holds WriteFileSafely and MakeFileSafely to their promise that a reader finds the old content or
 * the new, never a part or a mixture. The disk is made full, locks are held or made to fail, and
 * several threads write one file at once. The flock defined here takes the place of the system's
 * for the whole test program, and LocksWork switches it between the real call and a failure.
 */
#include "engine/base/Files.h"
#include "engine/base/TemporaryFolder.h"
#include "support/FullDisk.h"

#include <cerrno>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/syscall.h>
#include <system_error>
#include <thread>
#include <unistd.h>

using namespace engine;

namespace
{
bool LocksWork = true;
}

/// In place of the system's own, for disks without locks.
extern "C" int flock(int file, int operation) noexcept
{
    // Goes straight to the kernel, since calling flock by name would come back here.
    if (LocksWork)
        return static_cast<int>(syscall(SYS_flock, file, operation));
    errno = ENOLCK;
    return -1;
}

namespace
{

class FilesTest : public testing::Test
{
protected:
    // Must stand before Folder, which is a reference into it.
    TemporaryFolder Temporary;
    const std::filesystem::path& Folder = Temporary.Path();
};

TEST_F(FilesTest, AFullDiskLeavesTheOldContent)
{
    const auto path = Folder / "file";
    EXPECT_EQ(ReadFile(path), std::nullopt);
    WriteFileSafely(path, "old");

    {
        // The block ends the shortage before the next write, which has to succeed.
        const FullDisk full;
        EXPECT_THROW(WriteFileSafely(path, "new"), std::system_error);
    }
    EXPECT_EQ(ReadFile(path), "old");
    EXPECT_FALSE(std::filesystem::exists(path.string() + ".tmp"));
    WriteFileSafely(path, "new");
    EXPECT_EQ(ReadFile(path), "new");
    EXPECT_THROW(WriteFileSafely(Folder / "missing" / "file", ""), std::system_error);
}

TEST_F(FilesTest, WritesWhereLocksAreHeldOrUnknown)
{
    const auto path = Folder / "file";
    const int held = open((path.string() + ".tmp").c_str(), O_WRONLY | O_CREAT, 0644);
    // A flock belongs to the opened file, so this one stands in the way of the writer even within
    // one process.
    ASSERT_EQ(flock(held, LOCK_EX), 0);
    WriteFileSafely(path, "held");
    EXPECT_EQ(ReadFile(path), "held");
    close(held);
    std::filesystem::remove(path.string() + ".tmp");

    LocksWork = false;
    WriteFileSafely(path, "unknown");
    // Tells by false that the file was there already, and leaves its content alone.
    EXPECT_FALSE(MakeFileSafely(path, "made"));
    EXPECT_TRUE(MakeFileSafely(Folder / "new", "made"));
    LocksWork = true;
    EXPECT_EQ(ReadFile(path), "unknown");
    EXPECT_EQ(ReadFile(Folder / "new"), "made");
    // "file" and "new" are the two; a third would be a forgotten temporary file.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(Folder), {}), 2) << "Something is left over";
}

TEST_F(FilesTest, SeveralWritersNeverMixTheirContents)
{
    const auto path = Folder / "file";
    std::vector<std::thread> writers;
    for (char letter = 'a'; letter < 'e'; ++letter)
        writers.emplace_back(
            [&, letter]
            {
                // The length follows from the letter, 9700 for 'a', so a reader can tell from the
                // first character what the whole must be.
                for (int i = 0; i < 50; ++i)
                    WriteFileSafely(path, std::string(static_cast<std::size_t>(letter) * 100, letter));
            });
    // Until the first write is done there is no file, and such a round checks nothing.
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
