// Effects by name, and music that fades from one track to the next. Times come from Clock and lengths from the clips, so all of
// this behaves the same on a machine without a sound device.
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
    float fadeIn = 0, fadeOut = 0;     // seconds of real time; fadeOut is for Stop
};

// A clip that is playing. A Ref to it reads as null once it has ended.
class Track : public Object {
public:
    // Fades out in `fade` seconds instead of the track's own fadeOut; with 0 it ends in the next Sound::Step.
    void Stop(float fade);
    void Stop() { Stop(options.fadeOut); }
    void Pause() { paused = true; }
    void Resume() { paused = false; }
    void SetVolume(float volume, float fade = 0);

    bool Playing() const { return !paused; }
    float Volume() const { return level; }    // the present value, also while it fades
    float Time() const { return time; }       // seconds into the clip
    float Length() const { return length; }

private:
    friend class Sound;
    struct Clip;
    struct Voice;                      // what the device plays

    void Advance(float seconds, bool mayEnd);

    std::shared_ptr<const Clip> clip;
    TrackOptions options;
    enum Kind { Effect, Music, Other } kind = Other;
    int id = 0;
    Voice* voice = nullptr;            // null if there was no device, or too many others played
    float length = 0, time = 0;
    float level = 0, from = 0, target = 0;                 // volume: now, and both ends of the fade
    float fade = 0, faded = 0;
    bool paused = false, stopping = false, ended = false;
};

class Sound : public Service<Sound> {
public:
    Sound();
    ~Sound();

    // -- Effects: short sounds from one folder, by name. Unknown ones are silent, and logged once. "tap" is played in turn with "tap2",
    // "tap3" and so on, if these exist, so that what is heard often doesn't tire.
    void SetEffectFolder(std::string path) { effectFolder = std::move(path); }
    int PlayEffect(const std::string& name, bool loop = false);   // returns its id; -1 if effects are off or it doesn't exist
    bool LoadEffect(const std::string& name);                     // before its first use; false if there is none
    void ReleaseEffects();                                        // fades them out and forgets what was loaded
    void StopEffect(int id);                                      // -1 is ignored
    Ref<Track> Effect(int id) const;                              // null once it has ended
    void PauseEffects();                                          // those that play now
    void ResumeEffects();
    void SetEffectsOn(bool on) { effectsOn = on; }                // what already plays goes on

    // -- Music: a new track fades the others out while it fades in.
    Ref<Track> PlayMusic(const std::string& path, TrackOptions options = {.loop = true, .fadeIn = 1, .fadeOut = 1});
    void StopMusic();
    void PauseMusic();
    void ResumeMusic();                                           // does nothing while music is off
    bool MusicOn() const { return musicOn; }
    void SetMusicOn(bool on);                                     // while it is off, music is paused

    // Plays any other sound, such as that of a place. It is silent while effects are off.
    Ref<Track> Play(const std::string& path, TrackOptions options = {});

    float volume = 1, effectVolume = 1, musicVolume = 1;

    // -- For the engine itself
    void Step(bool focused);                                      // whether the player has the game in front
    void Suspend(bool suspended);                                 // silences the device while the game is paused
    void OnDeviceLost() { untilRetry = retryDelay = 1; }          // such as when the sound server was restarted

private:
    using ClipRef = std::shared_ptr<const Track::Clip>;
    struct Variants {
        std::vector<ClipRef> clips;        // played in turn
        size_t next = 0;
    };

    ClipRef Load(const std::string& path, float pitch);
    Track* Start(ClipRef clip, TrackOptions options, Track::Kind kind);
    bool OpenDevice();
    void CloseDevice();
    static void Fill(void* sound, uint8_t* out, int size);
    template <class Change>
    void ChangeVoices(Change change);
    void FindDeviceAgain();
    template <class Action>
    void Each(Track::Kind kind, Action action);
    float KindVolume(Track::Kind kind) const;
    void ApplyToDevice(Track& track);

    uint32_t device = 0;                                          // SDL's number for it; 0 = none
    std::vector<std::unique_ptr<Track>> tracks;
    std::vector<std::unique_ptr<Track::Voice>> voices;            // what the device's thread plays, also of tracks that have ended
    std::unordered_map<std::string, Variants> effects;            // by name, kept until ReleaseEffects
    std::string effectFolder;
    int lastId = 0;
    bool effectsOn = true, musicOn = true, suspended = false;
    std::string driver;                                           // SDL's name of the sound server
    float untilRetry = 0, retryDelay = 0;                         // seconds; 0 unless the device is lost
};
