// How the instruments of the game's sounds and music sound.
#pragma once

#include "tools/pack/Score.h"

constexpr double sampleRate = 44100;

struct Instrument {
    struct Partial {
        double ratio;        // of the note's pitch
        double level;
        double fade = 0;     // seconds until an A4 has all but gone; 0 = as long as the note
        bool noise = false;  // around that pitch, in place of a tone
    };
    std::string_view name;
    double attack, release;  // seconds
    bool ringsOn;            // beyond its note
    std::vector<Partial> partials;
    double begins = 0;       // so many semitones too high
    double vibrato = 0;      // part of the pitch

    static const Instrument* Find(std::string_view name);   // null when there is none

    // Adds the note to `samples`, round and round when that is a loop. `slide`: semitones through the note.
    void Play(const Note& note, double slide, std::vector<float>& samples, bool loop, uint32_t seed) const;
};
