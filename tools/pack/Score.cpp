#include "tools/pack/Score.h"

#include <charconv>
#include <cmath>
#include <optional>

// "F#5"
static std::optional<double> PitchOf(std::string_view name) {
    constexpr std::string_view letters = "C D EF G A B";
    size_t tone = name.empty() || name[0] == ' ' ? letters.npos : letters.find(name[0]);
    if (tone == letters.npos) return {};
    name.remove_prefix(1);
    if (name.starts_with('#')) {
        ++tone;
        name.remove_prefix(1);
    }
    if (name.size() != 1 || name[0] < '0' || name[0] > '9') return {};
    return 440 * std::exp2((static_cast<double>(tone) - 9) / 12 + (name[0] - '4'));
}

template <class Number>
static bool ReadAll(std::string_view text, Number& number) {
    const char* end = text.data() + text.size();
    return !text.empty() && std::from_chars(text.data(), end, number).ptr == end;
}

// With swing, the first of each two steps is longer than the second, or shorter.
double Score::TimeOf(double step) const {
    double pair = std::floor(step / 2), part = step - pair * 2;
    return timing.step * 2 * (pair + (part < 1 ? part * timing.swing : timing.swing + (part - 1) * (1 - timing.swing)));
}

void Score::Add(std::string_view text, int depth) {
    int times = 1;
    if (size_t x = text.find("x "); x != text.npos && ReadAll(text.substr(0, x), times)) text.remove_prefix(x + 2);
    for (int i = 0; i < times; ++i) {
        for (std::string_view left = text; !left.empty();) {
            std::string_view word = left.substr(0, left.find(' '));
            left.remove_prefix(std::min(word.size() + 1, left.size()));
            if (!word.empty() && word != "|") AddWord(word, depth);
        }
    }
}

void Score::AddWord(std::string_view word, int depth) {
    if (auto bar = bars.find(word); bar != bars.end() && depth == 0) return Add(bar->second, 1);
    std::string_view rest = word;
    double strength = 1, length = 1;
    if (rest.ends_with('!')) strength = 1.4;
    if (rest.ends_with('?')) strength = 0.6;
    if (strength != 1) rest.remove_suffix(1);
    std::string_view chord = rest.substr(0, rest.find(':'));
    if (chord.size() < rest.size() && (!ReadAll(rest.substr(chord.size() + 1), length) || length <= 0)) wrongWord = word;
    while (chord != "-" && !chord.empty()) {
        std::string_view name = chord.substr(0, chord.find('+'));
        chord.remove_prefix(std::min(name.size() + 1, chord.size()));
        AddNote(name, length, strength);
    }
    steps += length;
}

void Score::AddNote(std::string_view name, double length, double strength) {
    std::optional<double> pitch = PitchOf(name);
    if (!pitch) {
        wrongWord = name;
        return;
    }
    double at = TimeOf(steps), lasts = TimeOf(steps + length) - at;
    if (timing.loose > 0) {
        at = std::max(0.0, at + timing.loose * Chance());
        strength *= 1 + 0.12 * Chance();
    }
    notes.push_back({*pitch, at, lasts, strength});
}
