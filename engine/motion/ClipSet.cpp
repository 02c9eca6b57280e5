#include "engine/motion/ClipSet.h"

#include "engine/core/Color.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/core/PerRun.h"
#include "engine/data/Assets.h"

namespace {

struct Kind {
    std::string_view name;
    std::vector<ClipSet::Property> properties;
    int numbers = 1;   // values for each time
};

const std::vector<Kind> kinds = {
    {"x", {ClipSet::X}},
    {"y", {ClipSet::Y}},
    {"at", {ClipSet::X, ClipSet::Y}, 2},
    {"dx", {ClipSet::Dx}},
    {"dy", {ClipSet::Dy}},
    {"turn", {ClipSet::Turn}},
    {"scale", {ClipSet::ScaleX, ClipSet::ScaleY}},
    {"sx", {ClipSet::ScaleX}},
    {"sy", {ClipSet::ScaleY}},
    {"size", {ClipSet::Width, ClipSet::Height}, 2},
    {"w", {ClipSet::Width}},
    {"h", {ClipSet::Height}},
    {"color", {ClipSet::Red, ClipSet::Green, ClipSet::Blue}},
    {"alpha", {ClipSet::Alpha}},
    {"active", {ClipSet::Active}},
    {"sprite", {ClipSet::Sprite}},
};

float KeyOrFlag(Json value) { return value.IsBool() ? value.Bool() : static_cast<float>(value.Number()); }

bool ReadKeys(ClipSet::State& state, std::string_view key, Json keys) {
    size_t dot = key.rfind('.');
    std::string_view path = dot == key.npos ? "" : key.substr(0, dot);
    std::string_view name = dot == key.npos ? key : key.substr(dot + 1);
    auto kind = std::find_if(kinds.begin(), kinds.end(), [name](const Kind& each) { return each.name == name; });
    if (kind == kinds.end()) return false;
    size_t step = static_cast<size_t>(kind->numbers) + 1;
    if (keys.Size() < step || keys.Size() % step) return false;

    for (size_t part = 0; part < kind->properties.size(); ++part) {
        ClipSet::Track track{std::string(path), kind->properties[part], {}};
        for (size_t i = 0; i < keys.Size(); i += step) {
            Json value = keys[i + (kind->numbers > 1 ? part : 0) + 1];
            float number = KeyOrFlag(value);
            if (track.property == ClipSet::Sprite) {
                number = static_cast<float>(state.sprites.size());
                state.sprites.emplace_back(value.Text());
            } else if (name == "color") {
                Color color = Color::FromHex(value.Text());
                number = part == 0 ? color.r : part == 1 ? color.g : color.b;
            }
            track.curve.Add(KeyOrFlag(keys[i]), number);
        }
        state.length = std::max(state.length, track.curve.End());
        state.tracks.push_back(std::move(track));
    }
    return true;
}

bool ReadClip(ClipSet::State& state, Json source, std::string& problem) {
    for (size_t i = 0; i < source.Size(); ++i) {
        auto [key, value] = source.At(i);
        if (key == "loop") state.loop = KeyOrFlag(value) != 0;
        else if (key == "events")
            for (size_t k = 0; k + 1 < value.Size(); k += 2) state.events.emplace_back(KeyOrFlag(value[k]), value[k + 1].Text());
        else if (key != "time" && !ReadKeys(state, key, value)) {
            problem = fmt::format("\"{}\" has an invalid key: \"{}\"", state.name, key);
            return false;
        }
    }
    for (auto& event : state.events) state.length = std::max(state.length, event.first);
    state.length = static_cast<float>(source["time"].Number(state.length));
    for (ClipSet::Track& track : state.tracks)
        if (track.property != ClipSet::Active && track.property != ClipSet::Sprite) track.curve.Smooth(state.length);
    return true;
}

}  // namespace

const ClipSet::State* ClipSet::Find(std::string_view name) const {
    auto found = std::find_if(states.begin(), states.end(), [name](const State& state) { return state.name == name; });
    return found == states.end() ? nullptr : &*found;
}

std::shared_ptr<const ClipSet> ClipSet::Read(std::string_view text, std::string* problem) {
    std::string fault;
    auto document = JsonDocument::Parse(text, &fault);
    auto set = std::make_shared<ClipSet>();
    Json root = document ? document->Root() : Json();
    bool single = root.Size() > 0 && !root[0].IsObject();
    for (size_t i = 0; i < (single ? 1 : root.Size()) && fault.empty(); ++i) {
        State& state = set->states.emplace_back();
        if (!single) state.name = root.At(i).name;
        ReadClip(state, single ? root : root[i], fault);
    }
    if (fault.empty()) return set;
    if (problem) *problem = fault;
    return nullptr;
}

std::shared_ptr<const ClipSet> ClipSet::Load(const std::string& textOrPath, const Node& user) {
    static PerRun<AssetCache<std::shared_ptr<const ClipSet>>> known;
    if (auto found = known->Find(textOrPath)) return *found;
    bool text = textOrPath.starts_with('{');
    AssetRef asset = text ? nullptr : Assets::Instance().Find(textOrPath, AssetKind::Animator);
    std::string problem = "there is no such animation";
    auto set = text || asset ? Read(text ? textOrPath : asset->First(), &problem) : nullptr;
    if (!set) Log::Error("{}{}: {}", user.Path(), text ? "" : " wants " + textOrPath, problem);
    if (set || text) known->Keep(textOrPath, set);
    return set;
}
