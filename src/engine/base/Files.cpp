#include "engine/base/Files.h"

#include "engine/base/FunctionRef.h"

#include <atomic>
#include <cerrno>
#include <fcntl.h>
#include <fmt/format.h>
#include <memory>
#include <mutex>
#include <SDL.h>
#include <set>
#include <stdexcept>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>
#include <utility>

namespace engine
{
namespace
{

[[noreturn]] void Fail(const char* what, const std::filesystem::path& path)
{
    throw std::system_error(errno, std::generic_category(), what + path.string());
}

class File
{
public:
    File(const std::filesystem::path& path, int flags) : _descriptor(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    File(File&& other) noexcept : _descriptor(std::exchange(other._descriptor, -1)) {}
    ~File()
    {
        if (IsOpen())
            close(_descriptor);
    }

    bool IsOpen() const { return _descriptor >= 0; }
    operator int() const { return _descriptor; }

private:
    int _descriptor;
};

/// Where new content is written first.
struct Temporary
{
    File Open;
    std::filesystem::path Path;
};

bool IsStill(const File& file, const std::filesystem::path& path)
{
    struct stat opened, current;
    return fstat(file, &opened) == 0 && stat(path.c_str(), &current) == 0 && current.st_ino == opened.st_ino &&
           current.st_dev == opened.st_dev;
}

/// A lock tells who is at work, so that what a killed process has left is used again. Nobody waits for it: where
/// somebody else writes the same file, or only holds the lock, the next name is as good.
Temporary OpenTemporary(const std::filesystem::path& path)
{
    for (int number = 0;;)
    {
        const std::filesystem::path name = path.string() + (number == 0 ? ".tmp" : std::to_string(number) + ".tmp");
        File file(name, O_WRONLY | O_CREAT);
        if (!file.IsOpen())
            Fail("Cannot write ", name);
        if (flock(file, LOCK_EX | LOCK_NB) == 0)
        {
            // Until now its last owner may have renamed it.
            if (IsStill(file, name))
                return {std::move(file), name};
        }
        else if (errno == EWOULDBLOCK)
            ++number;
        else if (errno != EINTR)
        {
            // There are no locks here: a name that nobody else has.
            static std::atomic<int> count = 0;
            unlink(name.c_str());
            const std::filesystem::path own = path.string() + fmt::format(".{}-{}.tmp", getpid(), ++count);
            File alone(own, O_WRONLY | O_CREAT);
            if (!alone.IsOpen())
                Fail("Cannot write ", own);
            return {std::move(alone), own};
        }
    }
}

bool WriteAll(int file, std::string_view content)
{
    while (!content.empty())
    {
        const ssize_t written = write(file, content.data(), content.size());
        if (written > 0)
            content.remove_prefix(static_cast<std::size_t>(written));
        else if (written == 0 || errno != EINTR)
            return false;
    }
    return true;
}

std::optional<std::string> TryReading(const std::filesystem::path& path)
{
    const File file(path, O_RDONLY);
    if (!file.IsOpen())
    {
        if (errno == ENOENT)
            return std::nullopt;
        Fail("Cannot read ", path);
    }
    std::string content;
    char part[65536];
    while (const ssize_t count = read(file, part, sizeof part))
    {
        if (count > 0)
            content.append(part, static_cast<std::size_t>(count));
        else if (errno != EINTR)
            Fail("Cannot read ", path);
    }
    return content;
}

/// `place` gives the written file its real name.
void WriteAndPlace(const std::filesystem::path& path, std::string_view content,
                   FunctionRef<bool(const char* temporary)> place)
{
    const Temporary temporary = OpenTemporary(path);
    // Flushed before it is renamed: after a power cut the new name would otherwise lead to an empty file.
    if (ftruncate(temporary.Open, 0) == 0 && WriteAll(temporary.Open, content) && fsync(temporary.Open) == 0 &&
        place(temporary.Path.c_str()))
        return;
    const int error = errno;
    unlink(temporary.Path.c_str());
    errno = error;
    Fail("Cannot write ", path);
}

/// What this process could not read and has not kept yet.
struct Unreadable
{
    std::mutex Mutex;
    std::set<std::filesystem::path> Files;
};

Unreadable& AllUnreadable()
{
    static Unreadable all;
    return all;
}

/// Gives what could not be read another name, "heroes.dat.1.bkp", so that nobody writes over it, even when it is well
/// again by now. False when it has none.
bool KeepUnreadable(const std::filesystem::path& path)
{
    Unreadable& all = AllUnreadable();
    const std::lock_guard lock(all.Mutex);
    std::error_code ignored;
    if (!all.Files.contains(path) || !std::filesystem::is_regular_file(path, ignored))
        return true;
    std::string kept;
    for (int number = 1; kept.empty() || std::filesystem::exists(kept, ignored); ++number)
        kept = path.string() + fmt::format(".{}.bkp", number);
    // The first name stays where a file can have two: a killed process leaves no gap.
    if (link(path.c_str(), kept.c_str()) != 0 && rename(path.c_str(), kept.c_str()) != 0)
        return false;
    all.Files.erase(path);
    return true;
}

} // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path)
{
    try
    {
        return TryReading(path);
    }
    catch (const std::system_error&)
    {
        // What fails once mostly answers the next time.
    }
    try
    {
        return TryReading(path);
    }
    catch (const std::system_error&)
    {
        Unreadable& all = AllUnreadable();
        const std::lock_guard lock(all.Mutex);
        all.Files.insert(path);
        throw;
    }
}

void WriteFileSafely(const std::filesystem::path& path, std::string_view content)
{
    WriteAndPlace(path, content,
                  [&](const char* temporary) { return KeepUnreadable(path) && rename(temporary, path.c_str()) == 0; });
}

bool MakeFileSafely(const std::filesystem::path& path, std::string_view content)
{
    bool made = false;
    WriteAndPlace(path, content,
                  [&](const char* temporary)
                  {
                      // A second name for it, which a file that is there refuses, unlike a new name.
                      made = link(temporary, path.c_str()) == 0;
                      if (made || errno == EEXIST)
                          return unlink(temporary) == 0;
                      // Not every file system knows second names.
                      std::error_code ignored;
                      made = !std::filesystem::exists(path, ignored);
                      return (made ? rename(temporary, path.c_str()) : unlink(temporary)) == 0;
                  });
    return made;
}

FileLock::FileLock(const std::filesystem::path& path)
    : _file(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644)),
      _isOwn(_file < 0 || flock(_file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK)
{
}

FileLock::~FileLock()
{
    if (_file >= 0)
        close(_file);
}

const std::filesystem::path& ContentFolder()
{
    static const std::filesystem::path folder = []
    {
        const std::filesystem::path name = "content";
        const std::unique_ptr<char, void (*)(void*)> program(SDL_GetBasePath(), SDL_free);
        std::filesystem::path at = program ? program.get() : "";
        while (!at.empty() && !std::filesystem::is_directory(at / name))
            at = at == at.root_path() ? std::filesystem::path() : at.parent_path();
        // Short where it can be: it stands in many lines of the log.
        if (!at.empty())
            return std::filesystem::proximate(at / name);
        if (std::filesystem::is_directory(name))
            return name;
        throw std::runtime_error("There is no folder \"content\" above the program or here");
    }();
    return folder;
}

} // namespace engine
