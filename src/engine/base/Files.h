#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

/// The whole content of a file, or none when there is no such file. A std::system_error when it cannot be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

/// Replaces the whole content of a file, which is made when missing. Whoever reads it finds the old content or the new
/// one, whole, even when the process is killed or the disk fills up in the middle. Safe from several threads and
/// processes at once. A std::system_error when it cannot be written; then the old content is still there. What
/// ReadFile could not read before is kept beside the new one, as "….1.bkp": perhaps it can be read later.
void WriteFileSafely(const std::filesystem::path& path, std::string_view content);

/// The same for a file that is not there yet; false, and nothing is changed, when it is. Of several who make it at once
/// one is told true.
bool MakeFileSafely(const std::filesystem::path& path, std::string_view content);

/// One process at a time has it, until this is gone or the process is killed.
class FileLock
{
public:
    explicit FileLock(const std::filesystem::path& path);
    ~FileLock();
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

    /// Where there are no locks, everyone's is his own.
    bool IsOwn() const { return _isOwn; }

private:
    int _file;
    bool _isOwn;
};

/// Where the game's content lies: "content" in the nearest folder above the program that has one, or in the working
/// folder. Throws when there is none.
const std::filesystem::path& ContentFolder();

} // namespace engine
