#include "engine/device/Device.h"

#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

#include <memory>
#include <random>
#include <SDL.h>
#include <stdexcept>

namespace engine
{
namespace
{

constexpr const char* IdFile = "device.id";

} // namespace

Device& Device::Get()
{
    return Context::Get<Device>();
}

const std::filesystem::path& Device::DataFolder()
{
    if (_folder.empty())
    {
        if (_productName.empty())
            throw std::logic_error("Nobody said where the game keeps its files");
        const std::unique_ptr<char, void (*)(void*)> folder(SDL_GetPrefPath("", _productName.c_str()), SDL_free);
        _folder = folder ? folder.get() : ".";
    }
    std::error_code ignored;
    std::filesystem::create_directories(_folder, ignored);
    return _folder;
}

void Device::SetDataFolder(std::filesystem::path folder)
{
    _folder = std::move(folder);
    SetId("");
}

const std::string& Device::Id()
{
    if (_id.empty())
    {
        // One that is there and cannot be read must stay: the saves of earlier runs are locked with it.
        _idMayBeKept = Guard("Device", [&] { SetId(ReadFile(DataFolder() / IdFile).value_or("")); });
        if (_id.empty())
        {
            std::random_device random;
            for (int part = 0; part < 4; ++part)
                _id += fmt::format("{:08x}", random());
            IdIsKept();
        }
    }
    return _id;
}

bool Device::IdIsKept()
{
    const std::string& id = Id();
    if (!_idIsKept && _idMayBeKept)
        _idIsKept = Guard("Device", [&] { WriteFileSafely(DataFolder() / IdFile, id); });
    return _idIsKept;
}

void Device::SetId(std::string id)
{
    _id = std::move(id);
    _idIsKept = !_id.empty();
}

} // namespace engine
