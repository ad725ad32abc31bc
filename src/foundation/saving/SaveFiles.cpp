#include "foundation/saving/SaveFiles.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/describe/Json.h"
#include "engine/device/Device.h"

#include <algorithm>
#include <system_error>

namespace vexa
{
namespace
{

struct Journal
{
    std::vector<SaveFile> Files;
    static void Describe(engine::TypeDescription<Journal>& type) { type.Field("Files", &Journal::Files); }
};

/// What went wrong; empty when nothing did.
template <class Call>
std::string ErrorOf(Call call)
{
    try
    {
        call();
        return {};
    }
    catch (const std::exception& error)
    {
        return error.what();
    }
}

std::filesystem::path EarlierFile(std::filesystem::path path)
{
    return path.replace_extension("old");
}

} // namespace

void SaveFile::Describe(engine::TypeDescription<SaveFile>& type)
{
    type.Field("Name", &SaveFile::Name);
    type.Field("Content", &SaveFile::Content);
}

SaveFiles::SaveFiles() : _folder(engine::Device::Get().DataFolder()), _journal(_folder / "saves.journal")
{
    engine::Guard("Saves that the last run has not finished",
                  [&]
                  {
                      // Also when it cannot be read: the next start must not put it over what this one writes.
                      _hasJournal = true;
                      const auto text = engine::ReadFile(_journal);
                      _hasJournal = text.has_value();
                      if (!text)
                          return;
                      Journal journal;
                      engine::FromJson(*text, journal);
                      Place(journal.Files);
                  });
}

std::optional<std::string> SaveFiles::Read(const std::string& name) const
{
    {
        const std::lock_guard lock(_mutex);
        const auto unplaced = std::ranges::find(_unplaced, name, &SaveFile::Name);
        if (unplaced != _unplaced.end())
            return unplaced->Content;
    }
    return engine::ReadFile(_folder / name);
}

void SaveFiles::Write(std::vector<SaveFile>& files)
{
    for (const SaveFile& each : _unplaced)
        if (std::ranges::find(files, each.Name, &SaveFile::Name) == files.end())
            files.push_back(each);
    // One file is replaced as a whole anyway; but the next start must not put an older one from the journal over it.
    if (files.size() > 1 || _hasJournal)
    {
        const std::string error = ErrorOf([&] { Write(_journal, engine::ToJson(Journal{files}), files); });
        if (!error.empty())
        {
            for (SaveFile& each : files)
                each.Error = error;
            return;
        }
        _hasJournal = true;
    }
    Place(files);
}

void SaveFiles::Place(std::vector<SaveFile>& files)
{
    for (SaveFile& each : files)
        each.Error = ErrorOf([&] { Place(each); });
    if (!_hasJournal)
        return;
    const std::lock_guard lock(_mutex);
    _unplaced.clear();
    std::ranges::copy_if(files, std::back_inserter(_unplaced),
                         [](const SaveFile& each) { return !each.Error.empty(); });
    std::error_code error;
    if (_unplaced.empty())
        _hasJournal = !std::filesystem::remove(_journal, error);
}

void SaveFiles::Place(const SaveFile& file) const
{
    const std::filesystem::path path = _folder / std::filesystem::path(file.Name).filename();
    std::optional<std::string> earlier;
    // The earlier file is for bad luck; saving works without it, too.
    if (file.KeepsEarlier)
        ErrorOf([&] { earlier = engine::ReadFile(path); });
    Write(path, file.Content, {&file, 1});
    if (earlier)
        ErrorOf([&] { engine::WriteFileSafely(EarlierFile(path), *earlier); });
}

void SaveFiles::Write(const std::filesystem::path& path, const std::string& content,
                      std::span<const SaveFile> files) const
{
    try
    {
        engine::WriteFileSafely(path, content);
    }
    catch (const std::system_error& error)
    {
        // On a full disk the earlier files must not take the room of what the player has just done.
        bool hasRoom = false;
        std::error_code ignored;
        for (const SaveFile& each : files)
            if (error.code() == std::errc::no_space_on_device && each.ReplacesGood)
                hasRoom |= std::filesystem::remove(EarlierFile(_folder / each.Name), ignored);
        if (!hasRoom)
            throw;
        engine::WriteFileSafely(path, content);
    }
}

} // namespace vexa
