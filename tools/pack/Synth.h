// Plays sounds from their notation into WAV files.
//
//   {"step":0.07, "volume":0.5, "echo":[0.11,0.25], "parts":[{"play":"bell","notes":"B5 E6:4"}]}
//
// "step" is the length of a note in seconds, "volume" the loudest moment of the whole (1 is all a speaker has), "echo" how
// long it takes and how much of the sound comes back. All parts begin together. "notes" is a text, or a list of texts that
// follow each other: notes such as C4, F#5 or chords C4+E4+G4, with ":3" when they last three steps; "-" is a rest, "|" is
// only there for the eye, and a text that begins with "4x" is played four times. A part may have its own "volume" beside
// the others, and a "slide" of semitones through each note. "loop":true lets the end ring on into the beginning. A sound can
// also be the name of another one that it repeats.
#pragma once

#include "tools/pack/Members.h"

#include <optional>

// None when the notation is wrong, which is then among the faults.
std::optional<std::string> PlaySound(const Members& sounds, const Member& sound, Faults& faults);
