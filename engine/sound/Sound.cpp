#include "engine/sound/Sound.h"

#include "engine/core/Clock.h"
#include "engine/core/EngineOptions.h"
#include "engine/core/Log.h"
#include "engine/data/Assets.h"
#include "engine/sound/SoundStream.h"

#include <SDL.h>

#include <atomic>
#include <set>

namespace {
constexpr int rate = 44100, sides = 2;
constexpr size_t mostVoices = 32;
constexpr SDL_AudioFormat format = AUDIO_S16SYS;

SDL_AudioSpec DeviceSpec() {
    SDL_AudioSpec spec{};
    spec.freq = rate;
    spec.format = format;
    spec.channels = sides;
    return spec;
}

}  // namespace

// A sound in the device's format; without a device, only its length.
struct Track::Clip {
    float length = 0;
    AssetRef streamed;                 // music is decoded while it plays
    std::vector<int16_t> samples;
};

struct Track::Voice {
    std::shared_ptr<const Clip> clip;
    std::shared_ptr<SoundStream> stream;           // for a clip that is decoded while it plays
    bool loop = false;
    bool ended = false;                            // its track has: only a last fade is left
    float sinceEnd = 0;                            // seconds
    size_t position = 0;                           // in the clip's samples
    std::atomic<float> volume = 0, wanted = 0;     // while both are 0, it stands still
    std::vector<int16_t> part;                     // of its samples; kept, since allocating could make the device wait

    void AddTo(std::span<int16_t> out);
};

// The volume changes over the whole part: a sudden change clicks.
void Track::Voice::AddTo(std::span<int16_t> out) {
    // Otherwise music that begins in a long frame, as when a place opens, would be past its first notes before it fades in.
    if (volume == 0 && wanted == 0) return;
    part.assign(out.size(), 0);
    if (stream) stream->Read(reinterpret_cast<uint8_t*>(part.data()), static_cast<int>(out.size_bytes()));
    const std::vector<int16_t>& samples = clip->samples;   // empty if there is a stream
    for (size_t i = 0; i < part.size() && position < samples.size(); ++i) {
        part[i] = samples[position++];
        if (loop) position %= samples.size();
    }
    const float before = volume, after = wanted, step = (after - before) / static_cast<float>(part.size());
    for (size_t i = 0; i < part.size(); ++i) {
        auto sample = static_cast<int>(static_cast<float>(part[i]) * (before + step * static_cast<float>(i)));
        out[i] = static_cast<int16_t>(std::clamp(out[i] + sample, -32768, 32767));
    }
    volume = after;
}

void Track::Stop(float seconds) {
    SetVolume(0, seconds);
    stopping = true;
}

void Track::SetVolume(float volume, float seconds) {
    if (stopping) return;
    from = level;
    target = std::clamp(volume, 0.0f, 1.0f);
    fade = seconds;
    faded = 0;
    if (fade <= 0) level = target;
}

void Track::Advance(float seconds, bool mayEnd) {
    if (level != target) {
        faded += seconds;
        level = faded < fade ? from + (target - from) * faded / fade : target;
    }
    if (!paused) time += seconds;
    if (options.loop) time = std::fmod(time, length);
    ended = (stopping && level == 0) || (!options.loop && time >= length && mayEnd);
}

Sound::Sound() {
    const EngineOptions& options = EngineOptions::Current();
    if (!options.sound || !options.window) return;   // without a window there is no sound, either
    if (OpenDevice()) driver = SDL_GetCurrentAudioDriver();
    else Log::Info("No sound device: {}", SDL_GetError());
}

Sound::~Sound() { CloseDevice(); }   // before the voices are destroyed

bool Sound::OpenDevice() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    SDL_AudioSpec spec = DeviceSpec();
    spec.samples = 1024;
    spec.callback = Fill;
    spec.userdata = this;
    device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (device) SDL_PauseAudioDevice(device, 0);
    else SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return device != 0;
}

