// The instruments that play the game's sounds and music.
#pragma once

#include "tools/pack/Score.h"

constexpr double sampleRate = 44100;

struct Instrument {
    struct Partial {
        double ratio;        // multiple of the note's pitch
        double level;
        double fade = 0;     // seconds until an A4 has almost died away; 0: lasts as long as the note
        bool noise = false;  // noise around that pitch instead of a tone
    };
    std::string_view name;
    double attack, release;  // seconds
    bool ringsOn;            // keeps sounding after the note's end
    std::vector<Partial> partials;
    double startBend = 0;    // semitones above the pitch at the start of a note
    double vibrato = 0;      // largest change of pitch, as a part of it
    std::vector<double> vowel;   // pitches that a mouth makes louder, whatever it sings

    static const Instrument* Find(std::string_view name);   // null if there is none

    // Adds the note to `samples`; if `loop`, what goes past the end continues at the start. `slide`: semitones over the note's length.
    void Play(const Note& note, double slide, std::vector<float>& samples, bool loop, uint32_t seed) const;
};
