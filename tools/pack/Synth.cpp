#include "tools/pack/Synth.h"

#include <charconv>
#include <numbers>

namespace {

constexpr double rate = 44100;   // samples a second
constexpr double silence = 0.001;

struct Partial {
    double ratio, level, fade;   // of the note's pitch; how loud; seconds until it has all but gone, 0 = as long as the note
};

struct Instrument {
    std::string_view name;
    double attack, release;      // seconds; what fades by itself rings on after its note
    double breath;               // part of it that is noise around the pitch
    std::vector<Partial> partials;
};

const std::vector<Instrument>& Instruments() {
    static const std::vector<Instrument> all = {
        {"bell", 0.002, 0.3, 0, {{1, 1, 1.1}, {2, 0.35, 0.7}, {3, 0.18, 0.35}, {5.4, 0.08, 0.12}}},
        {"chime", 0.002, 0.2, 0, {{1, 1, 0.5}, {2, 0.3, 0.3}, {3, 0.12, 0.15}}},
        {"marimba", 0.002, 0.2, 0, {{1, 1, 0.55}, {3.93, 0.22, 0.14}, {9.2, 0.05, 0.05}}},
        {"pluck", 0.003, 0.2, 0, {{1, 1, 0.7}, {2, 0.45, 0.4}, {3, 0.22, 0.25}, {4, 0.1, 0.16}, {5, 0.05, 0.1}}},
        {"bass", 0.006, 0.08, 0, {{1, 1, 0.9}, {2, 0.3, 0.4}, {3, 0.08, 0.2}}},
        {"soft", 0.012, 0.09, 0, {{1, 1, 0}, {2, 0.12, 0}}},
        {"pad", 0.12, 0.35, 0, {{1, 1, 0}, {1.003, 0.6, 0}, {2, 0.2, 0}, {3, 0.06, 0}}},
        {"brass", 0.025, 0.1, 0, {{1, 1, 0}, {2, 0.55, 0}, {3, 0.3, 0}, {4, 0.14, 0}, {5, 0.06, 0}}},
        {"drum", 0.001, 0.05, 0.04, {{1, 1, 0.22}, {1.6, 0.3, 0.08}}},
        {"shaker", 0.008, 0.03, 1, {{1, 1, 0.07}}},
        {"steam", 0.12, 0.12, 1, {{1, 1, 0}}},
    };
    return all;
}

struct Note {
    double pitch, at, length;   // Hz, seconds
};

// "F#5"
std::optional<double> PitchOf(std::string_view name) {
    constexpr std::string_view letters = "C D EF G A B";
    size_t tone = name.empty() ? letters.npos : letters.find(name[0]);
    if (tone == letters.npos || name[0] == ' ') return {};
    name.remove_prefix(1);
    if (name.starts_with('#')) {
        ++tone;
        name.remove_prefix(1);
    }
    if (name.size() != 1 || name[0] < '0' || name[0] > '9') return {};
    return 440 * std::exp2((static_cast<double>(tone) - 9) / 12 + (name[0] - '4'));
}

template <class Number>
bool ReadAll(std::string_view text, Number& number) {
    const char* end = text.data() + text.size();
    return std::from_chars(text.data(), end, number).ptr == end && !text.empty();
}

// Reads the notes of one part; what cannot be read is returned in `wrong`.
class Score {
public:
    explicit Score(double step) : step(step) {}

    void Add(std::string_view text) {
        int times = 1;
        if (size_t x = text.find("x "); x != text.npos && ReadAll(text.substr(0, x), times)) text.remove_prefix(x + 2);
        for (int i = 0; i < times; ++i) AddOnce(text);
    }

    std::vector<Note> notes;
    double end = 0;
    std::string wrong;

private:
    void AddOnce(std::string_view text) {
        while (!text.empty()) {
            std::string_view word = text.substr(0, text.find(' '));
            text.remove_prefix(std::min(word.size() + 1, text.size()));
            if (!word.empty() && word != "|") AddWord(word);
        }
    }

    void AddWord(std::string_view word) {
        std::string_view chord = word.substr(0, word.find(':'));
        double steps = 1;
        if (chord.size() < word.size() && !ReadAll(word.substr(chord.size() + 1), steps)) wrong = word;
        while (chord != "-" && !chord.empty()) {
            std::string_view name = chord.substr(0, chord.find('+'));
            chord.remove_prefix(std::min(name.size() + 1, chord.size()));
            auto pitch = PitchOf(name);
            if (!pitch) wrong = word;
            else notes.push_back({*pitch, end, steps * step});
        }
        end += steps * step;
    }

    double step;
};

// Noise with the band around a pitch left standing.
class Breath {
public:
    double Next(double pitch) {
        seed = seed * 1664525 + 1013904223;
        double white = static_cast<double>(seed >> 8) / (1 << 23) - 1;
        double turn = 2 * std::sin(std::numbers::pi * std::min(pitch, rate / 6.5) / rate);
        low += turn * band;
        band += turn * (white - low - 0.7 * band);
        return band;
    }

private:
    uint32_t seed = 1;
    double low = 0, band = 0;
};

class Recording {
public:
    Recording(double seconds, bool loop) : samples(static_cast<size_t>(seconds * rate)), loop(loop) {}

