/*
 * Loads two pictures and plays a recorded sound while no thread can be started. The work that
 * threads would do has to get done without them, and the results must be there all the same.
 */
#include "engine/audio/Audio.h"
#include "engine/base/Context.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/graphics/Sprites.h"
#include "support/NoThreads.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{

/// A phone that is short of everything gives no new ones.
TEST(ThreadsTest, PicturesAndSoundsComeWithoutThem)
{
    const TemporaryFolder folder;
    Context::Reset();
    Audio::Get().Load("content/sounds");
    // Comes after the list of sounds is loaded and lasts to the end of the test.
    const NoThreads none;
    for (const char* name : {"icon_close_ink", "sky_menu"})
    {
        const Sprite& sprite = *Sprite::Find(name);
        const Texture& texture = *sprite.GetTexture();
        // Pixels may be read once the pictures are finished; the middle one must not be fully
        // transparent.
        Sprites::Get().Finish();
        const glm::ivec2 middle = sprite.Part().Center();
        EXPECT_GT(texture.Pixel(middle.x, middle.y).a, 0) << name;
    }
    Audio::Get().Record(folder.Path() / "heard.wav");
    const auto sound = Audio::Get().Play("Hex_Appear");
    EXPECT_TRUE(sound);
    Context::Reset();
}

} // namespace
} // namespace engine
