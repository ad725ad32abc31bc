#include "engine/base/Files.h"

#include <cerrno>
#include <fcntl.h>
#include <memory>
#include <SDL.h>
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

/// The new content is written here first. The lock keeps a second writer of the same file waiting; by the time it gets
/// the lock, the first has renamed what it locked, and it needs a new one.
File OpenTemporary(const std::filesystem::path& path)
{
    while (true)
    {
        File file(path, O_WRONLY | O_CREAT);
        struct stat opened, current;
        if (!file.IsOpen() || flock(file, LOCK_EX) != 0 || fstat(file, &opened) != 0)
            Fail("Cannot write ", path);
        if (stat(path.c_str(), &current) == 0 && current.st_ino == opened.st_ino && current.st_dev == opened.st_dev)
            return file;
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

} // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path)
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

void WriteFileSafely(const std::filesystem::path& path, std::string_view content)
{
    const std::filesystem::path temporary = path.string() + ".tmp";
    const File file = OpenTemporary(temporary);
    // Flushed before it is renamed: after a power cut the new name would otherwise lead to an empty file.
    if (ftruncate(file, 0) == 0 && WriteAll(file, content) && fsync(file) == 0 &&
        rename(temporary.c_str(), path.c_str()) == 0)
        return;
    const int error = errno;
    unlink(temporary.c_str());
    errno = error;
    Fail("Cannot write ", path);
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
