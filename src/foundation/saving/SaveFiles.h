#pragma once

#include "engine/base/Described.h"

#include <filesystem>
#include <mutex>
#include <optional>
#include <span>
#include <vector>

namespace vexa
{

/// What a save file is to hold.
struct SaveFile
{
    std::string Name;
    std::string Content;
    /// The file that lies there now makes sense.
    bool ReplacesGood = false;
    /// That file is kept beside the new one, as "….old".
    bool KeepsEarlier = false;
    /// Why it could not be written; empty when it was.
    std::string Error;

    static void Describe(engine::TypeDescription<SaveFile>& type);
};

/// The save files on the disk, which always belong together. What is written with one call is there as a whole or not
/// at all, whenever the game is killed: several files stand in a journal until each is in its place, and the next start
/// completes what a killed run has left.
class SaveFiles
{
public:
    SaveFiles();

    // Each from any thread; one writes at a time.

    /// None when there is no such file. A std::system_error when it cannot be read.
    std::optional<std::string> Read(const std::string& name) const;
    void Write(std::vector<SaveFile>& files);

private:
    void Place(std::vector<SaveFile>& files);
    void Place(const SaveFile& file) const;
    /// `files` are those whose earlier ones make room on a full disk.
    void Write(const std::filesystem::path& path, const std::string& content, std::span<const SaveFile> files) const;

    const std::filesystem::path _folder;
    const std::filesystem::path _journal;
    bool _hasJournal = false;
    mutable std::mutex _mutex;
    /// What the journal has and the file could not be given.
    std::vector<SaveFile> _unplaced;
};

} // namespace vexa
