// The notes of one part of a sound, as its notation writes them (Synth.h), with their places in time.
#pragma once

#include <map>
#include <random>
#include <string>
#include <string_view>
#include <vector>

struct Note {
    double pitch;            // Hz
    double at, length;       // seconds
    double strength;         // 1 is a usual stroke
};

struct Hands {
    double step = 0;         // seconds
    double swing = 0.5;      // the first of two steps' part of both
    double loose = 0;        // by how many seconds they may miss the beat
};

class Score {
public:
    Score(const Hands& hands, std::map<std::string, std::string, std::less<>> bars, uint32_t seed)
        : hands(hands), bars(std::move(bars)), chance(seed) {}

    void Add(std::string_view text, int depth = 0);
    double End() const { return TimeOf(steps); }

    std::vector<Note> notes;
    std::string wrong;       // a word that is neither note nor bar

private:
    void AddWord(std::string_view word, int depth);
    void AddNote(std::string_view name, double length, double strength);
    double TimeOf(double step) const;
    double Chance() { return static_cast<double>(chance()) / static_cast<double>(chance.max()) * 2 - 1; }

    Hands hands;
    std::map<std::string, std::string, std::less<>> bars;
    std::minstd_rand chance;
    double steps = 0;
};
