#include "server/Seasons.h"

#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"

#include <charconv>

COLUMNS(Season, id, name, begin, text, changes)

// Of the newest version, "ui/activityfund.ab"; empty when there is none.
static std::string FindBundle(const std::string& content, const std::string& name) {
    for (const FileEntry& version : Files::List(content + "/android"))
        if (std::string path = content + "/android/" + version.name + "/" + name; version.folder && Files::Exists(path)) return path;
    return {};
}

std::string FindSeasonBundle(const std::string& content, std::string_view address) {
    std::string name(address.substr(address.rfind('/') + 1));
    for (int part = 0; part < 2; ++part) name.resize(std::min(name.rfind('_'), name.size()));   // its version and its digest
    std::ranges::replace(name, '_', '/');
    return IsSafeRelativePath(name) ? FindBundle(content, name + ".ab") : "";
}

// Empty when the content does not have it.
static std::string DigestOf(const std::string& content, const std::string& bundle) {
    std::string path = FindBundle(content, bundle + ".ab"), bytes = path.empty() ? "" : Files::Read(path).value_or("");
    if (bytes.empty()) Log::Warning("A season needs {}, which the content does not have", bundle);
    return bytes.empty() ? "" : Md5Of(bytes);
}

// "10d" or 864000, in milliseconds.
static uint64_t Span(Json time, uint64_t otherwise = 0) {
    std::string_view text = time.Text();
    uint64_t days = 0;
    if (text.ends_with('d') && std::from_chars(text.data(), text.data() + text.size(), days).ec == std::errc()) return days * day;
    return time.Unsigned(otherwise / second) * second;
}

// The time that runs now, or comes next.
static Season& FindTime(Visit& visit, const std::string& name, const JsonDocument& file, uint64_t length, const std::string& text) {
    Store<Season>& seasons = visit.stores.Of<Season>();
    Season* season = nullptr;
    for (const Season& each : seasons)
        if (each.name == name) season = seasons.Find(each.id);   // the last one
    bool wanted = season && visit.now < season->begin && !file["wait"];   // somebody took its "wait" out
    if (season && !wanted && visit.now < season->begin + length) return *season;
    uint64_t begin = visit.now;
    if (Json wait = file["wait"]) begin = season ? begin - (begin - season->begin) % length : begin + Span(wait);
    season = &seasons.Add();
    season->name = name;
    season->begin = begin;
    season->text = text;
    return *season;
}

std::vector<RunningSeason> FindSeasons(Visit& visit, const std::string& kind) {
    std::vector<RunningSeason> running;
    const std::string folder = visit.settings.seasons + "/" + kind;
    if (visit.settings.seasons.empty() || !Files::Exists(folder)) return running;
    for (const FileEntry& entry : Files::List(folder)) {
        if (!entry.name.ends_with(".json")) continue;
        std::string problem, name = kind + "/" + entry.name.substr(0, entry.name.size() - 5);
        auto file = JsonDocument::Parse(Files::Read(folder + "/" + entry.name).value_or(""), &problem);
        if (!file) {
            Log::Error("{}/{}: {}", folder, entry.name, problem);
            continue;
        }
        uint64_t run = Span((*file)["run"], 7 * day), reward = Span((*file)["reward"]), pause = Span((*file)["pause"]);
        std::vector<std::pair<std::string, std::string>> bundles;   // each with its digest
        std::string text = file->Root().Write();
        for (Json bundle : (*file)["bundles"]) {
            bundles.emplace_back(bundle.Text(), DigestOf(visit.settings.content, std::string(bundle.Text())));
            text += bundles.back().second;
        }
        text = Md5Of(text);
        Season& season = FindTime(visit, name, *file, std::max<uint64_t>(run + reward + pause, 1), text);
        if (visit.now < season.begin || visit.now >= season.begin + run + reward) continue;

        // The game takes new tables and files only when a time has changed.
        if (std::exchange(season.text, text) != text) ++season.changes;
        uint64_t end = season.begin + run + static_cast<uint64_t>(season.changes);
        RunningSeason& made = running.emplace_back(RunningSeason{std::to_string(season.id), season.begin, end, end + reward, {}, *file});
        for (auto& [bundle, digest] : bundles) {
            std::ranges::replace(bundle, '/', '_');
            made.resources.push_back(fmt::format("{}_{}_{}.ab", bundle, season.id, digest));
        }
    }
    return running;
}

bool ReadConfig(const RunningSeason& season, google::protobuf::Message& sent) {
    bool read = ReadMessageJson(season.file["config"].Write(), sent);
    if (!read) Log::Error("Season {} has a config that cannot be read", season.id);
    return read;
}