    void Play(const Instrument& instrument, const Note& note, double volume, double slide) {
        Breath breath;
        for (const Partial& partial : instrument.partials) {
            double pitch = note.pitch * partial.ratio;
            if (pitch > rate / 2.2) continue;
            double length = partial.fade > 0 ? partial.fade * 1.2 : note.length + instrument.release;
            auto count = static_cast<size_t>(length * rate), first = static_cast<size_t>(note.at * rate);
            double fade = partial.fade > 0 ? std::pow(silence, 1 / (partial.fade * rate)) : 1, level = volume * partial.level;
            double bend = std::exp2(slide / 12 / (note.length * rate)), phase = 0;
            for (size_t i = 0; i < count; ++i) {
                size_t at = first + i;
                if (at >= samples.size() && !loop) break;
                double time = static_cast<double>(i) / rate, wave = 0;
                if (instrument.breath < 1) wave += (1 - instrument.breath) * std::sin(phase);
                if (instrument.breath > 0) wave += instrument.breath * breath.Next(pitch);
                samples[at % samples.size()] += static_cast<float>(wave * level * Envelope(instrument, time, length));
                phase += 2 * std::numbers::pi * pitch / rate;
                level *= fade;
                if (time < note.length) pitch *= bend;
            }
        }
    }

    void Echo(double seconds, double part) {
        auto late = static_cast<size_t>(seconds * rate);
        if (late == 0 || late >= samples.size()) return;
        std::vector<float> dry = samples;
        for (int round = 0; round < (loop ? 3 : 1); ++round)   // in a loop the echo of the end is heard at the beginning
            for (size_t i = 0; i < samples.size(); ++i)
                if (i >= late || loop)
                    samples[i] = dry[i] + static_cast<float>(part) * samples[(i + samples.size() - late) % dry.size()];
    }

    std::string Wav(double volume) {
        float loudest = 0;
        for (float sample : samples) loudest = std::max(loudest, std::abs(sample));
        if (!loop)
            while (!samples.empty() && std::abs(samples.back()) < loudest * silence) samples.pop_back();
        auto number = [](std::string& out, size_t value, int bytes) {
            for (; bytes > 0; --bytes, value >>= 8) out += static_cast<char>(value & 255);
        };
        std::string out = "RIFF";
        number(out, 36 + samples.size() * 2, 4);
        out += "WAVEfmt ";
        constexpr auto each = static_cast<size_t>(rate);
        // The format's own length, plain samples, one channel, samples and bytes a second, bytes and bits of a sample.
        for (auto [value, bytes] : {std::pair<size_t, int>{16, 4}, {1, 2}, {1, 2}, {each, 4}, {each * 2, 4}, {2, 2}, {16, 2}})
            number(out, value, bytes);
        out += "data";
        number(out, samples.size() * 2, 4);
        double scale = loudest > 0 ? volume * 32767 / loudest : 0;
        for (float sample : samples) number(out, static_cast<size_t>(std::lround(sample * scale)), 2);
        return out;
    }

private:
    static double Envelope(const Instrument& instrument, double time, double length) {
        double start = std::min(1.0, time / instrument.attack), end = std::min(1.0, (length - time) / instrument.release);
        return start * end;
    }

    std::vector<float> samples;
    bool loop;
};

}  // namespace

std::optional<std::string> PlaySound(const Members& sounds, const Member& sound, Faults& faults) {
    auto fail = [&](std::string_view what) {
        faults.Add(sound.place, fmt::format("sound \"{}\": {}", sound.name, what));
        return std::nullopt;
    };
    Json json = sound.value;
    if (json.IsText()) {
        const Member* other = sounds.Find(std::string(json.Text()));
        if (!other || !other->value.IsObject()) return fail(fmt::format("there is no notation of {}", json.Write()));
        json = other->value;
    }
    double step = json["step"].Number(), volume = json["volume"].Number(0.5);
    if (step < 0.01 || step > 10) return fail("\"step\" is the length of a note in seconds");
    if (volume <= 0 || volume > 1) return fail("\"volume\" is above 0 and up to 1");

    struct Part {
        const Instrument* instrument;
        Score score;
        double volume, slide;
    };
    std::vector<Part> parts;
    double end = 0;
    for (Json each : json["parts"]) {
        auto instrument = std::ranges::find(Instruments(), each["play"].Text(), &Instrument::name);
        if (instrument == Instruments().end()) return fail(fmt::format("there is no instrument {}", each["play"].Write()));
        Part part{&*instrument, Score(step), each["volume"].Number(1), each["slide"].Number()};
        Json notes = each["notes"];
        if (notes.IsText()) part.score.Add(notes.Text());
        for (Json text : notes) part.score.Add(text.Text());
        if (!part.score.wrong.empty()) return fail(fmt::format("\"{}\" is no note", part.score.wrong));
        end = std::max(end, part.score.end);
        parts.push_back(std::move(part));
    }
    if (end <= 0 || end > 300) return fail("has no notes, or more than five minutes of them");

    bool loop = json["loop"].Bool();
    Recording recording(loop ? end : end + 2.5, loop);
    for (const Part& part : parts)
        for (const Note& note : part.score.notes) recording.Play(*part.instrument, note, part.volume, part.slide);
    if (Json echo = json["echo"]) recording.Echo(echo[0].Number(), std::clamp(echo[1].Number(), 0.0, 0.7));
    return recording.Wav(volume);
}
