/*
 * Plays generated tones and checks their volume, length and end, and in some tests the very
 * samples. SDL's functions for opening and closing a device are defined here, so opening one only
 * stores its callback, and a test hears sound by calling that. SoundTest moves the engine's own
 * Sound on with the fixture's frames. SoundDeviceTest adds a second Sound that has a device: Step
 * moves its time on, and Hear fetches what it plays. The last tests read an Ogg stream directly,
 * without either Sound.
 */
#include "engine/sound/Sound.h"

#include "engine/data/Assets.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/SoundStream.h"
#include "tests/Fixture.h"
#include "tools/pack/Recording.h"

#include <SDL.h>
#include <ogg/ogg.h>

// The sound device plays only when a test asks it to.
static SDL_AudioSpec device;
// The linker takes this definition instead of SDL's. It keeps the whole specification, as Hear
// needs both the callback and its user data. The result must not be 0, which would mean failure.
extern "C" SDL_AudioDeviceID SDL_OpenAudioDevice(const char*, int, const SDL_AudioSpec* wanted, SDL_AudioSpec*, int) {
    device = *wanted;
    return 2;
}
extern "C" void SDL_CloseAudioDevice(SDL_AudioDeviceID) {}

namespace {

// A tone as a WAV file: 16 bits, mono, 8000 samples a second.
std::string Tone(float seconds) {
    int count = static_cast<int>(seconds * 8000);
    std::string file = "RIFF....WAVEfmt ";
    // Appends the lowest bytes first, as WAV files want them, provided that the machine stores
    // numbers this way too: 8000 in 4 bytes becomes 40 1f 00 00.
    auto number = [&](uint32_t value, int bytes) { file.append(reinterpret_cast<char*>(&value), bytes); };
    number(16, 4);      // size of this part
    number(1, 2);       // uncompressed
    number(1, 2);       // channels
    number(8000, 4);    // samples a second
    number(16000, 4);   // bytes a second
    number(2, 2);       // bytes for each sample
    number(16, 2);      // bits for each sample
    file += "data";
    // The size of the samples in bytes: half a second has 4000 samples, which take 8000.
    number(count * 2, 4);
    for (int i = 0; i < count; ++i) number(static_cast<uint32_t>(8000 * std::sin(i * 0.35)), 2);
    return file;
}

class SoundTest : public Fixture {
protected:
    Sound& sound = Sound::Instance();

