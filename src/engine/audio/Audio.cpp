#include "engine/audio/Audio.h"

#include "engine/app/FrameLoop.h"
#include "engine/audio/SoundDevice.h"
#include "engine/audio/SoundFile.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/describe/Json.h"

#include <mutex>
#include <stdexcept>
#include <thread>

namespace engine
{
namespace
{

/// Groups of this bus are music.
constexpr std::string_view MusicBus = "Music";

/// Two sounds of a group that begin closer together than this are heard as one, only louder. A wave that reaches many
/// cells at once asks for hundreds.
constexpr double ShortestInterval = 0.03;

/// A group from top to bottom that was silent for so long starts anew.
constexpr double EndOfSequence = 1;

/// Music is decoded a little at a time and far enough ahead for a scene to load meanwhile.
constexpr double MusicPart = 0.25;
constexpr int MusicPartsAhead = 16;

/// What the list says of a group.
struct Entry
{
    std::string Group, Order = "random", Bus;
    float Volume = 1;
    std::vector<std::string> Files;
    std::vector<float> Weights;

    void Check()
    {
        if (Group.empty() || Files.empty())
            throw std::runtime_error("a group of sounds needs a \"group\" and \"files\"");
        if (Order != "random" && Order != "sequence")
            throw std::runtime_error("the \"order\" is \"random\" or \"sequence\"");
    }
    static void Describe(TypeDescription<Entry>& type)
    {
        type.Field("group", &Entry::Group);
        type.Field("order", &Entry::Order);
        type.Field("bus", &Entry::Bus);
        type.Field("volume", &Entry::Volume);
        type.Field("files", &Entry::Files);
        type.Field("weights", &Entry::Weights);
        type.AfterRead(&Entry::Check);
    }
};

} // namespace

/// A sound in memory, read when it is first needed.
struct Audio::Sample
{
    std::filesystem::path File;
    std::once_flag Read;
    SoundDevice::Buffer Buffer = 0;
    double Length = 0;

    /// From any thread. Without a device only the length is learnt.
    void Load(SoundDevice* device)
    {
        std::call_once(Read,
                       [&]
                       {
                           Guard("Sound",
                                 [&]
                                 {
                                     SoundFile file(File);
                                     Length = file.Length();
                                     if (device)
                                         Buffer =
                                             device->MakeBuffer(file.Read(Length + 1), file.Channels(), file.Rate());
                                 });
                       });
    }
};

/// Reads all sounds beside the game, so that none is late when it is first played.
class Audio::Preloader
{
public:
    Preloader(Audio& audio)
        : _thread(
              [&audio](std::stop_token stop)
              {
                  for (const auto& [name, sample] : audio._samples)
                  {
                      if (stop.stop_requested())
                          return;
                      sample->Load(audio._device.get());
                  }
              })
    {
    }

private:
    std::jthread _thread;
};

/// Music that plays or fades out.
struct Audio::Track
{
    const SoundGroup* Group;
    std::size_t Next = 0;
    /// In the next file.
    double Start = 0;
    bool Repeat = true;
    Fade Volume{0};
    std::unique_ptr<SoundFile> File;
    SoundDevice::Source Source = 0;
    /// Without a device: seconds of the file that are still to come.
    double Left = 0;
    bool Ended = false;

    bool OpenNext(const std::filesystem::path& folder)
    {
        File.reset();
        if (Next == Group->Variations.size() && Repeat)
            Next = 0;
        if (Next == Group->Variations.size())
            return false;
        const std::string& name = Group->Variations[Next++].Name;
        if (!Guard("Music", [&] { File = std::make_unique<SoundFile>(folder / (name + ".ogg")); }))
            return false;
        if (Start > 0)
            File->GoTo(std::exchange(Start, 0));
        Left += File->Length() - File->Position();
        return true;
    }
    /// What is heard now, in seconds of the file.
    double Position(SoundDevice* device) const
    {
        const double heard = Source ? File->Position() - device->Queued(Source) * MusicPart : File->Length() - Left;
        return std::max(0.0, heard);
    }

