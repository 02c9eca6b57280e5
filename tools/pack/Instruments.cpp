#include "tools/pack/Instruments.h"

#include <algorithm>
#include <cmath>
#include <numbers>

static constexpr double silence = 0.001, turn = 2 * std::numbers::pi;

using Partials = std::vector<Instrument::Partial>;

// A string plucked at `place`, a part of its length, with the noise of the stroke.
static Partials PluckedString(int count, double place, double softness, double fade, Instrument::Partial stroke) {
    Partials all{stroke};
    for (int n = 1; n <= count; ++n)
        all.push_back({n * std::sqrt(1 + 0.0002 * n * n),
                       std::abs(std::sin(std::numbers::pi * n * place)) / std::pow(n, softness), fade / (1 + 0.3 * (n - 1))});
    return all;
}

const Instrument* Instrument::Find(std::string_view name) {
    // Pairs of almost equal pitch beat softly; the faint noises are the mallet, the finger or the breath.
    static const std::vector<Instrument> all = {
        {"marimba", 0.003, 0.1, true, {{1, 1, 0.65}, {1.003, 0.25, 0.5}, {3.93, 0.2, 0.18}, {9.2, 0.04, 0.05}, {1.7, 0.16, 0.025, true}}},
        {"kalimba", 0.002, 0.1, true, {{1, 1, 1}, {1.002, 0.3, 0.8}, {2.01, 0.12, 0.5}, {5.3, 0.1, 0.1}, {3, 0.12, 0.02, true}}},
        {"vibes", 0.004, 0.2, true, {{1, 1, 2.2}, {1.0025, 0.35, 2}, {3.98, 0.14, 0.5}, {9.5, 0.02, 0.1}}},
        {"bell", 0.002, 0.2, true, {{1, 1, 1.5}, {1.0015, 0.4, 1.3}, {2, 0.18, 0.8}, {3.01, 0.09, 0.4}, {4.2, 0.05, 0.2}}},
        {"chime", 0.002, 0.1, true, {{1, 1, 0.8}, {1.002, 0.3, 0.7}, {2, 0.2, 0.4}, {2.76, 0.12, 0.2}, {5.4, 0.03, 0.06}}},
        {"block", 0.001, 0.03, true, {{1, 1, 0.1}, {2.6, 0.35, 0.05}, {1.5, 0.25, 0.02, true}}},
        {"pluck", 0.002, 0.1, true, PluckedString(9, 0.28, 1.25, 0.9, {4, 0.06, 0.02, true})},
        {"guitar", 0.002, 0.06, false, PluckedString(11, 0.22, 1.15, 1.3, {3, 0.1, 0.03, true})},
        {"koto", 0.002, 0.12, true, PluckedString(9, 0.16, 1.45, 1, {4, 0.06, 0.02, true}), 0.3},
        {"bass", 0.006, 0.07, false, PluckedString(9, 0.3, 1, 0.9, {6, 0.08, 0.03, true}), 0.3},
        {"soft", 0.012, 0.09, false, {{1, 1}, {2, 0.12}}},
        {"flute", 0.045, 0.1, false, {{1, 1}, {2, 0.25}, {3, 0.09}, {4, 0.03}, {1.5, 0.03, 0, true}}, 0, 0.004},
        {"reed", 0.035, 0.09, false, {{1, 1}, {1.005, 0.8}, {2, 0.45}, {3.01, 0.3}, {4, 0.14}, {5, 0.08}, {6, 0.03}}},
        {"pad", 0.25, 0.5, false, {{1, 1}, {1.004, 0.7}, {0.997, 0.7}, {2.003, 0.2}, {3, 0.05}}},
        {"brass", 0.03, 0.1, false, {{1, 1}, {1.003, 0.5}, {2, 0.55}, {3, 0.3}, {4, 0.13}, {5, 0.05}}, 0, 0.003},
        {"hum", 0.03, 0.05, false, {{1, 1}, {2, 0.6}, {3, 0.16}, {4, 0.1}, {5, 0.05}, {2, 0.03, 0, true}}, 0, 0.006},
        {"voice", 0.03, 0.05, false, {{1, 1}, {2, 0.7}, {3, 0.5}, {4, 0.4}, {5, 0.3}, {6, 0.25}, {7, 0.2}, {8, 0.15}, {2, 0.03, 0, true}}, 0, 0.006, {550, 1100, 2500}},
        {"drum", 0.002, 0.05, true, {{1, 1, 0.22}, {1.6, 0.2, 0.08}, {8, 0.1, 0.015, true}}, 12},
        {"brush", 0.006, 0.05, true, {{1, 1, 0.18, true}, {0.3, 0.6, 0.09, true}}},
        {"shaker", 0.012, 0.03, true, {{1, 1, 0.08, true}}},
        {"maraca", 0.012, 0.04, true, {{1, 1, 0.25, true}}},
        {"steam", 0.12, 0.12, false, {{1, 1, 0, true}}},
        {"wind", 1.6, 2.4, false, {{1, 1, 0, true}}},
        {"clink", 0.001, 0.05, true, {{1, 1, 0.3}, {1.73, 0.5, 0.24}, {2.33, 0.4, 0.18}, {3.91, 0.25, 0.1}, {3, 0.15, 0.01, true}}},
        {"bubble", 0.004, 0.02, true, {{1, 1, 0.09}}, -9},
    };
    auto found = std::ranges::find(all, name, &Instrument::name);
    return found == all.end() ? nullptr : &*found;
}

