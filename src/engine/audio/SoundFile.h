#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

namespace engine
{

/// An Ogg Vorbis file, read part by part.
class SoundFile
{
public:
    /// Throws a line that names the file when it cannot be read.
    explicit SoundFile(const std::filesystem::path& path);
    ~SoundFile();

    int Channels() const { return _channels; }
    /// Samples per second, for each channel.
    int Rate() const { return _rate; }
    double Length() const { return _length; }

    /// The next part, at most this long; empty at the end. Channels take turns.
    std::vector<std::int16_t> Read(double seconds);
    /// Seconds from the start to what is read next.
    double Position() const;
    /// Goes on from about there.
    void GoTo(double seconds);

private:
    struct Decoder;
    std::unique_ptr<Decoder> _decoder;
    int _channels = 0;
    int _rate = 0;
    double _length = 0;
};

} // namespace engine
