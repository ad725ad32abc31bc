#include "engine/base/TemporaryFolder.h"

#include <cerrno>
#include <cstdlib>
#include <string>
#include <system_error>
#include <unistd.h>

namespace engine
{

TemporaryFolder::TemporaryFolder()
{
    // In memory where the system can: a real disk takes ten milliseconds to flush a file.
    const char* memory = "/dev/shm";
    const auto parent = access(memory, W_OK) == 0 ? memory : std::filesystem::temp_directory_path();
    std::string name = (parent / "game-XXXXXX").string();
    if (!mkdtemp(name.data()))
        throw std::system_error(errno, std::generic_category(), "Cannot make " + name);
    _path = name;
}

TemporaryFolder::~TemporaryFolder()
{
    std::error_code ignored;
    std::filesystem::remove_all(_path, ignored);
}

} // namespace engine