void Sound::CloseDevice() {
    if (!device) return;
    SDL_CloseAudioDevice(std::exchange(device, 0));
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// Called on the device's thread for each part of the sound, about 0.02 s.
void Sound::Fill(void* sound, uint8_t* out, int size) {
    std::memset(out, 0, static_cast<size_t>(size));
    std::span samples(reinterpret_cast<int16_t*>(out), static_cast<size_t>(size) / sizeof(int16_t));
    for (auto& voice : static_cast<Sound*>(sound)->voices) voice->AddTo(samples);
}

// While `change` runs, the device's thread waits.
template <class Change>
void Sound::ChangeVoices(Change change) {
    SDL_LockAudioDevice(device);
    change();
    SDL_UnlockAudioDevice(device);
}

// Waits for the same sound server: if the game took the device itself, the server could not use it any more. Meanwhile SDL's "dummy" plays.
void Sound::FindDeviceAgain() {
    CloseDevice();
    auto open = [this](const std::string& name) {
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, name.c_str(), SDL_HINT_OVERRIDE);
        return OpenDevice();
    };
    for (auto& voice : voices) voice->volume = 0;   // each goes on in the middle of its sound, which would click
    bool found = open(driver);
    if (!found) open("dummy");
    retryDelay = found ? 0 : std::min(retryDelay * 2, 30.0f);   // each try takes the time of some frames
    untilRetry = retryDelay;
}

int Sound::PlayEffect(const std::string& name, bool loop) {
    if (!effectsOn || !LoadEffect(name)) return -1;
    auto& [clips, next] = effects[name];
    // The same effect twice in one frame would only be louder, so it plays once.
    auto begins = [&clips](auto& track) {
        return track->time == 0 && !track->options.loop && !track->stopping && std::ranges::find(clips, track->clip) != clips.end();
    };
    auto same = std::ranges::find_if(tracks, begins);
    return !loop && same != tracks.end() ? (*same)->id : Start(clips[next++ % clips.size()], {.loop = loop}, Track::Effect)->id;
}

bool Sound::LoadEffect(const std::string& name) {
    std::vector<ClipRef>& clips = effects[name].clips;
    if (!clips.empty()) return true;
    std::string path = effectFolder + "/" + name;
    for (int number = 2; ClipRef clip = Load(path, 1); ++number) {
        clips.push_back(std::move(clip));
        path = fmt::format("{}/{}{}", effectFolder, name, number);
        if (!Assets::Instance().Find(path, AssetKind::Audio)) break;
    }
    return !clips.empty();
}

void Sound::ReleaseEffects() {
    Each(Track::Effect, [](Track& track) { track.Stop(0.5f); });
    effects.clear();
}

void Sound::StopEffect(int id) {
    if (Ref<Track> track = Effect(id)) track->Stop(0);
}

Ref<Track> Sound::Effect(int id) const {
    auto found = std::ranges::find_if(tracks, [id](auto& track) { return track->id == id && track->kind == Track::Effect; });
    return found == tracks.end() ? nullptr : found->get();
}

void Sound::PauseEffects() { Each(Track::Effect, [](Track& track) { track.Pause(); }); }
void Sound::ResumeEffects() { Each(Track::Effect, [](Track& track) { track.Resume(); }); }

Ref<Track> Sound::PlayMusic(const std::string& path, TrackOptions options) {
    ClipRef clip = Load(path, options.pitch);
    if (!clip) return {};                            // the current music goes on
    StopMusic();
    Track* track = Start(std::move(clip), options, Track::Music);
    if (track && !musicOn) track->Pause();
    return track;
}

void Sound::StopMusic() { Each(Track::Music, [](Track& track) { track.Stop(); }); }
void Sound::PauseMusic() { Each(Track::Music, [](Track& track) { track.Pause(); }); }

void Sound::ResumeMusic() {
    if (musicOn) Each(Track::Music, [](Track& track) { track.Resume(); });
}

void Sound::SetMusicOn(bool on) {
    musicOn = on;
    if (on) ResumeMusic();
    else PauseMusic();
}

Ref<Track> Sound::Play(const std::string& path, TrackOptions options) {
    return Start(Load(path, options.pitch), options, Track::Other);
}

