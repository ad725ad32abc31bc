/*
 * Plays the sounds in content/sounds and asks the handles and the Audio object what is going on,
 * while time moves through FrameLoop in steps the tests choose. The AudioTest cases run twice,
 * without a device and with a null one, and expect the same both times. The other tests record to
 * a file or load a missing folder. Context::Reset before and after keeps one test's state from the
 * next.
 */
#include "engine/audio/Audio.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/TemporaryFolder.h"

#include <cstdlib>
#include <gtest/gtest.h>
#include <set>

using namespace engine;

namespace
{

/// With the game's own sounds. "No device" and a device that nobody hears must behave alike.
class AudioTest : public testing::TestWithParam<bool>
{
protected:
    void SetUp() override
    {
        Context::Reset();
        Audio::Get().Load("content/sounds");
        if (GetParam())
        {
            // OpenAL Soft reads this when it starts, so it has to be set before the device is
            // opened.
            setenv("ALSOFT_DRIVERS", "null", 1);
            Audio::Get().OpenDevice();
        }
    }
    void TearDown() override { Context::Reset(); }

    void Frame(double seconds = 0.1) { FrameLoop::Get().Run(seconds); }
    std::string PlaySequence()
    {
        // Keeps two plays apart in time. A second play at the same moment may give an empty
        // handle, as UI_Tap shows below, and there would be no variation to ask for.
        Frame();
        return audio().Play("Hex_Appear")->Variation();
    }
    Audio& audio() { return Audio::Get(); }
};
INSTANTIATE_TEST_SUITE_P(Devices, AudioTest, testing::Values(false, true));

TEST_P(AudioTest, AGroupPlaysItsVariations)
{
    EXPECT_EQ(PlaySequence(), "Hex_Appear_1");
    EXPECT_EQ(PlaySequence(), "Hex_Appear_2");
    EXPECT_EQ(audio().FindGroup("Hex_Appear")->NextVariation(), "Hex_Appear_3");
    EXPECT_EQ(audio().FindGroup("Hex_Appear")->Left, 12u);
    // After a pause of 1.1 seconds the sequence starts from its first variation again.
    Frame(1.1);
    EXPECT_EQ(PlaySequence(), "Hex_Appear_1");

    Frame();
    // A variation asked for by name does not move the sequence: 1 came before it and 2 comes
    // after.
    EXPECT_EQ(audio().Play("Hex_Appear", 1, {}, 0, "Hex_Appear_9")->Variation(), "Hex_Appear_9");
    EXPECT_EQ(PlaySequence(), "Hex_Appear_2");

    std::set<std::string> heard;
    std::string last;
    for (int i = 0; i < 50; ++i, Frame())
    {
        // UI_Tap has no fixed order, so the test holds two things: no variation comes twice
        // running, and 50 plays bring up all three.
        const std::string now = audio().Play("UI_Tap")->Variation();
        EXPECT_NE(now, last);
        heard.insert(last = now);
    }
    EXPECT_EQ(heard.size(), 3u);
}

TEST_P(AudioTest, UnknownNamesAndSoundsThatNobodyCouldTellApartAreSilent)
{
    EXPECT_FALSE(audio().Play("No_Such_Group"));
    EXPECT_FALSE(audio().Play("UI_Tap", 1, {}, 0, "UI_Tap_9"));
    EXPECT_TRUE(audio().Play("UI_Tap"));
    EXPECT_FALSE(audio().Play("UI_Tap"));
    // The same sound counts as another one when its fourth argument sets it apart.
    EXPECT_TRUE(audio().Play("UI_Tap", 1, {}, 0.2f));
}

TEST_P(AudioTest, ASoundFadesOut)
{
    const SoundHandle sound = audio().Play("Player_Attack_Wave_Long", 1, 1.5f, 0.15f);
    Frame();
    Frame();
    Frame();
    EXPECT_TRUE(sound->IsPlaying());
    sound->FadeTo(0, 0.25f);
    Frame();
    // One frame of 0.1 out of 0.25 seconds takes 0.4 of the volume, leaving 0.6. After three
    // frames the fade is over and the sound has ended.
    EXPECT_NEAR(sound->Volume(), 0.6f, 1e-5f);
    Frame();
    Frame();
    EXPECT_FALSE(sound->IsPlaying());
}

TEST_P(AudioTest, MusicGoesOnUntilOtherMusicComes)
{
    EXPECT_EQ(audio().Buses(), (std::vector<std::string>{"Interface", "Level"}));
    audio().PlayMusic("Music_Menu");
    Frame();
    audio().PlayMusic("Music_Level", 0.2f);
    // Muted music still counts as playing: its name stays through two seconds of frames until
    // StopMusic has faded it out.
    audio().SetMusicMuted(true);
    for (int i = 0; i < 20; ++i)
        Frame();
    EXPECT_EQ(audio().Music(), "Music_Level");
    audio().StopMusic(0.1f);
    Frame();
    EXPECT_EQ(audio().Music(), "");
}

TEST(AudioFilesTest, MusicGoesOnWhereItWasLeft)
{
    // Bytes in a second of the recording: 44100 frames of two float channels, 352800 in all.
    constexpr std::size_t Second = 44100 * 2 * sizeof(float);
    const TemporaryFolder folder;
    Context::Reset();
    Audio::Get().Load("content/sounds");
    Audio::Get().Record(folder.Path() / "music.wav");
    for (int level = 0; level < 2; ++level)
    {
        Audio::Get().PlayMusic("Music_Level");
        for (int frame = 0; frame < 20; ++frame)
            FrameLoop::Get().Run(0.1);
        Audio::Get().StopMusic(0);
        FrameLoop::Get().Run(1);
    }
    // Ends the recording, so that the file is complete when it is read.
    Context::Reset();
    // Skips the 44 bytes of the WAV header, so that offsets count sound alone.
    const std::string heard = ReadFile(folder.Path() / "music.wav").value().substr(44);
    const std::string beginning = heard.substr(Second / 2, 1000);
    // The second level starts at 3 seconds. Music begun anew would repeat the piece from 0.5
    // seconds at about 3.5; music that goes on does not.
    EXPECT_EQ(heard.find(beginning, Second), std::string::npos);
}

TEST(AudioFilesTest, AMissingListOrSoundIsOneLine)
{
    Context::Reset();
    LogCapture log;
    Audio::Get().Load("content/nowhere");
    EXPECT_TRUE(log.Has("content/nowhere/groups.json: there is no such file"));
    Context::Reset();
}

} // namespace
