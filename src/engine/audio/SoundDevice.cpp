#include "engine/audio/SoundDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <cstdlib>
#include <filesystem>

namespace engine
{

namespace
{

/// On a machine that plainly has no sound the libraries below would complain at length.
bool MayHaveSound()
{
#if defined(__linux__) && !defined(__ANDROID__)
    const char* runtime = std::getenv("XDG_RUNTIME_DIR");
    return std::getenv("ALSOFT_DRIVERS") || std::getenv("PULSE_SERVER") || std::filesystem::exists("/dev/snd") ||
           (runtime && std::filesystem::exists(std::filesystem::path(runtime) / "pulse"));
#else
    return true;
#endif
}

} // namespace

std::unique_ptr<SoundDevice> SoundDevice::Open()
{
    if (!MayHaveSound())
        return nullptr;
    ALCdevice* device = alcOpenDevice(nullptr);
    if (!device)
        return nullptr;
    ALCcontext* context = alcCreateContext(device, nullptr);
    if (!context || !alcMakeContextCurrent(context))
    {
        if (context)
            alcDestroyContext(context);
        alcCloseDevice(device);
        return nullptr;
    }
    return std::unique_ptr<SoundDevice>(new SoundDevice(device, context));
}

SoundDevice::~SoundDevice()
{
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(static_cast<ALCcontext*>(_context));
    alcCloseDevice(static_cast<ALCdevice*>(_device));
}

SoundDevice::Buffer SoundDevice::MakeBuffer(std::span<const std::int16_t> samples, int channels, int rate)
{
    Buffer buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(),
                 static_cast<ALsizei>(samples.size_bytes()), rate);
    return buffer;
}

void SoundDevice::FreeBuffer(Buffer buffer)
{
    alDeleteBuffers(1, &buffer);
}

SoundDevice::Source SoundDevice::MakeSource()
{
    alGetError();
    Source source = 0;
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR)
        return 0;
    // Sounds have no place in the world: the listener is where they are.
    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    return source;
}

void SoundDevice::FreeSource(Source source)
{
    alSourceStop(source);
    ALint type = 0;
    alGetSourcei(source, AL_SOURCE_TYPE, &type);
    if (type == AL_STREAMING)
        Queued(source);
    alDeleteSources(1, &source);
}

void SoundDevice::Play(Source source, Buffer buffer)
{
    alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcePlay(source);
}

void SoundDevice::Set(Source source, float volume, float pitch)
{
    alSourcef(source, AL_GAIN, volume);
    alSourcef(source, AL_PITCH, pitch);
}

bool SoundDevice::IsPlaying(Source source) const
{
    ALint state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state == AL_PLAYING;
}

void SoundDevice::Queue(Source source, Buffer buffer)
{
    alSourceQueueBuffers(source, 1, &buffer);
    if (!IsPlaying(source))
        alSourcePlay(source);
}

int SoundDevice::Queued(Source source)
{
    ALint heard = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &heard);
    for (; heard > 0; --heard)
    {
        Buffer buffer = 0;
        alSourceUnqueueBuffers(source, 1, &buffer);
        alDeleteBuffers(1, &buffer);
    }
    ALint queued = 0;
    alGetSourcei(source, AL_BUFFERS_QUEUED, &queued);
    return queued;
}

void SoundDevice::SetPaused(bool paused)
{
    auto* device = static_cast<ALCdevice*>(_device);
    const char* name = paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
    if (const auto call = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, name)))
        call(device);
}

} // namespace engine