void Sound::Step(bool focused) {
    float seconds = Clock::Instance().RealDelta();
    if (untilRetry > 0 && (untilRetry -= seconds) <= 0) FindDeviceAgain();
    for (auto& voice : voices)
        if (voice->ended) voice->sinceEnd += seconds;
    // In the background, tracks don't end by themselves, so that nothing that waits for their end happens there. Effects do: nothing waits
    // for them, and they would leave no voice for later ones.
    for (auto& track : tracks) {
        track->Advance(seconds, focused || track->kind == Track::Effect);
        ApplyToDevice(*track);
        if (track->voice) track->voice->ended = track->ended;
    }
    std::erase_if(tracks, [](auto& track) { return track->ended; });
    // The device may stand still, as while another user has the screen. Then no voice fades, and later all would be heard at once.
    auto isOver = [](auto& voice) { return voice->ended && (voice->volume == 0 || voice->sinceEnd > 0.3f); };
    if (std::ranges::any_of(voices, isOver)) ChangeVoices([&] { std::erase_if(voices, isOver); });
}

void Sound::Suspend(bool now) {
    suspended = now;
    for (auto& track : tracks) ApplyToDevice(*track);
}

Sound::ClipRef Sound::Load(const std::string& path, float pitch) {
    AssetRef asset = Assets::Instance().Find(path, AssetKind::Audio);
    if (!asset) {
        static PerRun<std::set<std::string>> missed;
        if (!path.empty() && missed->insert(path).second) Log::Warning("There is no sound {}", path);
        return nullptr;
    }
    std::string_view file = asset->First();
    auto clip = std::make_shared<Track::Clip>();
    if (SoundStream::CanDecode(file)) {
        auto stream = SoundStream::Open(asset, DeviceSpec(), pitch, false);
        if (!stream) {
            Log::Warning("The sound {} cannot be read", path);
            return nullptr;
        }
        clip->length = stream->Length();
        clip->streamed = asset;
        return clip;
    }
    SDL_AudioSpec spec;
    Uint8* bytes = nullptr;
    Uint32 size = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1, &spec, &bytes, &size) || size == 0) {
        Log::Warning("The sound {} cannot be read: {}", path, SDL_GetError());
        return nullptr;
    }
    // For a higher pitch, the same samples are played at a higher rate.
    int played = std::max(1, static_cast<int>(std::lround(spec.freq * pitch)));
    clip->length = static_cast<float>(size) / (SDL_AUDIO_BITSIZE(spec.format) / 8 * spec.channels) / played;
    if (device) {
        SDL_AudioStream* stream = SDL_NewAudioStream(spec.format, spec.channels, played, format, sides, rate);
        SDL_AudioStreamPut(stream, bytes, static_cast<int>(size));
        SDL_AudioStreamFlush(stream);
        int converted = SDL_AudioStreamAvailable(stream);
        clip->samples.resize(static_cast<size_t>(converted) / sizeof(int16_t));
        SDL_AudioStreamGet(stream, clip->samples.data(), converted);
        SDL_FreeAudioStream(stream);
    }
    SDL_FreeWAV(bytes);
    return clip;
}

Track* Sound::Start(ClipRef clip, TrackOptions options, Track::Kind kind) {
    if (!clip) return nullptr;
    auto track = std::make_unique<Track>();
    track->clip = clip;
    track->length = clip->length;
    track->options = options;
    track->kind = kind;
    track->id = ++lastId;
    track->SetVolume(options.volume, options.fadeIn);
    if (device && (options.loop || voices.size() < mostVoices)) {   // without a voice, what repeats would stay silent
        auto voice = std::make_unique<Track::Voice>();
        track->voice = voice.get();
        voice->clip = clip;
        voice->loop = options.loop;
        if (clip->streamed) voice->stream = SoundStream::Open(clip->streamed, DeviceSpec(), options.pitch, options.loop);
        ApplyToDevice(*track);
        voice->volume = options.loop ? 0 : voice->wanted.load();   // a loop's clip begins in the middle of its sound
        ChangeVoices([&] { voices.push_back(std::move(voice)); });
    }
    tracks.push_back(std::move(track));
    return tracks.back().get();
}

template <class Action>
void Sound::Each(Track::Kind kind, Action action) {
    for (auto& track : tracks)
        if (track->kind == kind) action(*track);
}

float Sound::KindVolume(Track::Kind kind) const {
    if (kind == Track::Other && !effectsOn) return 0;
    return volume * (kind == Track::Music ? musicVolume : effectVolume);
}

// Passes the track's state on to the device.
void Sound::ApplyToDevice(Track& track) {
    if (track.voice) track.voice->wanted = track.ended || track.paused || suspended ? 0 : track.level * KindVolume(track.kind);
}
