/*
 * Turns the JSON of a skeleton into lists that refer to each other by index, and finds entries in
 * them by name. Load asks its cache first, then hands the asset's text to Read, which parses it
 * and runs a Reader over it. The order of reading matters: slots name bones, and skins and
 * animations name slots. The first fault ends the reading; its text passes up through `problem`,
 * and the caller gets null instead of a half-filled skeleton.
 */
#include "engine/motion/Skeleton.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/PerRun.h"
#include "engine/data/Assets.h"

namespace {

// Gives the first match, so of two equal names the later one is never found.
template <class List>
int IndexOf(const List& list, std::string_view name) {
    auto found = std::find_if(list.begin(), list.end(), [name](const auto& each) { return each.name == name; });
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

template <class List>
auto Pick(const List& list, std::string_view name) {
    int index = IndexOf(list, name);
    return index < 0 ? nullptr : &list[index];
}

float Number(Json value) { return static_cast<float>(value.Number()); }

class Reader {
public:
    explicit Reader(Json json) : json(json), atlas(json["atlas"].Text()) {}

    bool Read(Skeleton& into) {
        skeleton = &into;
        for (Json bone : json["bones"]) {
            int parent = IndexOf(into.bones, bone[1].Text());
            // Only the bones read so far are searched, so a parent has a lower index than its
            // child. An entry with nothing but a name is a root.
            if (parent < 0 && bone.Size() > 1) return Fail("the parent of bone \"{}\" is missing or comes after it", bone[0].Text());
            into.bones.push_back({std::string(bone[0].Text()), parent, {Number(bone[2]), Number(bone[3])}, Number(bone[4])});
        }
        for (Json slot : json["slots"]) {
            int bone = IndexOf(into.bones, slot[1].Text());
            if (bone < 0) return Fail("slot \"{}\" names an unknown bone", slot[0].Text());
            into.slots.push_back({std::string(slot[0].Text()), bone});
        }
        // Sets of slots are the bits of a uint64_t. This has to be checked before skins and
        // animations are read, as they shift by a slot's index.
        if (into.bones.empty() || into.slots.size() > 64) return Fail("a skeleton needs at least one bone, and at most 64 slots");
        Json skins = json["skins"], animations = json["animations"];
        for (size_t i = 0; i < skins.Size(); ++i)
            if (!ReadSkin(skins.At(i).name, skins.At(i).value)) return false;
        for (size_t i = 0; i < animations.Size(); ++i) {
            Skeleton::Animation& made = into.animations.emplace_back();
            made.name = animations.At(i).name;
            // Add reads parts from the JSON and not from `animations`, so an animation, unlike a
            // skin, may build on one that comes after it.
            if (!Add(made, made.name, 0)) return false;
        }
        return true;
    }

    std::string problem;

private:
    template <class... Args>
    bool Fail(fmt::format_string<Args...> pattern, Args&&... args) {
        problem = fmt::format(pattern, std::forward<Args>(args)...);
        return false;
    }

    bool ReadSkin(std::string_view name, Json places) {
        Skeleton::Skin skin{std::string(name), std::vector<Skeleton::Place>(skeleton->slots.size())};
        for (Json part : places["plus"]) {
            const Skeleton::Skin* other = skeleton->FindSkin(part.Text());
            if (!other) return Fail("skin \"{}\" is built on \"{}\", which is missing or comes after it", name, part.Text());
            // Copies only what the other skin sets, so places from earlier parts survive where it
            // sets nothing.
            for (size_t i = 0; i < skin.places.size(); ++i)
                if (other->fills >> i & 1) skin.places[i] = other->places[i];
            skin.fills |= other->fills;
        }
        for (size_t i = 0; i < places.Size(); ++i) {
            auto [slot, place] = places.At(i);
            if (slot == "plus") continue;
            int index = IndexOf(skeleton->slots, slot);
            if (index < 0) return Fail("skin \"{}\" fills the unknown slot \"{}\"", name, slot);
            std::string picture(place[2].Text());
            // With the atlas "Character/doll", "arm_picture" becomes "Character/doll:arm_picture".
            // An empty name stays empty, but its slot still counts as filled.
            if (!picture.empty() && picture.find(':') == picture.npos) picture = atlas + ":" + picture;
            skin.fills |= 1ull << index;
            skin.places[index] = {{Number(place[0]), Number(place[1])}, std::move(picture)};
        }
        skeleton->skins.push_back(std::move(skin));
        return true;
    }

    // Adds an animation of the file to `into`, where it replaces tracks that move the same thing.
    bool Add(Skeleton::Animation& into, std::string_view name, int depth) {
        Json source = json["animations"][name];
        // The depth limit ends the recursion of an animation that is built on itself. It also
        // refuses chains of more than eight steps.
        if (!source || depth > 8) return Fail("animation \"{}\" is built on \"{}\", which is missing or built on itself", into.name, name);
        // Parts come first, wherever "plus" stands in the object, so that the animation's own
        // tracks replace theirs.
        for (Json part : source["plus"])
            if (!Add(into, part.Text(), depth + 1)) return false;
        float length = Number(source["time"]);
        for (size_t i = 0; i < source.Size(); ++i) {
            auto [key, value] = source.At(i);
            if (key == "plus" || key == "time") continue;
            if (key == "hide" || key == "only") {
                uint64_t named = 0;
                for (Json slot : value) {
                    int index = IndexOf(skeleton->slots, slot.Text());
                    if (index < 0) return Fail("animation \"{}\" names the unknown slot \"{}\"", name, slot.Text());
                    named |= 1ull << index;
                }
                // Bits are only taken away, so a slot that a part hides stays hidden. For slot 1,
                // "hide" clears bit 1 and "only" clears the others.
                into.slots &= key == "only" ? named : ~named;
            } else if (!AddTrack(into, key, value, length)) {
                return Fail("animation \"{}\" has an invalid key: \"{}\"", name, key);
            }
        }
        into.length = std::max(into.length, length);
        return true;
    }

    bool AddTrack(Skeleton::Animation& into, std::string_view key, Json value, float& length) {
        static constexpr std::string_view names[] = {"x", "y", "r", "sx", "sy"};
        // Splits at the last dot: "arm.r" gives the bone "arm" and the kind "r". Without a dot the
        // kind is empty, and the key is refused below.
        size_t dot = std::min(key.rfind('.'), key.size());
        int bone = IndexOf(skeleton->bones, key.substr(0, dot));
        auto kind = std::find(std::begin(names), std::end(names), key.substr(std::min(dot + 1, key.size())));
        if (bone < 0 || kind == std::end(names) || value.Size() < 2 || value.Size() % 2) return false;
        // `names` has to keep the order of Skeleton::Value. Turn is 2, so "r" on bone 3 gives 3 *
        // 5 + 2 = 17.
        Skeleton::Track track{bone * Skeleton::valueCount + static_cast<int>(kind - names), {}};
        for (size_t i = 0; i < value.Size(); i += 2) track.curve.Add(Number(value[i]), Number(value[i + 1]));
        length = std::max(length, track.curve.End());
        track.curve.Smooth(length);
        // Keeps one track for each value: a "serve" built on "idle" and then "hold" takes arm.r
        // from "hold".
        std::erase_if(into.tracks, [&](const Skeleton::Track& each) { return each.value == track.value; });
        into.tracks.push_back(std::move(track));
        return true;
    }

    Json json;
    std::string atlas;
    Skeleton* skeleton = nullptr;
};

}  // namespace

std::shared_ptr<const Skeleton> Skeleton::Read(std::string_view text, std::string* problem) {
    std::string fault;
    auto skeleton = std::make_shared<Skeleton>();
    if (auto document = JsonDocument::Parse(text, &fault)) {
        Reader reader(document->Root());
        if (reader.Read(*skeleton)) return skeleton;
        fault = reader.problem;
    }
    if (problem) *problem = fault;
    return nullptr;
}

std::shared_ptr<const Skeleton> Skeleton::Load(const std::string& path) {
    static PerRun<AssetCache<std::shared_ptr<const Skeleton>>> known;
    if (auto found = known->Find(path)) return *found;
    AssetRef asset = Assets::Instance().Find(path, AssetKind::Skeleton);
    std::string problem = "there is no such skeleton";
    auto skeleton = asset ? Read(asset->First(), &problem) : nullptr;
    // Failures aren't kept, so the next call with this path searches and logs again.
    if (!skeleton) {
        Log::Error("Skeleton {}: {}", path, problem);
        return nullptr;
    }
    return known->Keep(path, skeleton);
}

int Skeleton::FindSlot(std::string_view name) const { return IndexOf(slots, name); }
// The pointers lead into the skeleton's own lists, so they are valid only as long as it lives.
const Skeleton::Skin* Skeleton::FindSkin(std::string_view name) const { return Pick(skins, name); }
const Skeleton::Animation* Skeleton::FindAnimation(std::string_view name) const { return Pick(animations, name); }
