#pragma once

#include <filesystem>

namespace engine
{

/// A folder that nobody else has, gone with this object: for runs and tests that leave nothing behind.
class TemporaryFolder
{
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }

private:
    std::filesystem::path _path;
};

} // namespace engine
