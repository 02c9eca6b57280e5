#include "server/Seasons.h"

#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"

#include <charconv>

COLUMNS(Season, id, name, begin, midnight, text, changes, number, turn)

static uint64_t NumberOf(const Season& season) { return season.number ? season.number : season.id; }

// Path of a bundle such as "ui/activityfund.ab", in the first version of the content that has it. Empty if there is none.
static std::string FindBundle(const std::string& content, const std::string& name) {
    for (const FileEntry& version : Files::List(content + "/android"))
        if (std::string path = content + "/android/" + version.name + "/" + name; version.folder && Files::Exists(path)) return path;
    return {};
}

std::string FindSeasonBundle(const std::string& content, std::string_view address) {
    std::string name(address.substr(address.rfind('/') + 1));
    for (int part = 0; part < 2; ++part) name.resize(std::min(name.rfind('_'), name.size()));   // without its run's number and its digest
    std::ranges::replace(name, '_', '/');
    return IsSafeRelativePath(name) ? FindBundle(content, name + ".ab") : "";
}

// Empty if the content doesn't have the bundle.
static std::string DigestOf(const std::string& content, const std::string& bundle) {
    std::string path = FindBundle(content, bundle + ".ab");
    std::string bytes = path.empty() ? "" : Files::Read(path).value_or("");
    if (bytes.empty()) Log::Warning("A season needs {}, which the content does not have", bundle);
    return bytes.empty() ? "" : Md5Of(bytes);
}

// "10d" or 864000, in ms. Nullopt if it is neither.
static std::optional<uint64_t> ReadDuration(Json time, uint64_t otherwise = 0) {
    if (!time) return otherwise;
    if (!time.IsText()) return time.IsNumber() && time.Number() >= 0 ? std::optional(time.Unsigned() * second) : std::nullopt;
    std::string_view text = time.Text();
    uint64_t days = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), days);
    return error == std::errc() && std::string_view(end, text.end()) == "d" ? std::optional(days * day) : std::nullopt;
}

namespace {

struct SeasonFile {
    std::string name;                  // "activities/fund"
    JsonDocument json;
    uint64_t wait = 0, run = 0, reward = 0, pause = 0;
    uint64_t Length() const { return std::max<uint64_t>(run + reward + pause, 1); }
    bool Waits() const { return static_cast<bool>(json["wait"]); }
    size_t Configs() const { return json["config"].IsList() ? std::max<size_t>(json["config"].Size(), 1) : 1; }
};

}  // namespace

// All files of a kind that can be read; logs an error for each of the others.
static std::vector<SeasonFile> ReadFiles(const std::string& folder, const std::string& kind) {
    std::vector<SeasonFile> files;
    for (const FileEntry& entry : Files::List(folder)) {
        if (!entry.name.ends_with(".json")) continue;
        std::string problem;
        auto json = JsonDocument::Parse(Files::Read(folder + "/" + entry.name).value_or(""), &problem);
        if (json) {
            SeasonFile file{kind + "/" + entry.name.substr(0, entry.name.size() - 5), *json};
            auto take = [&](const char* name, uint64_t& time, uint64_t otherwise = 0) {
                if (auto read = ReadDuration((*json)[name], otherwise)) time = *read;
                else problem = fmt::format("\"{}\": {} is neither days, as in \"10d\", nor seconds", name, (*json)[name].Write());
            };
            take("wait", file.wait);
            take("run", file.run, 7 * day);
            take("reward", file.reward);
            take("pause", file.pause);
            if (problem.empty()) files.push_back(std::move(file));
        }
        if (!problem.empty()) Log::Error("{}/{}: {}", folder, entry.name, problem);
    }
    return files;
}

// The latest run that has begun, or else the first one planned; null if there is none. Later runs exist
// if this machine's clock was ahead.
static Season* FindLastRun(Visit& visit, const std::string& name) {
    Store<Season>& seasons = visit.stores.Of<Season>();
    uint64_t last = 0;
    for (const Season& each : seasons)
        if (each.name == name && (!last || each.begin <= visit.now)) last = each.id;
    return last ? seasons.Find(last) : nullptr;
}

// When the first run of a season begins. Its "wait" places it relative to the other seasons with the same cycle length. These may have
// moved since, as the cycle grows with each season added: then it gets the next free time among them. Without others,
// "wait" counts from now, or from Monday if the cycle lasts whole weeks.
static uint64_t FindFirstStart(Visit& visit, const std::vector<SeasonFile>& files, const SeasonFile& file) {
    const uint64_t round = file.Length();
    std::vector<std::pair<const SeasonFile*, uint64_t>> others;   // each with the start of its run
    for (const SeasonFile& each : files)
        if (const Season* season = each.Waits() && each.Length() == round ? FindLastRun(visit, each.name) : nullptr)
            others.emplace_back(&each, season->begin);
    constexpr uint64_t week = 7 * day;
    const uint64_t sinceMonday = (visit.now + 3 * day) % week;   // 1970 began on a Thursday
    if (others.empty()) return visit.now + file.wait - (round % week == 0 ? sinceMonday : 0);

    // How much later it must begin to avoid the other one; 0 if they don't overlap.
    auto delay = [&](uint64_t begin, const SeasonFile& other, uint64_t otherBegin) -> uint64_t {
        uint64_t since = (begin % round + round - otherBegin % round) % round, shown = other.run + other.reward;
        if (since < shown) return shown - since;
        return round - since < file.run + file.reward ? round - since + shown : 0;
    };
    uint64_t begin = others[0].second + file.wait - others[0].first->wait;
    for (size_t tries = 0; tries < others.size(); ++tries)
        for (auto& [other, itsBegin] : others)
            if (!delay(file.wait, *other, other->wait)) begin += delay(begin, *other, itsBegin);   // else their files make them overlap
    return begin;
}