namespace {

// Next() returns a wave's next sample. Tune() sets its pitch, 1,400 times a second as the pitch may change.

class Tone {
public:
    void Tune(double pitch) {
        double angle = turn * pitch / sampleRate;
        stepX = std::cos(angle);
        stepY = std::sin(angle);
    }
    double Next() {
        double wave = y, turned = x * stepX - y * stepY;
        y = x * stepY + y * stepX;
        x = turned;
        return wave;
    }

private:
    double x = 1, y = 0, stepX = 1, stepY = 0;
};

// Noise in a band around a pitch, as loud as a tone at any pitch. An octave above, it is 10 dB weaker, less so for high pitches.
class Noise {
public:
    explicit Noise(uint32_t seed) : seed(seed) {}
    void Tune(double pitch) {
        width = 2 * std::sin(std::numbers::pi * std::min(pitch, sampleRate / 6.5) / sampleRate);
        strength = 2 / (std::sqrt(width) * (1 + 1.4 * width * width));
    }
    double Next() {
        seed = seed * 1664525 + 1013904223;
        double white = static_cast<double>(seed >> 8) / (1 << 23) - 1;
        low += width * band;
        band += width * (white - low - 0.7 * band);
        smooth += std::min(1.0, 1.5 * width) * (band - smooth);
        return smooth * strength;
    }

private:
    uint32_t seed;
    double width = 0, strength = 0, low = 0, band = 0, smooth = 0;
};

}  // namespace

// How much louder the mouth makes a partial of that pitch.
static double Resonance(const std::vector<double>& vowel, double pitch) {
    double sum = vowel.empty() ? 1 : 0.2;
    for (double each : vowel) sum += 1 / (1 + std::pow((pitch - each) / 200, 2));
    return sum;
}

void Instrument::Play(const Note& note, double slide, std::vector<float>& samples, bool loop, uint32_t seed) const {
    constexpr size_t block = 32;
    double rest = std::clamp(std::sqrt(440 / note.pitch), 0.4, 2.2);   // low notes take longer to fade
    auto first = static_cast<size_t>(note.at * sampleRate);
    auto play = [&](auto wave, const Partial& partial) {
        double pitch = note.pitch * partial.ratio;
        if (pitch > sampleRate / 2.2) return;
        double fade = partial.fade * rest, length = note.length + release;
        if (fade > 0) length = ringsOn ? fade * 1.2 : std::min(length, fade * 1.2);
        double level = partial.level * std::pow(note.strength, std::clamp(partial.ratio, 1.0, 2.5)) / (1 + std::pow(pitch / 6000, 4));
        level *= Resonance(vowel, pitch);
        double decay = fade > 0 ? std::pow(silence, 1 / (fade * sampleRate)) : 1;
        auto count = static_cast<size_t>(length * sampleRate);
        auto rising = static_cast<size_t>(attack * sampleRate), falling = std::min(count, static_cast<size_t>(release * sampleRate));
        size_t at = loop ? first % samples.size() : first;
        for (size_t i = 0; i < count; ++i) {
            if (i % block == 0) {
                double time = static_cast<double>(i) / sampleRate;
                double bend = slide * std::min(1.0, time / note.length) + startBend * std::exp(-time / 0.02);
                wave.Tune(pitch * std::exp2(bend / 12) * (1 + vibrato * std::sin(turn * 5.5 * time)));
            }
            double shape = level;
            if (i < rising) shape *= static_cast<double>(i) / static_cast<double>(rising);
            if (i >= count - falling) shape *= static_cast<double>(count - i) / static_cast<double>(falling);
            level *= decay;
            if (at >= samples.size()) {
                if (!loop) return;
                at = 0;
            }
            samples[at++] += static_cast<float>(wave.Next() * shape);
        }
    };
    for (const Partial& partial : partials) {
        if (partial.noise) play(Noise(seed += 7919), partial);
        else play(Tone(), partial);
    }
}
