#include "engine/device/Device.h"

#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

#include <chrono>
#include <memory>
#include <optional>
#include <random>
#include <SDL.h>
#include <stdexcept>
#include <system_error>

namespace engine
{
namespace
{

constexpr const char* IdFile = "device.id";
constexpr const char* IdCopy = "device.id.old";
constexpr std::size_t IdLength = 32;

/// The id stands there twice, so that a damaged file is noticed.
std::string ToText(const std::string& id)
{
    return id + '\n' + id + '\n';
}

bool IsId(std::string_view text)
{
    return text.size() == IdLength && text.find_first_not_of("0123456789abcdef") == text.npos;
}

/// Empty when there is none. A file that ends behind the first id, as earlier versions wrote it, is good.
std::string IdIn(const std::optional<std::string>& text)
{
    const std::string id = text.value_or("").substr(0, IdLength);
    return IsId(id) && ToText(id).starts_with(*text) ? id : "";
}

/// The first one in a damaged file that looks whole; empty when none does.
std::string IdLeftIn(const std::string& text)
{
    for (const std::size_t start : {std::size_t{0}, IdLength + 1})
        if (const std::string id = text.substr(std::min(start, text.size()), IdLength); IsId(id))
            return id;
    return "";
}

/// A disk that fails for longer hardly gets well.
constexpr std::chrono::minutes Patience{5};

/// Makes the file when it is missing. False when that fails, too: it would be new for ever.
bool IsNew(const std::filesystem::path& mark)
{
    try
    {
        // Empty, so that a full disk has room for it.
        if (MakeFileSafely(mark, ""))
            return true;
        const auto age = std::filesystem::file_time_type::clock::now() - std::filesystem::last_write_time(mark);
        return age >= age.zero() && age < Patience;
    }
    catch (const std::system_error&)
    {
        return false;
    }
}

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

void Device::ExpectReadableFiles()
{
    const std::filesystem::path failedSince = DataFolder() / "unreadable";
    bool failed = false;
    std::error_code problem, ignored;
    std::filesystem::directory_iterator file(DataFolder(), problem);
    // One that cannot be listed may still give its files.
    if (problem && !std::filesystem::exists(DataFolder() / ".", ignored))
        throw std::system_error(problem, "Cannot open " + DataFolder().string());
    for (; file != std::filesystem::directory_iterator(); file.increment(ignored))
    {
        // Nobody misses a copy.
        const std::filesystem::path kind = file->path().extension();
        if (!file->is_regular_file(ignored) || kind == ".old" || kind == ".bkp" || kind == ".tmp")
            continue;
        try
        {
            ReadFile(*file);
        }
        catch (const std::system_error& error)
        {
            failed = true;
            if (IsNew(failedSince))
                throw std::runtime_error(fmt::format("{}. Please start it again in a few minutes", error.what()));
        }
    }
    if (!failed)
        std::filesystem::remove(failedSince, ignored);
}

const std::string& Device::Id()
{
    if (_id.empty())
        FindId();
    return _id;
}

void Device::FindId()
{
    _idIsReadable = true;
    bool isDamaged = false;
    std::string left;
    for (const char* name : {IdFile, IdCopy})
    {
        std::optional<std::string> text;
        _idIsReadable &= Guard("Device", [&] { text = ReadFile(DataFolder() / name); });
        _id = IdIn(text);
        if (!_id.empty())
        {
            _idIsReadable = true;
            return;
        }
        isDamaged |= text.has_value();
        if (left.empty())
            left = IdLeftIn(text.value_or(""));
    }
    _id = left;
    if (_id.empty())
        MakeId(isDamaged);
}

void Device::MakeId(bool isDamaged)
{
    if (isDamaged)
        LogError("The id of this device is lost, and with it what is locked");
    std::random_device random;
    for (int part = 0; part < 4; ++part)
        _id += fmt::format("{:08x}", random());
    if (!_idIsReadable)
        return;
    try
    {
        // What is left of it stays beside the saves that it locked.
        std::error_code ignored;
        for (const std::string name : {IdFile, IdCopy})
            if (isDamaged)
                std::filesystem::rename(DataFolder() / name, DataFolder() / (name + ".bkp"), ignored);
        // Kept at once: another start at the same moment gets the same one.
        if (!MakeFileSafely(DataFolder() / IdFile, ToText(_id)))
            if (std::string first = IdIn(ReadFile(DataFolder() / IdFile)); !first.empty())
                _id = std::move(first);
    }
    catch (const std::system_error&)
    {
        // Tried again before anything is locked with it.
    }
}

void Device::KeepId()
{
    const std::string& id = Id();
    if (_idIsKept)
        return;
    // The saves of earlier runs are locked with it.
    if (!_idIsReadable)
        throw std::runtime_error("The id of this device cannot be read and must not be replaced");
    int kept = 0;
    std::string problem;
    for (const char* name : {IdFile, IdCopy})
    {
        try
        {
            const std::filesystem::path file = DataFolder() / name;
            std::optional<std::string> text;
            // What cannot be read is kept beside the new one.
            Guard("Device", [&] { text = ReadFile(file); });
            if (const std::string other = IdIn(text); name == IdFile && !other.empty() && other != id)
                throw std::runtime_error("Another start of the game has given this device another id");
            if (text != ToText(id))
                WriteFileSafely(file, ToText(id));
            ++kept;
        }
        catch (const std::system_error& error)
        {
            problem = error.what();
        }
    }
    if (kept == 0)
        throw std::runtime_error(problem);
    _idIsKept = kept == 2;
}

void Device::SetId(std::string id)
{
    _id = std::move(id);
    _idIsKept = !_id.empty();
}

} // namespace engine
