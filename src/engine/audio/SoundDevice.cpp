#include "engine/audio/SoundDevice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <array>
#include <cerrno>
#include <cstdlib>
#include <fstream>
#include <system_error>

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

constexpr int RecordingRate = 44100;

} // namespace

/// Stereo in floating point, so that what is too loud can be seen.
class SoundDevice::Recording
{
public:
    explicit Recording(const std::filesystem::path& file) : _file(file, std::ios::binary)
    {
        if (!_file)
            throw std::system_error(errno, std::generic_category(), "Cannot write the sound " + file.string());
        WriteHeader();
    }
    ~Recording()
    {
        _file.seekp(0);
        WriteHeader();
    }

    void Advance(ALCdevice* device, double seconds)
    {
        _owed += seconds * RecordingRate;
        const auto frames = static_cast<ALCsizei>(_owed);
        _owed -= frames;
        std::vector<float> samples(static_cast<std::size_t>(frames) * 2);
        alcRenderSamplesSOFT(device, samples.data(), frames);
        _file.write(reinterpret_cast<const char*>(samples.data()),
                    static_cast<std::streamsize>(samples.size() * sizeof(float)));
        _frames += static_cast<std::uint32_t>(frames);
    }

private:
    void WriteHeader()
    {
        constexpr std::uint32_t frameBytes = 2 * sizeof(float);
        constexpr std::uint16_t floatingPoint = 3;
        const std::uint32_t bytes = _frames * frameBytes;
        Write("RIFF", 36 + bytes, "WAVEfmt ", std::uint32_t{16}, floatingPoint, std::uint16_t{2},
              std::uint32_t{RecordingRate}, RecordingRate * frameBytes, std::uint16_t{frameBytes}, std::uint16_t{32},
              "data", bytes);
    }
    template <class... Values>
    void Write(const Values&... values)
    {
        (WriteOne(values), ...);
    }
    void WriteOne(const char* text) { _file << text; }
    template <class Number>
    void WriteOne(const Number& number)
    {
        _file.write(reinterpret_cast<const char*>(&number), sizeof number);
    }

    std::ofstream _file;
    std::uint32_t _frames = 0;
    double _owed = 0;
};

SoundDevice::SoundDevice(void* device, void* context) : _device(device), _context(context) {}

std::unique_ptr<SoundDevice> SoundDevice::Open()
{
    return MayHaveSound() ? Make(alcOpenDevice(nullptr), nullptr) : nullptr;
}

std::unique_ptr<SoundDevice> SoundDevice::Record(const std::filesystem::path& file)
{
    constexpr std::array<int, 7> attributes{ALC_FORMAT_CHANNELS_SOFT,
                                            ALC_STEREO_SOFT,
                                            ALC_FORMAT_TYPE_SOFT,
                                            ALC_FLOAT_SOFT,
                                            ALC_FREQUENCY,
                                            RecordingRate,
                                            0};
    auto device = Make(alcLoopbackOpenDeviceSOFT(nullptr), attributes.data());
    if (device)
        device->_recording = std::make_unique<Recording>(file);
    return device;
}

void SoundDevice::Advance(double seconds)
{
    if (_recording)
        _recording->Advance(static_cast<ALCdevice*>(_device), seconds);
}

std::unique_ptr<SoundDevice> SoundDevice::Make(void* opened, const int* attributes)
{
    auto* device = static_cast<ALCdevice*>(opened);
    if (!device)
        return nullptr;
    ALCcontext* context = alcCreateContext(device, attributes);
    if (!context || !alcMakeContextCurrent(context))
    {
        if (context)
            alcDestroyContext(context);
        alcCloseDevice(device);
        return nullptr;
    }
    // Room for the moments in which many sounds meet over the music.
    alListenerf(AL_GAIN, 0.9f);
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