    void Advance(SoundDevice* device, const std::filesystem::path& folder, float seconds)
    {
        if (!Source)
        {
            Left -= seconds;
            if (Left <= 0 && !OpenNext(folder))
                Ended = true;
            return;
        }
        const int queued = device->Queued(Source);
        if (queued >= MusicPartsAhead)
            return;
        std::vector<std::int16_t> samples;
        if (File)
            samples = File->Read(MusicPart);
        if (samples.empty() && OpenNext(folder))
            samples = File->Read(MusicPart);
        if (!samples.empty())
            device->Queue(Source, device->MakeBuffer(samples, File->Channels(), File->Rate()));
        else if (queued == 0)
            Ended = true;
    }
};

Audio::Audio()
{
    FrameLoop::Get().Add(FrameStep::LateFrame, "Audio", [this] { Update(); });
}

Audio::~Audio()
{
    _preloader.reset();
    if (!_device)
        return;
    for (const SoundHandle& sound : _playing)
        if (sound->_source)
            _device->FreeSource(sound->_source);
    for (const auto& track : _tracks)
        if (track->Source)
            _device->FreeSource(track->Source);
    for (const auto& [name, sample] : _samples)
        if (sample->Buffer)
            _device->FreeBuffer(sample->Buffer);
}

Audio& Audio::Get()
{
    return Context::Get<Audio>();
}

void Audio::Load(const std::filesystem::path& folder)
{
    std::vector<Entry> entries;
    if (!Guard("Sounds", [&] { ReadJsonFile(folder / "groups.json", entries); }))
        return;
    _folder = folder;
    for (const Entry& entry : entries)
    {
        Group group;
        group.Name = entry.Group;
        group.Order = entry.Order == "sequence" ? SoundOrder::TopToBottom : SoundOrder::Random;
        group.Volume = entry.Volume;
        group.Bus = entry.Bus;
        for (const std::filesystem::path name : entry.Files)
        {
            const std::size_t index = group.Variations.size();
            group.Variations.push_back({name.stem().string(), index < entry.Weights.size() ? entry.Weights[index] : 1});
            if (group.Bus == MusicBus)
                continue;
            auto& sample = _samples[group.Variations.back().Name];
            sample = std::make_unique<Sample>();
            sample->File = folder / name;
        }
        group.Left = group.Variations.size();
        if (group.Bus != MusicBus)
            _buses[group.Bus];
        _groups.insert_or_assign(group.Name, std::move(group));
    }
}

void Audio::OpenDevice()
{
    UseDevice(SoundDevice::Open());
}

void Audio::Record(const std::filesystem::path& file)
{
    UseDevice(SoundDevice::Record(file));
}

void Audio::UseDevice(std::unique_ptr<SoundDevice> device)
{
    _device = std::move(device);
    if (!_device)
        return LogInfo("No sound device: the game is silent");
    // Without a thread each sound is read when it is first played.
    Guard("Reading sounds ahead", [this] { _preloader = std::make_unique<Preloader>(*this); });
}

Audio::Group* Audio::Find(std::string_view name)
{
    const auto at = _groups.find(name);
    if (at == _groups.end())
    {
        if (!name.empty() && !_groups.empty() && _unknown.emplace(name).second)
            LogError("There is no group of sounds called \"{}\"", name);
        return nullptr;
    }
    Group& group = at->second;
    if (group.Left == 0 || _time - group.LastPlayed > EndOfSequence)
        group.Left = group.Variations.size();
    return &group;
}

const SoundGroup* Audio::FindGroup(std::string_view name)
{
    return Find(name);
}

const std::string* Audio::Choose(Group& group, std::string_view variation)
{
    if (!variation.empty())
    {
        const auto at = std::ranges::find(group.Variations, variation, &SoundGroup::Variation::Name);
        return at == group.Variations.end() ? nullptr : &at->Name;
    }
    if (group.Order == SoundOrder::TopToBottom)
    {
        const std::string& next = group.NextVariation();
        --group.Left;
        return &next;
    }
    const auto weight = [&](const SoundGroup::Variation& each) { return &each == group.LastChosen ? 0 : each.Weight; };
    float sum = 0;
    for (const SoundGroup::Variation& each : group.Variations)
        sum += weight(each);
    double at = _random.NextDouble() * sum;
    const SoundGroup::Variation* chosen = &group.Variations.front();
    for (const SoundGroup::Variation& each : group.Variations)
        if (weight(each) > 0)
        {
            chosen = &each;
            if ((at -= weight(each)) < 0)
                break;
        }
    group.LastChosen = chosen;
    return &chosen->Name;
}

SoundHandle Audio::Play(std::string_view name, float volume, std::optional<float> pitch, float delay,
                        std::string_view variation)
{
    Group* group = Find(name);
    if (!group || group->Bus == MusicBus || std::abs(_time + delay - group->LastPlayed) < ShortestInterval)
        return nullptr;
    const std::string* chosen = Choose(*group, variation);
    if (!chosen)
        return nullptr;
    group->LastPlayed = _time + delay;

    auto sound = std::make_shared<PlayingSound>();
    sound->_group = group;
    sound->_variation = *chosen;
    sound->_volume = Fade(volume);
    sound->_pitch = pitch.value_or(1);
    sound->_delay = delay;
    _playing.push_back(sound);
    return sound;
}

void Audio::Update()
{
    const float seconds = Clock::Get().UnscaledDeltaTime();
    for (const SoundHandle& sound : _playing)
        UpdateSound(*sound, seconds);
    std::erase_if(_playing,
                  [this](const SoundHandle& sound)
                  {
                      if (sound->_ended && sound->_source)
                          _device->FreeSource(std::exchange(sound->_source, 0));
                      return sound->_ended;
                  });
    UpdateMusic(seconds);
    if (_device)
        _device->Advance(seconds);
    _time += seconds;
}

void Audio::UpdateSound(PlayingSound& sound, float seconds)
{
    const Bus& bus = FindBus(sound._group->Bus);
    const float pitch = sound._pitch * bus.Pitch;
    if (sound._begun)
    {
        sound._left -= seconds * pitch;
        sound._volume.Step(seconds);
        const bool over = sound._source ? !_device->IsPlaying(sound._source) : sound._left <= 0;
        if (over || (sound._volume.Target() <= 0 && sound._volume.Value() <= 0))
            sound._ended = true;
    }
    else if (sound._delay > 0)
        sound._delay -= seconds;
    if (sound._ended || (!sound._begun && sound._delay > 0))
        return;

    const float volume = _muted || bus.Muted ? 0 : sound._volume.Value() * sound._group->Volume;
    if (!sound._begun)
    {
        Sample& sample = *_samples.at(sound._variation);
        sample.Load(_device.get());
        sound._begun = true;
        sound._left = sample.Length;
        if (sample.Buffer && (sound._source = _device->MakeSource()))
        {
            _device->Set(sound._source, volume, pitch);
            _device->Play(sound._source, sample.Buffer);
        }
    }
    else if (sound._source)
        _device->Set(sound._source, volume, pitch);
}

void Audio::PlayMusic(std::string_view name, float fadeSeconds, bool repeat)
{
    if (name == _musicGroup)
        return;
    StopMusic(fadeSeconds);
    Group* group = Find(name);
    if (!group || group->Bus != MusicBus)
        return;
    _musicGroup = name;
    auto track = std::make_unique<Track>();
    track->Group = group;
    track->Repeat = repeat;
    if (repeat)
    {
        track->Next = group->LeftFile;
        track->Start = group->LeftAt;
    }
    track->Volume.To(1, _tracks.empty() ? 0 : fadeSeconds);
    if (_device)
        track->Source = _device->MakeSource();
    _tracks.push_back(std::move(track));
}

void Audio::StopMusic(float fadeSeconds)
{
    for (const auto& track : _tracks)
    {
        if (track->Repeat && track->Group->Name == _musicGroup && track->File)
        {
            Group& group = *Find(_musicGroup);
            group.LeftFile = track->Next - 1;
            group.LeftAt = track->Position(_device.get());
        }
        track->Volume.To(0, fadeSeconds);
    }
    _musicGroup.clear();
}

void Audio::UpdateMusic(float seconds)
{
    for (const auto& track : _tracks)
    {
        track->Volume.Step(seconds);
        if (track->Volume.Target() <= 0 && track->Volume.Value() <= 0)
            track->Ended = true;
        if (track->Ended)
            continue;
        if (track->Source)
            _device->Set(track->Source, _muted || _musicMuted ? 0 : track->Volume.Value() * track->Group->Volume, 1);
        track->Advance(_device.get(), _folder, seconds);
        if (track->Ended && track->Group->Name == _musicGroup)
            _musicGroup.clear();
    }
    std::erase_if(_tracks,
                  [this](const auto& track)
                  {
                      if (track->Ended && track->Source)
                          _device->FreeSource(track->Source);
                      return track->Ended;
                  });
}

std::vector<std::string> Audio::Buses() const
{
    std::vector<std::string> names;
    for (const auto& [name, bus] : _buses)
        names.push_back(name);
    return names;
}

Audio::Bus& Audio::FindBus(std::string_view name)
{
    static Bus nobody;
    const auto at = _buses.find(name);
    return at == _buses.end() ? nobody : at->second;
}

void Audio::SetPaused(bool paused)
{
    if (_device)
        _device->SetPaused(paused);
}

} // namespace engine
