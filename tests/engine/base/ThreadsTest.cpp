#include "engine/audio/Audio.h"
#include "engine/base/Context.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/graphics/Sprites.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <pthread.h>

namespace
{

bool refusesThreads = false;

} // namespace

/// The system's own, for all of this program's tests.
extern "C" int pthread_create(pthread_t* thread, const pthread_attr_t* attributes, void* (*work)(void*),
                              void* argument) noexcept
{
    static const auto create = reinterpret_cast<decltype(&pthread_create)>(dlsym(RTLD_NEXT, "pthread_create"));
    return refusesThreads ? EAGAIN : create(thread, attributes, work, argument);
}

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
    refusesThreads = true;
    for (const char* name : {"icon_close_ink", "sky_menu"})
    {
        const Sprite& sprite = *Sprite::Find(name);
        const Texture& texture = *sprite.GetTexture();
        Sprites::Get().Finish();
        const glm::ivec2 middle = sprite.Part().Center();
        EXPECT_GT(texture.Pixel(middle.x, middle.y).a, 0) << name;
    }
    Audio::Get().Record(folder.Path() / "heard.wav");
    const auto sound = Audio::Get().Play("Hex_Appear");
    EXPECT_TRUE(sound);
    refusesThreads = false;
    Context::Reset();
}

} // namespace
} // namespace engine
