#include "engine/device/Preferences.h"
#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/device/Device.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(PreferencesTest, OutliveTheRunAndADamagedFile)
{
    const TemporaryFolder folder;
    const auto start = [&]() -> Preferences&
    {
        Context::Reset();
        Device::Get().SetDataFolder(folder.Path());
        return Preferences::Get();
    };
    Preferences& first = start();
    first.SetInt("Frames", 30);
    first.SetReal("Size", 0.5);
    first.SetText("Language", "cut off: \xE6\x97");
    first.Save();

    Preferences& second = start();
    EXPECT_EQ(second.GetInt("Frames"), 30);
    EXPECT_EQ(second.GetReal("Size"), 0.5);
    EXPECT_TRUE(second.GetText("Language").starts_with("cut off"));
    EXPECT_EQ(second.GetInt("Size", 7), 7);

    const std::filesystem::path file = folder.Path() / "preferences.json";
    WriteFileSafely(file, "{ \"Frames\": 3");
    const LogCapture log;
    EXPECT_EQ(start().GetInt("Frames", 60), 60);
    EXPECT_TRUE(log.Has(file.string()));
    EXPECT_EQ(ReadFile(file.string() + ".bkp"), "{ \"Frames\": 3");

    // As on a bad disk: the next start may read it.
    std::filesystem::create_symlink("/proc/self/mem", file);
    EXPECT_EQ(start().GetInt("Frames", 60), 60);
    EXPECT_TRUE(std::filesystem::exists(file));
    Context::Reset();
}
