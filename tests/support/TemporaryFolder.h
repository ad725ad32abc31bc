#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// A folder that nobody else has, gone with this.
class TemporaryFolder
{
public:
    TemporaryFolder()
    {
        // In memory where the system can: a real disk takes ten milliseconds to flush a file.
        const std::filesystem::path memory = "/dev/shm";
        const auto parent = std::filesystem::exists(memory) ? memory : std::filesystem::temp_directory_path();
        std::string name = (parent / "test.XXXXXX").string();
        _path = mkdtemp(name.data());
    }
    ~TemporaryFolder() { std::filesystem::remove_all(_path); }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }

private:
    std::filesystem::path _path;
};
