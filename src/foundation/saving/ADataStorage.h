#pragma once

#include "engine/base/Object.h"
#include "foundation/saving/Crypt.h"

#include <filesystem>
#include <fstream>
#include <optional>
#include <string>

namespace vexa
{

class SaveFiles;
struct SaveFile;

class DataStorageUtils
{
public:
    /// Takes a character of each text in turn, then the rest of the longer one: "abc" and "12345" give "a1b2c345".
    static std::string AddStrings(std::string_view first, std::string_view second);
};

/// One save file: where it lies, how it is encrypted, and what becomes of a damaged one. Beside "heroes.dat" lies
/// "heroes.old", a copy of what the last run began with.
class ADataStorage : public engine::Object
{
public:
    const std::string& UniqueSaveID() const { return _uniqueSaveID; }
    const std::filesystem::path& FilePath() const { return _path; }
    /// Encrypted, because the storage has a word of its own.
    bool Locked() const { return _crypt.has_value(); }

    // What the last load found.

    bool SaveFileExists() const { return _saveFileExists; }
    /// False when an encrypted file was damaged or came from another device.
    bool FileDecrypted() const { return _fileDecrypted; }

    /// Keeps the file open from one load to the next.
    bool KeepFileOpen = false;

protected:
    /// `kluc` is the storage's own word. It makes the password together with the device; without one the file is plain
    /// text.
    ADataStorage(std::string uniqueSaveID, std::string_view kluc, std::string_view extension);

    struct FileContent
    {
        bool Exists = false;
        /// None when the file cannot be read or decrypted.
        std::optional<std::string> Text;
    };
    /// May run on a worker, as long as nothing else uses the file.
    FileContent ReadFile();
    FileContent ReadEarlierFile();
    SaveFile ToFile(const std::string& text) const;
    void OnFileWritten();

    void Remember(const FileContent& content);
    /// What the file holds makes sense: the first write of this run copies it to the earlier file.
    void TrustFile() { _isTrusted = true; }
    /// Copies a damaged file aside, unless an earlier one lies there already.
    void BackUp() const;

private:
    FileContent Read(const std::filesystem::path& path);
    std::optional<std::string> ReadBytes(const std::filesystem::path& path);
    std::filesystem::path WithExtension(const char* extension) const;

    const std::string _uniqueSaveID;
    const std::filesystem::path _path;
    const std::optional<Crypt> _crypt;
    SaveFiles& _files;
    std::ifstream _kept;
    bool _saveFileExists = false;
    bool _fileDecrypted = false;
    bool _isTrusted = false;
    /// In this run.
    bool _isWritten = false;
};

} // namespace vexa