// The "config" of the next run: the one that has not had a run for longest, so that a new one comes first.
static size_t FindNextTurn(Visit& visit, const SeasonFile& file) {
    std::vector<uint64_t> lastRuns(file.Configs());
    for (const Season& each : visit.stores.Of<Season>())
        if (each.name == file.name && each.begin <= visit.now) {
            uint64_t& last = lastRuns[each.turn % file.Configs()];
            last = std::max(last, each.begin);
        }
    return static_cast<size_t>(std::ranges::min_element(lastRuns) - lastRuns.begin());
}

// The current run, or the next one. Adds it if needed.
static Season& FindCurrentRun(Visit& visit, const std::vector<SeasonFile>& files, const SeasonFile& file, const std::string& text) {
    Store<Season>& seasons = visit.stores.Of<Season>();
    Season* season = FindLastRun(visit, file.name);
    // If the clock was far behind when the last one was added, one that was added before it may run now. But if that begins before the
    // last one is over, it was planned while the clock was ahead: nobody continues it in the middle.
    const uint64_t over = season ? season->begin + file.Length() : 0;
    for (const Season& each : seasons)
        if (each.name == file.name && over < each.begin && each.begin <= visit.now && visit.now < each.begin + file.Length())
            season = seasons.Find(each.id);
    bool startsNow = season && visit.now < season->begin && !file.Waits();   // "wait" removed from the file, or the clock was ahead
    bool late = season && season->begin > visit.now + std::max(file.Length(), file.wait);   // planned while the clock was ahead
    if (season && !startsNow && !late && visit.now < season->begin + file.Length()) return *season;
    uint64_t begin = visit.now;
    if (file.Waits()) {
        uint64_t first = season ? season->begin : FindFirstStart(visit, files, file);
        if (late) first -= ((first - begin) / file.Length() + 1) * file.Length();   // keeps its place in the cycle
        begin = begin < first ? first : begin - (begin - first) % file.Length();
    }
    const size_t turn = FindNextTurn(visit, file);
    uint64_t number = visit.now / (10 * second);             // higher than any from an earlier server, which a save may still know
    for (const Season& each : seasons) number = std::max(number, NumberOf(each) + 1);
    season = &seasons.Add();
    season->number = number;
    season->turn = turn;
    season->name = file.name;
    season->begin = begin;
    season->midnight = visit.Midnight(begin);
    season->text = text;
    return *season;
}

static Json ConfigOf(const SeasonFile& file, const Season& season) {
    Json config = file.json["config"];
    return config.IsList() ? config[season.turn % file.Configs()] : config;
}

std::vector<RunningSeason> FindSeasons(Visit& visit, const std::string& kind) {
    std::vector<RunningSeason> running;
    const std::string folder = visit.settings.seasons + "/" + kind;
    if (visit.settings.seasons.empty() || !Files::Exists(folder)) return running;
    const std::vector<SeasonFile> files = ReadFiles(folder, kind);
    for (const SeasonFile& file : files) {
        std::vector<std::pair<std::string, std::string>> bundles;   // each with its digest
        std::string text = file.json.Root().Write();
        for (Json bundle : file.json["bundles"]) {
            bundles.emplace_back(bundle.Text(), DigestOf(visit.settings.content, std::string(bundle.Text())));
            text += bundles.back().second;
        }
        text = Md5Of(text);
        Season& season = FindCurrentRun(visit, files, file, text);
        if (visit.now < season.begin || visit.now >= season.begin + file.run + file.reward) continue;

        // The game reloads tables and files only if one of the season's times has changed, so each change adds 1 ms to its end.
        if (std::exchange(season.text, text) != text) ++season.changes;
        uint64_t end = season.begin + file.run + static_cast<uint64_t>(season.changes);
        RunningSeason& made = running.emplace_back(RunningSeason{std::to_string(NumberOf(season)), season.begin, end, end + file.reward, {}, file.json,
                                                                 ConfigOf(file, season), file.name, season.midnight});
        for (auto& [bundle, digest] : bundles) {
            std::ranges::replace(bundle, '/', '_');
            made.resources.push_back(fmt::format("{}_{}_{}.ab", bundle, made.id, digest));
        }
    }
    return running;
}

bool ReadConfig(const RunningSeason& season, google::protobuf::Message& sent) {
    bool read = ReadMessageJson(season.config.Write(), sent);
    if (!read) Log::Error("{}.json: \"config\" must be an object {{ }}", season.name);
    return read;
}
