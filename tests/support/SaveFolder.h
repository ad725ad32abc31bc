#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/content/Content.h"
#include "engine/device/Device.h"
#include "foundation/saving/SavingSettings.h"

/// A folder of its own for the save files of a test, in a game that starts from nothing.
class SaveFolder
{
public:
    /// A test that opens the game's content has its settings from there.
    explicit SaveFolder(bool withSettings = true) : _withSettings(withSettings) { StartAgain(); }
    ~SaveFolder() { engine::Context::Reset(); }
    SaveFolder(const SaveFolder&) = delete;
    SaveFolder& operator=(const SaveFolder&) = delete;

    const std::filesystem::path& Path() const { return _folder.Path(); }

    /// As if the application had ended and was started again.
    void StartAgain()
    {
        engine::Context::Reset();
        // So every file is there when its frame has ended.
        engine::Clock::Get().SetManual(Date);
        engine::Device::Get().SetDataFolder(Path());
        if (!_withSettings)
            return;
        auto settings = std::make_unique<vexa::SavingSettings>();
        settings->Salt = "0123456789abcdef";
        for (const char* id : {"_uxr", "SStats", "SHeroes", "_CRC", "casy", "_ach"})
            settings->Words[id] = "word";
        engine::Content::Get().Add("SavingSettings", std::move(settings));
    }

    /// Noon on the first day of 2026, UTC.
    static constexpr std::int64_t Date = 639'028'656'000'000'000;

    void UseDevice(std::string id) { engine::Device::Get().SetId(std::move(id)); }

private:
    bool _withSettings;
    engine::TemporaryFolder _folder;
};
