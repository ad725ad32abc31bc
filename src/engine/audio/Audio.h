#pragma once

#include "engine/audio/Fade.h"
#include "engine/audio/SoundGroup.h"
#include "engine/base/Random.h"

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class SoundDevice;

/// A sound that was started. It ends on its own; holding it does not keep it.
class PlayingSound
{
public:
    bool IsPlaying() const { return !_ended; }
    /// A sound that arrives at 0 ends.
    void FadeTo(float volume, float seconds) { _volume.To(volume, seconds); }
    void Stop() { _ended = true; }

    const std::string& Variation() const { return _variation; }
    /// Of the sound alone, without its group's and its bus's.
    float Volume() const { return _volume.Value(); }

private:
    friend class Audio;

    const SoundGroup* _group = nullptr;
    std::string _variation;
    Fade _volume;
    float _pitch = 1;
    float _delay = 0;
    /// Seconds of the sound that are still to come.
    double _left = 0;
    std::uint32_t _source = 0;
    bool _begun = false;
    bool _ended = false;
};
using SoundHandle = std::shared_ptr<PlayingSound>;

/// Everything that the player hears. Sounds are played by the name of their group; a name that nobody knows is silent,
/// and told once. Without a sound device all of it works the same and nothing is heard.
class Audio
{
public:
    Audio();
    ~Audio();
    static Audio& Get();

    /// Reads groups.json of this folder, where the sound files lie too.
    void Load(const std::filesystem::path& folder);
    /// From now on sounds are heard, if there is a device.
    void OpenDevice();
    /// They go into this WAV file instead.
    void Record(const std::filesystem::path& file);

    /// `pitch` 1.5 is a fifth up and shorter. Without a variation the group chooses. Null when nothing was started.
    SoundHandle Play(std::string_view group, float volume = 1, std::optional<float> pitch = {}, float delay = 0,
                     std::string_view variation = {});
    /// As it is now; null when there is no such group.
    const SoundGroup* FindGroup(std::string_view name);

    // Buses: all sounds of a kind at once. Music is none of them.

    std::vector<std::string> Buses() const;
    void SetBusPitch(std::string_view bus, float pitch) { FindBus(bus).Pitch = pitch; }
    void SetBusMuted(std::string_view bus, bool muted) { FindBus(bus).Muted = muted; }
    /// Sounds and music.
    void SetMuted(bool muted) { _muted = muted; }

    // Music: the files of one group, one after the other without a gap. What repeats goes on where it was left, so that
    // no level begins like the last one.

    /// Fades over from what is playing. The same music goes on where it is.
    void PlayMusic(std::string_view group, float fadeSeconds = 1, bool repeat = true);
    void StopMusic(float fadeSeconds = 1);
    /// The group that plays; empty for none.
    const std::string& Music() const { return _musicGroup; }
    void SetMusicMuted(bool muted) { _musicMuted = muted; }

    /// Everything halts and goes on later where it was.
    void SetPaused(bool paused);

private:
    struct Bus
    {
        float Pitch = 1;
        bool Muted = false;
    };
    struct Sample;
    struct Track;
    class Preloader;

    struct Group : SoundGroup
    {
        /// When its last sound began.
        double LastPlayed = -1000;
        /// The last one at random: none is heard twice in a row.
        const Variation* LastChosen = nullptr;
        /// Music: the file that was left, and where in it.
        std::size_t LeftFile = 0;
        double LeftAt = 0;
    };

    void UseDevice(std::unique_ptr<SoundDevice> device);
    void Update();
    void UpdateSound(PlayingSound& sound, float seconds);
    void UpdateMusic(float seconds);
    Group* Find(std::string_view name);
    Bus& FindBus(std::string_view name);
    /// Null when the group has no such variation.
    const std::string* Choose(Group& group, std::string_view variation);

    std::filesystem::path _folder;
    std::map<std::string, Group, std::less<>> _groups;
    /// Names that somebody asked for in vain: each is told once.
    std::set<std::string, std::less<>> _unknown;
    std::map<std::string, Bus, std::less<>> _buses;
    std::map<std::string, std::unique_ptr<Sample>, std::less<>> _samples;
    std::vector<SoundHandle> _playing;
    std::vector<std::unique_ptr<Track>> _tracks;
    std::string _musicGroup;
    Random _random;
    double _time = 0;
    bool _muted = false;
    bool _musicMuted = false;
    std::unique_ptr<SoundDevice> _device;
    std::unique_ptr<Preloader> _preloader;
};

} // namespace engine
