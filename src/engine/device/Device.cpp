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
        if (!folder)
            LogWarning("Saved games lie in {}: {}", std::filesystem::current_path().string(), SDL_GetError());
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
        _idIsReadable = Guard("Device", [&] { SetId(ReadFile(DataFolder() / IdFile).value_or("")); });
        if (_id.empty())
        {
            std::random_device random;
            for (int part = 0; part < 4; ++part)
                _id += fmt::format("{:08x}", random());
        }
    }
    return _id;
}

void Device::KeepId()
{
    const std::string& id = Id();
    if (_idIsKept)
        return;
    // The saves of earlier runs are locked with it.
    if (!_idIsReadable)
        throw std::runtime_error("The id of this device cannot be read and must not be replaced");
    WriteFileSafely(DataFolder() / IdFile, id);
    _idIsKept = true;
}

void Device::SetId(std::string id)
{
    _id = std::move(id);
    _idIsKept = !_id.empty();
}

} // namespace engine
