#pragma once

#include <filesystem>
#include <string>

namespace engine
{

/// What the game knows of the device that it runs on.
class Device
{
public:
    static Device& Get();

    /// What the game is called; names its folder.
    const std::string& ProductName() const { return _productName; }
    void SetProductName(std::string name) { _productName = std::move(name); }
    /// What stores know the game by: "com.company.game".
    const std::string& ApplicationId() const { return _applicationId; }
    void SetApplicationId(std::string id) { _applicationId = std::move(id); }
    /// Which one the player has, as the store shows it: "1.4.2".
    const std::string& ProductVersion() const { return _productVersion; }
    void SetProductVersion(std::string version) { _productVersion = std::move(version); }

    /// Where the game keeps its files from one run to the next; made when it is missing.
    const std::filesystem::path& DataFolder();
    /// Another folder than the player's own. Before anything is read from it.
    void SetDataFolder(std::filesystem::path folder);
    /// Before anything in it is used: throws when a file there cannot be read, since a later start mostly can. After
    /// five minutes of that the game goes on without the file, which WriteFileSafely keeps.
    void ExpectReadableFiles();

    /// A text that no other device has, the same in every run. Saves are locked with it, so there are two copies.
    const std::string& Id();
    /// Before anything is written that needs the id. Throws when the next run would have another one.
    void KeepId();
    /// For tests.
    void SetId(std::string id);

private:
    void FindId();
    /// `isDamaged`: there was one, which nobody can read any more.
    void MakeId(bool isDamaged);

    std::string _productName;
    std::string _applicationId;
    std::string _productVersion;
    std::filesystem::path _folder;
    std::string _id;
    bool _idIsReadable = true;
    bool _idIsKept = false;
};

} // namespace engine
