#include "foundation/saving/ADataStorage.h"

#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "foundation/saving/SaveFiles.h"
#include "foundation/saving/SavingSettings.h"

#include <iterator>
#include <utility>

namespace vexa
{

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
                                        SavingSettings::Get().Salt)),
      _files(engine::Context::Get<SaveFiles>())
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
    if (path != _path)
        return engine::ReadFile(path);
    if (!KeepFileOpen)
        return _files.Read(_path.filename().string());
    if (!_kept.is_open())
        _kept.open(_path, std::ios::binary);
    if (!_kept.is_open())
        return std::nullopt;
    _kept.clear();
    _kept.seekg(0);
    return std::string(std::istreambuf_iterator<char>(_kept), {});
}

SaveFile ADataStorage::ToFile(const std::string& text) const
{
    return {.Name = _path.filename().string(),
            .Content = _crypt ? _crypt->Encrypt(text) : text,
            .ReplacesGood = _isTrusted,
            .KeepsEarlier = _isTrusted && !_isWritten};
}

void ADataStorage::OnFileWritten()
{
    _isTrusted = _isWritten = true;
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
    std::optional<std::string> content;
    const bool copied = engine::Guard([&] { return "Keeping a copy of " + _path.string(); },
                                      [&]
                                      {
                                          content = engine::ReadFile(_path);
                                          if (content)
                                              engine::WriteFileSafely(backup, *content);
                                      });
    // A second name, which takes no room. The file stays: without one the next start would find a new player. One that
    // cannot be read keeps itself (WriteFileSafely), and leaves this name to a damaged one.
    if (!copied && content)
        std::filesystem::create_hard_link(_path, backup, ignored);
}

} // namespace vexa
