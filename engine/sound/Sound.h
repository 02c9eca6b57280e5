// Effects by name, and music that fades from one track to the next. Time is counted on the game's real clock and lengths come
// from the clips, so all of it answers alike on a machine without a sound device.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Ref.h"

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

struct TrackOptions {
    bool loop = false;
    float volume = 1;
    float pitch = 1;                   // 2 is an octave higher and twice as fast
    float fadeIn = 0, fadeOut = 0;     // seconds of real time; the second is for Stop
};

// A clip that plays. A Ref to it reads as none once it has ended.
class Track : public Object {
public:
    // `fade` in place of the track's own; with 0 it is gone in the next frame.
    void Stop(float fade);
    void Stop() { Stop(options.fadeOut); }
    void Pause() { paused = true; }
    void Resume() { paused = false; }
    void SetVolume(float volume, float fade = 0);

    bool Playing() const { return !paused; }
    float Volume() const { return level; }    // now, while it fades
    float Time() const { return time; }       // seconds into the clip
    float Length() const { return length; }

private:
    friend class Sound;
    struct Clip;

    void Advance(float seconds, bool mayEnd);

    std::shared_ptr<const Clip> clip;
    TrackOptions options;
    enum Kind { Effect, Music, Other } kind = Other;
    int id = 0;
    int channel = -1;                  // of the device; none when it has no free one
    std::shared_ptr<class SoundStream> stream;             // what the channel hears, when the clip is not decoded whole
    float length = 0, time = 0;
    float level = 0, from = 0, target = 0;                 // volume: now, and of the running fade
    float fade = 0, faded = 0;
    bool paused = false, silent = false, stopping = false, ended = false;
};

class Sound : public Service<Sound> {
public:
    Sound();
    ~Sound();

    // -- Effects: short, by the names of one folder. Unknown ones are silent, and logged once.
    void SetEffectFolder(std::string path) { effectFolder = std::move(path); }
    int PlayEffect(const std::string& name, bool loop = false);   // its id; -1 while effects are off or when there is none
    bool LoadEffect(const std::string& name);                     // ahead of its first use; false when there is none
    void ReleaseEffects();                                        // stops them and forgets what was loaded
    void StopEffect(int id);                                      // -1 is ignored
    Ref<Track> Effect(int id) const;                              // none once it has ended
    void PauseEffects();                                          // those that play now
    void ResumeEffects();
    void SetEffectsOn(bool on) { effectsOn = on; }                // what already plays goes on

    // -- Music: a new track fades the others out while it fades in.
    Ref<Track> PlayMusic(const std::string& path, TrackOptions options = {.loop = true, .fadeIn = 1, .fadeOut = 1});
    void StopMusic();
    void PauseMusic();
    void ResumeMusic();                                           // not while music is off
    bool MusicOn() const { return musicOn; }
    void SetMusicOn(bool on);                                     // while it is off, music waits

    // Anything else that sounds, apart from both.
    Ref<Track> Play(const std::string& path, TrackOptions options = {});

    float volume = 1, effectVolume = 1, musicVolume = 1;

    // -- The engine's own calls
    void Step();
    void Suspend(bool suspended);                                 // the game is paused: the device falls silent too

private:
    using ClipRef = std::shared_ptr<const Track::Clip>;

    ClipRef Load(const std::string& path, float pitch);
    Track* Start(ClipRef clip, TrackOptions options, Track::Kind kind);
    template <class Action>
    void Each(Track::Kind kind, Action action);
    float KindVolume(Track::Kind kind) const;
    void Hear(Track& track);

    std::vector<std::unique_ptr<Track>> tracks;
    std::unordered_map<std::string, ClipRef> effects;             // decoded once for the run
    std::string effectFolder;
    int lastId = 0;
    bool effectsOn = true, musicOn = true, suspended = false;
    bool device = false;
};
