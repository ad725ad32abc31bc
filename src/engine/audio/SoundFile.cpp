#include "engine/audio/SoundFile.h"

#include <algorithm>
#include <bit>
#include <fmt/format.h>
#include <stdexcept>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine
{

struct SoundFile::Decoder
{
    OggVorbis_File File{};
    bool IsOpen = false;
    ~Decoder()
    {
        if (IsOpen)
            ov_clear(&File);
    }
};

SoundFile::SoundFile(const std::filesystem::path& path) : _decoder(std::make_unique<Decoder>())
{
    if (ov_fopen(path.c_str(), &_decoder->File) != 0)
        throw std::runtime_error(fmt::format("{} is missing or no Ogg Vorbis file", path.string()));
    _decoder->IsOpen = true;
    const vorbis_info* info = ov_info(&_decoder->File, -1);
    _channels = info->channels;
    _rate = static_cast<int>(info->rate);
    _length = ov_time_total(&_decoder->File, -1);
    if (_channels > 2)
        throw std::runtime_error(fmt::format("{} has more than two channels", path.string()));
}

SoundFile::~SoundFile() = default;

double SoundFile::Position() const
{
    return ov_time_tell(&_decoder->File);
}

void SoundFile::GoTo(double seconds)
{
    ov_time_seek_page(&_decoder->File, seconds);
}

std::vector<std::int16_t> SoundFile::Read(double seconds)
{
    const auto wanted = static_cast<std::size_t>(seconds * _rate) * static_cast<std::size_t>(_channels);
    std::vector<std::int16_t> samples(wanted);
    std::size_t read = 0;
    while (read < wanted)
    {
        constexpr int bigEndian = std::endian::native == std::endian::big;
        const int room = static_cast<int>(std::min<std::size_t>((wanted - read) * sizeof(std::int16_t), 1 << 16));
        const long bytes = ov_read(&_decoder->File, reinterpret_cast<char*>(samples.data() + read), room, bigEndian,
                                   sizeof(std::int16_t), 1, nullptr);
        // A hole in the data is passed over; anything else below zero ends the sound.
        if (bytes == OV_HOLE)
            continue;
        if (bytes <= 0)
            break;
        read += static_cast<std::size_t>(bytes) / sizeof(std::int16_t);
    }
    samples.resize(read);
    return samples;
}

} // namespace engine
