// The notes of one part of a sound, read from its notation (Synth.h), with their times.
#pragma once

#include <map>
#include <random>
#include <string>
#include <string_view>
#include <vector>

struct Note {
    double pitch;            // Hz
    double at, length;       // seconds
    double strength;         // 1: normal
};

struct Timing {
    double step = 0;         // seconds
    double swing = 0.5;      // length of the first of each two steps, as a part of both
    double loose = 0;        // seconds by which notes may miss the beat
};

class Score {
public:
    Score(const Timing& timing, std::map<std::string, std::string, std::less<>> bars, uint32_t seed)
        : timing(timing), bars(std::move(bars)), chance(seed) {}

    void Add(std::string_view text, int depth = 0);
    double End() const { return TimeOf(steps); }

    std::vector<Note> notes;
    std::string wrongWord;   // a word that is neither note nor bar; empty if all is right

private:
    void AddWord(std::string_view word, int depth);
    void AddNote(std::string_view name, double length, double strength);
    double TimeOf(double step) const;
    double Chance() { return static_cast<double>(chance()) / static_cast<double>(chance.max()) * 2 - 1; }

    Timing timing;
    std::map<std::string, std::string, std::less<>> bars;
    std::minstd_rand chance;
    double steps = 0;
};
