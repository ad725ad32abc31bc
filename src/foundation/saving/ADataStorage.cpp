#include "foundation/saving/ADataStorage.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "foundation/saving/SavingSettings.h"

#include <iterator>
#include <system_error>
#include <utility>

namespace vexa
{
namespace
{

/// The earlier file is for bad luck; saving works without it, too.
template <class Work>
void IgnoreFailure(Work work)
{
    try
    {
        work();
    }
    catch (const std::system_error&)
    {
    }
}

} // namespace

std::string DataStorageUtils::AddStrings(std::string_view first, std::string_view second)
{
    std::string mixed;
    for (std::size_t i = 0; i < std::max(first.size(), second.size()); ++i)
    {
        mixed += first.substr(std::min(i, first.size()), 1);
        mixed += second.substr(std::min(i, second.size()), 1);
    }
    return mixed;
}

ADataStorage::ADataStorage(std::string uniqueSaveID, std::string_view kluc, std::string_view extension)
    : _uniqueSaveID(std::move(uniqueSaveID)),
      _path(engine::Device::Get().DataFolder() / fmt::format("{}.{}", _uniqueSaveID, extension)),
      _crypt(kluc.empty()
                 ? std::nullopt
                 : std::optional<Crypt>(std::in_place, DataStorageUtils::AddStrings(engine::Device::Get().Id(), kluc),
                                        SavingSettings::Get().Salt))
{
}

std::filesystem::path ADataStorage::WithExtension(const char* extension) const
{
    std::filesystem::path path = _path;
    return path.replace_extension(extension);
}

ADataStorage::FileContent ADataStorage::ReadFile()
{
    return Read(_path);
}

ADataStorage::FileContent ADataStorage::ReadEarlierFile()
{
    return Read(WithExtension("old"));
}

ADataStorage::FileContent ADataStorage::Read(const std::filesystem::path& path)
{
    FileContent content{true, {}};
    if (!engine::Guard([&] { return "Reading " + path.string(); }, [&] { content.Text = ReadBytes(path); }))
        return content;
    content.Exists = content.Text.has_value();
    if (!content.Exists)
        return content;
    if (content.Text->starts_with("\xEF\xBB\xBF"))
        content.Text->erase(0, 3);
    if (_crypt)
        content.Text = _crypt->Decrypt(*content.Text);
    return content;
}

std::optional<std::string> ADataStorage::ReadBytes(const std::filesystem::path& path)
{
    if (!KeepFileOpen || path != _path)
        return engine::ReadFile(path);
    if (!_kept.is_open())
        _kept.open(_path, std::ios::binary);
    if (!_kept.is_open())
        return std::nullopt;
    _kept.clear();
    _kept.seekg(0);
    return std::string(std::istreambuf_iterator<char>(_kept), {});
}

void ADataStorage::WriteFile(const std::string& text)
{
    std::optional<std::string> earlier;
    if (_isTrusted)
        IgnoreFailure([&] { earlier = engine::ReadFile(_path); });
    const std::string content = _crypt ? _crypt->Encrypt(text) : text;
    try
    {
        engine::WriteFileSafely(_path, content);
    }
    catch (const std::system_error& error)
    {
        // On a full disk the earlier file must not take the room of what the player has just done.
        std::error_code ignored;
        if (error.code() != std::errc::no_space_on_device || !Read(_path).Text ||
            !std::filesystem::remove(WithExtension("old"), ignored))
            throw;
        engine::WriteFileSafely(_path, content);
    }
    if (earlier)
        IgnoreFailure([&] { engine::WriteFileSafely(WithExtension("old"), *earlier); });
    _isTrusted = false;
    // What is open is the old file, which no longer has a name.
    _kept.close();
}

void ADataStorage::Remember(const FileContent& content)
{
    _saveFileExists = content.Exists;
    _fileDecrypted = Locked() && content.Text.has_value();
}

void ADataStorage::BackUp() const
{
    const std::filesystem::path backup = WithExtension("bkp");
    std::error_code ignored;
    if (std::filesystem::exists(backup, ignored))
        return;
    const bool copied = engine::Guard([&] { return "Keeping a copy of " + _path.string(); },
                                      [&]
                                      {
                                          if (const auto content = engine::ReadFile(_path))
                                              engine::WriteFileSafely(backup, *content);
                                      });
    if (!copied)
        std::filesystem::rename(_path, backup, ignored);
}

} // namespace vexa