    SoundTest() {
        sound.SetEffectFolder("Sound");
        // Knows three cases: a listed path gives a tone of that length in seconds, "Sound/broken"
        // gives an asset that can't be decoded, and any other path gives nothing.
        Assets::Instance().SetSource([](const std::string& path, AssetKind kind) -> AssetRef {
            static const std::map<std::string, float> lengths{
                {"Sound/bell", 0.5f}, {"Sound/tap", 0.25f}, {"Sound/tap2", 0.5f}, {"BGM/day", 4.0f}, {"BGM/night", 4.0f}};
            auto found = lengths.find(path);
            if (kind != AssetKind::Audio) return nullptr;
            if (path == "Sound/broken") return std::make_shared<Asset>(Asset{path, kind, {{"wav", "no sound"}}});
            if (found == lengths.end()) return nullptr;
            return std::make_shared<Asset>(Asset{path, kind, {{"wav", Tone(found->second)}}});
        });
    }
};

TEST_F(SoundTest, EffectsEndWithTheirClipOrWhenStopped) {
    ExpectLog("There is no sound Sound/unknown");
    for (int i = 0; i < 3; ++i) EXPECT_EQ(sound.PlayEffect("unknown"), -1);
    ExpectLog(testing::HasSubstr("Sound/broken"));
    EXPECT_EQ(sound.PlayEffect("broken"), -1);
    engine->Focus(false);            // effects also end while another window has the focus
    // Both start in the same frame, but a looping effect and one that ends are kept apart.
    int once = sound.PlayEffect("bell"), loop = sound.PlayEffect("bell", true);
    EXPECT_NE(once, loop);
    EXPECT_EQ(sound.PlayEffect("bell"), once) << "the same effect must not play twice in one frame";
    // Only keeps new effects from starting. The two that are playing go on, as the checks below
    // need.
    sound.SetEffectsOn(false);
    EXPECT_EQ(sound.PlayEffect("bell"), -1);
    // The number of an effect that never started may be passed on without harm.
    sound.StopEffect(-1);

    Clock::Instance().SetScale(0);   // sounds go on while game time stands still
    // The bell lasts 0.5 s. It plays for 0.4 s, the second spent paused doesn't count, and 0.2 s
    // more take it past its end.
    Frames(4, 0.1f);
    sound.PauseEffects();
    Frames(10, 0.1f);
    EXPECT_TRUE(sound.Effect(once));
    sound.ResumeEffects();
    Frames(2, 0.1f);
    EXPECT_FALSE(sound.Effect(once));
    EXPECT_TRUE(sound.Effect(loop));
    sound.StopEffect(loop);
    Frames();
    EXPECT_FALSE(sound.Effect(loop));
}

TEST_F(SoundTest, AScenesEffectsFadeWhileTheNextOnesBegin) {
    int left = sound.PlayEffect("bell", true);
    sound.ReleaseEffects();
    // Starts in the same frame as the first bell, yet must not be given that one's number, as it
    // has been released.
    int next = sound.PlayEffect("bell", true);
    Frames(2, 0.1f);
    ASSERT_TRUE(sound.Effect(left));
    // A fifth is lost with each 0.1 s, so the fade takes half a second.
    EXPECT_NEAR(sound.Effect(left)->Volume(), 0.6f, 0.01f);
    sound.PauseEffects();            // the game went to the background
    // With these frames 0.6 s have passed since the release. The effect is gone right after
    // resuming, so fading goes on during the pause.
    Frames(4, 0.1f);
    sound.ResumeEffects();
    EXPECT_FALSE(sound.Effect(left));
    EXPECT_EQ(sound.Effect(next)->Volume(), 1);
}

TEST_F(SoundTest, WhatIsHeardOftenSoundsDifferentEachTime) {
    // "tap" and "tap2" take turns. As there is no third one, the row begins again.
    for (float length : {0.25f, 0.5f, 0.25f}) {
        int tap = sound.PlayEffect("tap");
        EXPECT_EQ(sound.PlayEffect("tap"), tap) << "the same effect must not play twice in one frame";
        EXPECT_FLOAT_EQ(sound.Effect(tap)->Length(), length);
        // Without a new frame, the next round would get the same effect again.
        Frames();
    }
}

TEST_F(SoundTest, MusicFadesFromOneTrackToTheNext) {
    Ref<Track> day = sound.PlayMusic("BGM/day");
    EXPECT_EQ(day->Volume(), 0);
    // 1.25 s, by which the fade-in must be complete.
    Frames(5, 0.25f);
    EXPECT_EQ(day->Volume(), 1);
    ExpectLog(testing::HasSubstr("There is no sound BGM/noon"));
    EXPECT_FALSE(sound.PlayMusic("BGM/noon"));
    Frames(5, 0.25f);
    EXPECT_EQ(day->Volume(), 1) << "the music should go on";
    // Halfway through the fades of 1 s, the old track is at 0.5 and the new one at half of its own
    // volume, 0.25. After the other half, the old track is gone and its reference is empty.
    Ref<Track> night = sound.PlayMusic("BGM/night", {.volume = 0.5f, .pitch = 2, .fadeIn = 1, .fadeOut = 1});
    Frames(2, 0.25f);
    EXPECT_FLOAT_EQ(day->Volume(), 0.5f);
    EXPECT_FLOAT_EQ(night->Volume(), 0.25f);
    Frames(2, 0.25f);
    EXPECT_FALSE(day);
    // Four seconds at double pitch take two.
    EXPECT_FLOAT_EQ(night->Length(), 2);

    engine->Focus(false);
    // These 2 s would take the track past its end, as it has already played for one. It is kept
    // until the focus returns, and then a single frame ends it.
    Frames(8, 0.25f);
    EXPECT_TRUE(night);   // doesn't end in the background
    engine->Focus(true);
    Frames();
    EXPECT_FALSE(night);
}

TEST_F(SoundTest, MusicIsPausedWhileItIsOff) {
    sound.SetMusicOn(false);
    Ref<Track> day = sound.PlayMusic("BGM/day");
    // Resuming must not overrule the setting: the track exists, but stays at its beginning until
    // music is turned on.
    sound.ResumeMusic();
    Frames(3, 0.25f);
    EXPECT_FALSE(day->Playing());
    EXPECT_EQ(day->Time(), 0);
    sound.SetMusicOn(true);
    Frames(1, 0.25f);
    EXPECT_TRUE(day->Playing());
    sound.PauseMusic();
    // A paused track must still come to its end when stopped, or it would be kept for good.
    sound.StopMusic();
    Frames(5, 0.25f);
    EXPECT_FALSE(day);
}

TEST_F(SoundTest, ASourcePlaysWithItsNode) {
    SoundSource& source = Scene::Instance().Make("music").Add<SoundSource>();
    // Inactive while it is set up, so that it starts only when clip and loop are known.
    source.Owner().SetActive(false);
    source.clip = "BGM/day";
    source.loop = true;
    source.Owner().SetActive(true);
    ASSERT_TRUE(source.track);
    source.Owner().Destroy();
    // The component can still be read until the next frame. The reference is copied because the
    // source is gone by the time of the check.
    Ref<Track> track = source.track;
    Frames();
    EXPECT_FALSE(track);
}

struct SoundDeviceTest : SoundTest {
    SoundDeviceTest() {
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);   // also if the machine has none
        EngineOptions& options = EngineOptions::Current();
        // On only while this Sound is constructed, so that it opens a device and what is made
        // later doesn't.
        options.window = options.sound = true;
        heard.emplace();
        options.window = options.sound = false;
        heard->SetEffectFolder("Sound");
    }
    void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            Frames(1, 0.1f);
            // The engine doesn't know this Sound, so it must be stepped by hand, after the frame
            // has moved the clock.
            heard->Step(true);
        }
    }
    // What the device plays in the next 0.1 s.
    std::vector<int16_t> Hear() {
        // 44100 samples a second for each of two sides make 8820 in 0.1 s. Each call takes the
        // next piece, so two calls in a row hear different ones.
        std::vector<int16_t> samples(8820);
        device.callback(device.userdata, reinterpret_cast<Uint8*>(samples.data()), static_cast<int>(samples.size() * sizeof(int16_t)));
        return samples;
    }
    int Loudest() { return std::ranges::max(Hear()); }

    std::optional<Sound> heard;
};

