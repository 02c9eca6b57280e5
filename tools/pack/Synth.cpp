#include "tools/pack/Synth.h"

#include "tools/pack/Instruments.h"
#include "tools/pack/Recording.h"

#include <optional>

namespace {

// Recipes set how loud sounds are relative to each other. These added LUFS make the game as loud as others; more would need a limiter.
constexpr double louder = 3;

// The game fades music in for this many seconds, which would swallow a tune's first notes. So a loop begins with as much of its end.
constexpr double fadeIn = 1;

struct Part {
    const Instrument* instrument;
    Score score;
    double volume, slide, place;
};

// Otherwise a misspelt name would have no effect that anybody sees. Returns an empty text if there is none.
std::string FindMisspelt(Json json, std::initializer_list<std::string_view> known) {
    for (size_t i = 0; json.IsObject() && i < json.Size(); ++i)
        if (std::string_view name = json.At(i).name; std::ranges::find(known, name) == known.end())
            return fmt::format("unknown key \"{}\"", name);
    return {};
}

// Returns the problem with the part, or an empty text.
std::string ReadPart(Json json, const Timing& timing, std::vector<Part>& parts) {
    std::string unknown = FindMisspelt(json, {"play", "notes", "bars", "volume", "slide", "place"});
    if (!unknown.empty()) return unknown;
    const Instrument* instrument = Instrument::Find(json["play"].Text());
    if (!instrument) return fmt::format("unknown instrument {}", json["play"].Write());
    std::map<std::string, std::string, std::less<>> bars;
    for (size_t i = 0; i < json["bars"].Size(); ++i) bars[std::string(json["bars"].At(i).name)] = json["bars"].At(i).value.Text();
    Part part{instrument, Score(timing, std::move(bars), static_cast<uint32_t>(parts.size() + 1)), json["volume"].Number(1),
              json["slide"].Number(), json["place"].Number()};
    Json notes = json["notes"];
    if (notes.IsText()) part.score.Add(notes.Text());
    for (Json text : notes) part.score.Add(text.Text());
    if (!part.score.wrongWord.empty()) return fmt::format("\"{}\" is not a note", part.score.wrongWord);
    parts.push_back(std::move(part));
    return {};
}

std::optional<PlayedSound> Play(const Member& sound, Faults& faults) {
    auto fail = [&](std::string_view what) {
        faults.Add(sound.place, fmt::format("sound \"{}\": {}", sound.name, what));
        return std::nullopt;
    };
    Json json = sound.value;
    std::string unknown = FindMisspelt(json, {"step", "loudness", "volume", "room", "swing", "loose", "loop", "parts"});
    if (!unknown.empty()) return fail(unknown);
    Timing timing{json["step"].Number(), json["swing"].Number(0.5), json["loose"].Number()};
    double volume = json["volume"].Number(0.5), loudness = json["loudness"].Number(), roomTime = json["room"][0].Number();
    if (timing.step < 0.01 || timing.step > 10) return fail("\"step\", the length of a note, must be from 0.01 to 10 seconds");
    if (timing.swing < 0.3 || timing.swing > 0.7) return fail("\"swing\" must be from 0.3 to 0.7");
    if (volume <= 0 || volume > 1) return fail("\"volume\" must be above 0 and at most 1");
    if (loudness > 0 || loudness < -70) return fail("\"loudness\" must be from -70 to 0 LUFS");
    if (roomTime < 0 || roomTime > 10) return fail("\"room\" must echo for 0 to 10 seconds");

    std::vector<Part> parts;
    for (Json each : json["parts"])
        if (std::string wrong = ReadPart(each, timing, parts); !wrong.empty()) return fail(wrong);
    double end = 0;
    for (const Part& part : parts) end = std::max(end, part.score.End());
    if (end <= 0 || end > 300) return fail("has no notes, or more than five minutes of them");

    bool loop = json["loop"].Bool();
    for (const Part& part : parts)
        if (double rest = end - part.score.End(); loop && rest > 0.001)
            return fail(fmt::format("is a loop, but the {} ends {:.2f} s before another part", part.instrument->name, rest));
    bool placed = std::ranges::any_of(parts, [](const Part& part) { return part.place != 0; });
    Recording recording(loop ? end : end + 4 + roomTime, loop, placed || roomTime > 0);
    bool music = end >= Recording::minMusicLength;
    uint32_t stroke = 0;
    for (const Part& part : parts) {
        std::vector<float> samples(recording.Size());
        for (Note note : part.score.notes) {
            if (loop && music) note.at += fadeIn;
            part.instrument->Play(note, part.slide, samples, loop, ++stroke * 104729);
        }
        recording.Add(samples, part.volume, part.place);
    }
    if (roomTime > 0) recording.AddReverb(roomTime, json["room"][1].Number());
    if (loudness < 0) recording.SetLoudness(loudness + louder);
    else recording.SetPeak(volume);
    if (music) return PlayedSound{sound.name, "ogg", recording.Ogg()};
    return PlayedSound{sound.name, "wav", recording.Wav()};
}

}  // namespace

std::vector<PlayedSound> PlaySounds(const Members& sounds, Faults& faults) {
    std::vector<PlayedSound> played;
    for (const Member& sound : sounds)
        if (!sound.value.IsText())
            if (auto one = Play(sound, faults)) played.push_back(std::move(*one));
    std::map<std::string, PlayedSound, std::less<>> byName;
    for (const PlayedSound& each : played) byName[each.name] = each;
    for (const Member& sound : sounds) {
        if (!sound.value.IsText()) continue;
        auto other = byName.find(sound.value.Text());
        if (other != byName.end()) played.push_back({sound.name, other->second.ending, other->second.file});
        else faults.Add(sound.place, fmt::format("sound \"{}\": there is no sound {}", sound.name, sound.value.Write()));
    }
    return played;
}
