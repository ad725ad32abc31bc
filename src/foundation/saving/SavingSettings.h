#pragma once

#include "engine/content/Asset.h"

#include <map>

namespace vexa
{

/// What the keys of save files are made from. Changing any of it makes the files of players unreadable.
class SavingSettings : public engine::Asset
{
public:
    /// 16 characters.
    std::string Salt;
    /// The word of each storage, by its save id.
    std::map<std::string, std::string> Words;

    /// The content's asset of this name.
    static const SavingSettings& Get();
    /// An error for a storage without a word: its file would be readable by everyone.
    const std::string& WordOf(const std::string& saveID) const;

    static void Describe(engine::TypeDescription<SavingSettings>& type);
};

} // namespace vexa