TEST_F(SoundDeviceTest, SoundsAddUpToTheLoudestThatTheDeviceCanPlay) {
    heard->Play("Sound/bell");
    std::vector<int16_t> one = Hear();
    EXPECT_NEAR(std::ranges::max(one), 8000, 100);
    Step(10);
    // Unlike PlayEffect, Play starts a sound each time, also within one frame.
    for (int i = 0; i < 6; ++i) heard->Play("Sound/bell");
    std::vector<int16_t> six = Hear();
    // A sample of 1000 becomes 6000, while the peak of 8000 would become 48000 and is cut to
    // 32767. Overflow would turn it negative instead.
    for (size_t i = 0; i < one.size(); ++i) ASSERT_EQ(six[i], std::clamp(6 * one[i], -32768, 32767)) << i;
}

TEST_F(SoundDeviceTest, MusicIsHeardAloneAfterTheDeviceHasStoodStill) {
    // Four seconds of effects begin and end without the device fetching a sample, so they have to
    // be cleared away without its help.
    for (int i = 0; i < 40; ++i) {
        heard->PlayEffect("tap");
        Step();
    }
    for (int i = 0; i < 40; ++i) heard->PlayEffect("bell", true);
    heard->PlayMusic("BGM/day", {.loop = true});
    heard->ReleaseEffects();
    Step(10);
    // The peak of a single tone is 8000. A bell left over would add to it.
    EXPECT_LT(Loudest(), 8100);
    EXPECT_GT(Loudest(), 7900);
    heard->OnDeviceLost();
    Step(11);
    EXPECT_LT(Hear()[0], 100) << "the music should not begin with a click";
    EXPECT_GT(Loudest(), 7900);
}

