// Plays sounds from their notation into WAV files, and music, which is long, into Ogg Vorbis.
//
//   {"step":0.07, "loudness":-19, "room":[0.9,0.25], "parts":[{"play":"bell","notes":"B5? E6:4!"}]}
//
// Of a sound: "step" is the length of one note in seconds. "loudness" is in LUFS, of loops and music as a whole and of other
// sounds in their loudest 0.4 s; or "volume" gives the loudest moment (1 is all a speaker has). "room": for how many seconds the
// walls answer, and how much. "swing" is the first of two steps' part of both, "loose" by how many seconds hands may miss the
// beat. "loop":true lets the end ring on into the beginning. All "parts" begin together. A sound can also be the name of another
// one that it repeats.
//
// Of a part: "play" is the instrument (Instruments.cpp); "volume" beside the others; "slide" semitones through each note;
// "place" between the speakers, -1 to 1; "bars" are named texts that "notes" plays by name. "notes" is a text, or a list of
// texts that follow each other: notes such as C4, F#5 or chords C4+E4+G4, with ":3" when they last three steps, then "!" for a
// strong and "?" for a soft stroke; "-" is a rest, "|" is only there for the eye, and a text that begins with "4x" is played
// four times.
#pragma once

#include "tools/pack/Members.h"

struct PlayedSound {
    std::string name, ending, file;
};

// Without those whose notation is wrong, which are then among the faults.
std::vector<PlayedSound> PlaySounds(const Members& sounds, Faults& faults);
