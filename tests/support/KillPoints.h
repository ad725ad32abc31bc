#pragma once

#include "engine/base/Files.h"

#include <fcntl.h>
#include <map>
#include <stdio.h>
#include <vector>

/// How the save folder looks whenever one of its files is about to be renamed: what a start finds after a kill in that
/// moment. Include it in one file of a test program.
class KillPoints
{
public:
    using Disk = std::map<std::string, std::string>;

    explicit KillPoints(std::filesystem::path folder) : _folder(std::move(folder)) { Watching = this; }
    ~KillPoints() { Watching = nullptr; }
    KillPoints(const KillPoints&) = delete;
    KillPoints& operator=(const KillPoints&) = delete;

    std::size_t Count() const { return _disks.size(); }
    /// Those that differ, and the end.
    const std::vector<Disk>& All()
    {
        Note();
        return _disks;
    }
    /// What is still written under another name is lost anyway.
    static Disk Read(const std::filesystem::path& folder)
    {
        Disk disk;
        for (const auto& file : std::filesystem::directory_iterator(folder))
            if (file.path().extension() != ".tmp")
                disk[file.path().filename().string()] = engine::ReadFile(file.path()).value_or("");
        return disk;
    }
    static void Restore(const std::filesystem::path& folder, const Disk& disk)
    {
        for (const auto& file : std::filesystem::directory_iterator(folder))
            std::filesystem::remove(file.path());
        for (const auto& [name, content] : disk)
            engine::WriteFileSafely(folder / name, content);
    }

    void Note()
    {
        if (Disk disk = Read(_folder); _disks.empty() || disk != _disks.back())
            _disks.push_back(std::move(disk));
    }
    static inline KillPoints* Watching = nullptr;

private:
    std::filesystem::path _folder;
    std::vector<Disk> _disks;
};

/// In place of the system's own.
extern "C" int rename(const char* from, const char* to) noexcept
{
    if (KillPoints::Watching)
        KillPoints::Watching->Note();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}