// Twelve seconds of a chord as Ogg Vorbis. It can repeat without a break, as all its tones come back to their beginning.
std::string Chord() {
    Recording notes(12, true, false);
    std::vector<float> chord(notes.Size());
    // Whole numbers of waves fit into 12 s, for example 131 * 12 = 1572, so the end meets the
    // beginning. Four tones of 0.08 reach 0.32 at most, far from being cut off.
    for (int pitch : {131, 196, 330, 523})
        for (size_t i = 0; i < chord.size(); ++i)
            chord[i] += 0.08f * static_cast<float>(std::sin(2 * std::numbers::pi * pitch * static_cast<double>(i) / 44100));
    notes.Add(chord, 1, 0);
    return notes.Ogg();
}

// The first `seconds` of music that repeats, as samples for the left and the right side in turn.
std::vector<int16_t> Hear(const std::string& file, int seconds) {
    SDL_AudioSpec device{};
    device.freq = 44100;
    device.format = AUDIO_S16SYS;
    device.channels = 2;
    auto music = SoundStream::Open(std::make_shared<Asset>(Asset{"BGM/day", AssetKind::Audio, {{"ogg", file}}}), device, 1, true);
    if (!music) return {};
    std::vector<int16_t> heard(size_t{44100} * 2 * seconds);
    music->Read(reinterpret_cast<uint8_t*>(heard.data()), static_cast<int>(heard.size() * sizeof(int16_t)));
    return heard;
}

// Spoils an Ogg file: every second page is damaged, and the others contain no sound.
std::string Spoilt(std::string file) {
    int number = 0;
    for (size_t at = 0, next = 0; at < file.size(); at = next, ++number) {
        // Looks for the next page from behind this one's own mark. After the last page nothing is
        // found, and the end of the file takes its place.
        next = std::min(file.find("OggS", at + 4), file.size());
        if (number < 2) continue;                    // the headers
        auto* page = reinterpret_cast<unsigned char*>(file.data()) + at;
        // A page begins with 27 bytes, the last of which tells how many lengths follow. The sound
        // comes after those.
        size_t head = 27 + size_t{page[26]}, packet = head;
        // The lengths lead from one piece to the next: with a head of 30 bytes and lengths of 40,
        // 50 and 60, bytes 30, 70 and 120 are changed.
        for (size_t i = 27; i < head; packet += page[i++]) page[packet] |= 1;   // makes it a packet without sound
        ogg_page whole{page, static_cast<long>(head), page + head, static_cast<long>(next - at - head)};
        // Must come before the damage below. With a fitting checksum a page is accepted though it
        // has no sound, and the change made afterwards gets the odd ones rejected.
        ogg_page_checksum_set(&whole);
        if (number % 2 == 1 && next < file.size()) page[head] ^= 2;             // spoils the page
    }
    return file;
}

TEST_F(SoundTest, DamagedMusicIsSilentAndDoesNotHang) {
    for (bool spoilt : {false, true}) {
        std::vector<int16_t> heard = Hear(spoilt ? Spoilt(Chord()) : Chord(), 30);   // longer than the music, so that it repeats
        ASSERT_FALSE(heard.empty());
        // The last quarter of a second, 11025 samples for each side. That Hear returns at all
        // shows that a whole round without sound doesn't make the stream search forever.
        bool silent = std::all_of(heard.end() - 22050, heard.end(), [](int16_t sample) { return sample == 0; });
        EXPECT_EQ(silent, spoilt);
    }
}

TEST_F(SoundTest, MusicRepeatsWithoutAClick) {
    std::vector<int16_t> heard = Hear(Chord(), 14);
    ASSERT_FALSE(heard.empty());
    // How sharply the wave bends. In a click, it does so far more than in any tone.
    auto sharpest = [&heard](double from, double to) {
        int most = 0;
        // Compares each sample of the left side with its two neighbours there: 10, 20, 30 gives 0,
        // while 0, 100, 0 gives 200.
        for (auto i = static_cast<size_t>(from * 44100) * 2; i < static_cast<size_t>(to * 44100) * 2; i += 2)
            most = std::max(most, std::abs(heard[i - 2] - 2 * heard[i] + heard[i + 2]));
        return most;
    };
    // The music lasts 12 s, so the first span contains the point where it repeats, and the second
    // is undisturbed music to measure it by.
    EXPECT_LE(sharpest(11.9, 12.1), 3 * sharpest(5, 6));
}

}  // namespace
