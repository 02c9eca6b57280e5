// Turns the notation of sounds into WAV files, and of music, which is longer, into Ogg Vorbis.
//
//   {"step":0.07, "loudness":-19, "room":[0.9,0.25], "parts":[{"play":"bell","notes":"B5? E6:4!"}]}
//
// A sound has "step", the length of one note in seconds, and "loudness" in LUFS, measured over the whole length of loops and music and over
// the loudest 0.4 s of other sounds (3 are added for all sounds); or "volume", its peak (1 is full scale). "room": length of the reverb in
// seconds, and its volume. "swing": length of the first of each two steps, as a part of both. "loose": seconds by which notes may miss the
// beat. "loop":true lets the end ring on into the beginning; the file of a piece of music then begins a second before its first note. All
// "parts" start together, and in a loop they end together. Instead, a sound can be the name of another one to copy.
//
// A part has "play", the instrument (Instruments.cpp); "volume" relative to the others; "slide", semitones over each note; "place" between
// the speakers, -1 to 1; "bars", named texts that "notes" can use by name. "notes" is a text, or a list of texts played in turn: notes such
// as C4 or F#5 and chords such as C4+E4+G4, with ":3" if they last three steps, then "!" for loud or "?" for soft; "-" is a rest, "|" is
// ignored, and a text that begins with "4x" is played four times.
#pragma once

#include "tools/pack/Members.h"

struct PlayedSound {
    std::string name, ending, file;
};

// Leaves out sounds with wrong notation, and adds a fault for each.
std::vector<PlayedSound> PlaySounds(const Members& sounds, Faults& faults);
