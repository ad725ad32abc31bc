#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <vector>

namespace engine
{

/// The loudspeaker. Sources are voices that play at the same time; buffers are sounds in memory.
class SoundDevice
{
public:
    using Source = std::uint32_t;
    using Buffer = std::uint32_t;

    /// Null when there is none.
    static std::unique_ptr<SoundDevice> Open();
    /// One that nobody hears: everything goes into this WAV file. Null when it can't be.
    static std::unique_ptr<SoundDevice> Record(const std::filesystem::path& file);
    ~SoundDevice();

    /// Allowed from any thread.
    Buffer MakeBuffer(std::span<const std::int16_t> samples, int channels, int rate);
    void FreeBuffer(Buffer buffer);

    /// 0 when all voices are busy.
    Source MakeSource();
    /// Stops and frees it, with the buffers that were queued on it.
    void FreeSource(Source source);
    void Play(Source source, Buffer buffer);
    void Set(Source source, float volume, float pitch);
    bool IsPlaying(Source source) const;

    /// Appends to what the source plays, without a gap; goes on playing when it had run dry. The buffer is freed when
    /// it was heard.
    void Queue(Source source, Buffer buffer);
    /// How many buffers wait or play.
    int Queued(Source source);

    /// All of it, as it is.
    void SetPaused(bool paused);
    /// So much more of a recording; a loudspeaker needs no telling.
    void Advance(double seconds);

private:
    class Recording;

    SoundDevice(void* device, void* context);
    static std::unique_ptr<SoundDevice> Make(void* device, const int* attributes);

    // What they are called differs between versions of the library.
    void* _device;
    void* _context;
    std::unique_ptr<Recording> _recording;
};

} // namespace engine
