#include "engine/motion/Figure.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Screen.h"

COMPONENT(Figure)
COLUMNS(Figure, skeleton, skin, animation, speed, color, taps)

void Figure::Created() {
    const std::string named = skin;   // by the template; without it, SetSkeleton takes the default one
    if (!bones && !skeleton.empty()) SetSkeleton(skeleton);
    if (bones && !bones->FindSkin(named)) Log::Error("{}: {} has no skin \"{}\"", Owner().Path(), skeleton, named);
    if (bones && !animation.empty() && !tracks[0].animation && !Play(animation))
        Log::Error("{}: {} has no animation \"{}\"", Owner().Path(), skeleton, animation);
}

bool Figure::SetSkeleton(const std::string& path) {
    auto loaded = Skeleton::Load(path);
    if (!loaded) return false;
    skeleton = path;
    SetSkeleton(std::move(loaded));
    return true;
}

void Figure::SetSkeleton(std::shared_ptr<const Skeleton> value) {
    for (Track& track : tracks) Drop(track);
    bones = std::move(value);
    worn = nullptr;
    mixTime = 0;
    slots.assign(bones ? bones->slots.size() : 0, {});
    if (bones && !SetSkin(skin)) SetSkin("default");
}

// ---- Animations

int Figure::Play(const std::string& name, int track, bool loop, float mix) { return Set(name, track, loop, mix, {}); }

int Figure::PlayOnce(const std::string& name, std::function<void()> end, int track, float mix) {
    return Set(name, track, false, mix, std::move(end));
}

int Figure::Set(const std::string& name, int index, bool loop, float mix, std::function<void()> end) {
    const Skeleton::Animation* found = bones && index >= 0 && index < 2 ? bones->FindAnimation(name) : nullptr;
    if (!found) {
        if (end) Animations::Instance().Raise(std::move(end), Clock::Instance().Frame() + 1);
        return 0;
    }
    static PerRun<int> ids;
    MixFromHere(mix);
    Track& track = tracks[index];
    Drop(track);
    track = {found, {name, ++*ids, index, loop}, 0, false, std::move(end)};
    Raise(&Figure::PlayStarted, track.entry);
    return track.entry.id;
}

void Figure::Clear(int index, float mix) {
    if (!Playing(index)) return;
    MixFromHere(mix);
    Drop(tracks[index]);
}

void Figure::ClearAll() {
    for (Track& track : tracks) Drop(track);
    mixTime = 0;
}

void Figure::Drop(Track& track) {
    if (!track.animation) return;
    Track left = std::exchange(track, {});
    posed = false;
    Raise(&Figure::PlayEnded, left.entry);
    if (left.end) Animations::Instance().Raise(std::move(left.end));
}

void Figure::Raise(Event event, const FigureEntry& entry) {
    Animations::Instance().Raise([self = Ref<Figure>(this), event, entry] {
        if (Figure* figure = self.Get()) (figure->*event)(entry);
    });
}

void Figure::MixFromHere(float seconds) {
    // A figure that is frozen or plays nothing has no pose to mix from.
    bool mixes = seconds > 0 && speed != 0 && (tracks[0].animation || tracks[1].animation);
    if (mixes) {
        Pose();
        mixFrom = values;
    }
    mixTime = mixes ? seconds : 0;
    mixed = 0;
    posed = false;
}

const FigureEntry* Figure::Playing(int track) const { return track >= 0 && track < 2 && tracks[track].animation ? &tracks[track].entry : nullptr; }
float Figure::Time(int track) const { return Playing(track) ? tracks[track].time : 0; }

void Figure::SetTime(float seconds, int track) {
    if (!Playing(track)) return;
    tracks[track].time = std::clamp(seconds, 0.0f, tracks[track].animation->length);
    posed = false;
}

float Figure::LengthOf(const std::string& name) const {
    const Skeleton::Animation* found = bones ? bones->FindAnimation(name) : nullptr;
    return found ? found->length : 0;
}

void Figure::Animate() {
    float delta = Clock::Instance().Delta() * speed;
    if (delta <= 0) return;
    if (mixTime > 0 && (mixed += delta) >= mixTime) mixTime = 0;
    for (Track& track : tracks) {
        if (!track.animation) continue;
        float length = track.animation->length;
        track.time += delta;
        if (track.time < length) continue;
        track.time = track.entry.loop && length > 0 ? std::fmod(track.time, length) : length;
        // An animation that has no length or isn't repeated completes only once.
        if (std::exchange(track.completed, true) && (!track.entry.loop || length <= 0)) continue;
        Raise(&Figure::PlayCompleted, track.entry);
        if (track.end) Animations::Instance().Raise(std::exchange(track.end, {}));
    }
    posed = false;
}

// ---- Looks

bool Figure::SetSkin(const std::string& name) {
    const Skeleton::Skin* found = bones ? bones->FindSkin(name) : nullptr;
    if (!found) return false;
    skin = name;
    worn = found;
    posed = false;
    slots.assign(bones->slots.size(), {});
    for (size_t i = 0; i < slots.size(); ++i) {
        const std::string& picture = found->places[i].picture;
        if (picture.empty()) continue;
        // It may come later, when the figure already has another skin, or another picture or none in this slot.
        slots[i].awaits = true;
        Atlases::Instance().Find(picture, [self = Ref<Figure>(this), i, found](SpriteRef sprite) {
            if (!self || self->worn != found || !std::exchange(self->slots[i].awaits, false)) return;
            self->slots[i].picture = std::move(sprite);
            self->posed = false;
        });
    }
    return true;
}

void Figure::SetPicture(std::string_view slot, SpriteRef picture) {
    if (!bones) return;   // if its skeleton couldn't be loaded, that was logged
    int index = bones->FindSlot(slot);
    if (index < 0) return Log::Error("{}: {} has no slot \"{}\"", Owner().Path(), skeleton, slot);
    slots[index].picture = std::move(picture);
    slots[index].awaits = false;
    posed = false;
}

void Figure::SetSlotTint(std::string_view slot, Color tint) {
    if (!bones) return;
    int index = bones->FindSlot(slot);
    if (index < 0) return Log::Error("{}: {} has no slot \"{}\"", Owner().Path(), skeleton, slot);
    slots[index].tint = tint;
}

void Figure::DressLike(const Figure& as) {
    if (bones != as.bones) SetSkeleton(as.bones);
    skeleton = as.skeleton;
    SetSkin(as.skin);   // also gets pictures that haven't been loaded yet
    slots = as.slots;
    posed = false;
}

void Figure::WaitForPictures() {
    for (Slot& slot : slots)
        if (slot.picture && slot.picture->page && !slot.picture->page->Ready()) slot.picture->page->Wait();
}

void Figure::Copied(const Component& source) {
    auto& from = static_cast<const Figure&>(source);
    DressLike(from);
    for (int i = 0; i < 2; ++i) {
        tracks[i] = from.tracks[i];
        tracks[i].end = {};
    }
}

void Figure::Destroyed() {
    for (Track& track : tracks)
        if (track.end) Animations::Instance().Raise(std::exchange(track.end, {}));
}

// ---- Drawing

void Figure::Pose() const {
    if (posed) return;
    posed = true;
    pieces.clear();
    extent = {};
    if (!bones) return;

    values.resize(bones->bones.size() * Skeleton::valueCount);
    for (size_t i = 0; i < values.size(); ++i) values[i] = i % Skeleton::valueCount >= Skeleton::ScaleX;
    uint64_t shown = ~0ull;
    for (const Track& track : tracks) {
        if (!track.animation) continue;
        shown &= track.animation->slots;
        for (const Skeleton::Track& each : track.animation->tracks) values[each.value] = each.curve.At(track.time);
    }
    if (mixTime > 0) {
        float part = mixed / mixTime;
        for (size_t i = 0; i < values.size(); ++i) values[i] = mixFrom[i] + (values[i] - mixFrom[i]) * part;
    }

    std::vector<Matrix> places(bones->bones.size());
    for (size_t i = 0; i < places.size(); ++i) {
        const Skeleton::Bone& bone = bones->bones[i];
        const float* value = &values[i * Skeleton::valueCount];
        Matrix own = Matrix::Placed(bone.at + Vec2{value[Skeleton::X], value[Skeleton::Y]}, bone.turn + value[Skeleton::Turn],
                                    {value[Skeleton::ScaleX], value[Skeleton::ScaleY]});
        places[i] = bone.parent < 0 ? own : places[bone.parent] * own;
    }
    for (size_t i = 0; i < slots.size(); ++i) {
        const SpriteRef& picture = slots[i].picture;
        if (!picture || !(shown >> i & 1)) continue;
        const Matrix& place = places[bones->slots[i].bone];
        Vec2 low = (worn ? worn->places[i].at : Vec2{}) - picture->size * picture->pivot;
        Vec2 high = low + picture->size;
        Piece piece{static_cast<int>(i), {place(low), place({high.x, low.y}), place(high), place({low.x, high.y})}};
        if (pieces.empty()) extent = {piece.corners[0], piece.corners[0]};
        for (Vec2 corner : piece.corners) extent.Include(corner);
        pieces.push_back(piece);
    }
}

void Figure::Build(Batches& batches, const Matrix& toPixels, Color tint) {
    Pose();
    // Figures aren't drawn in parts while the worker still reads some of their pictures. The window's first picture waits for them.
    auto awaited = [this](const Piece& piece) {
        const auto& page = slots[piece.slot].picture->page;
        return page && !page->Ready();
    };
    if (Screen::Instance().Shown() && std::ranges::any_of(pieces, awaited)) return;
    Rect covered = toPixels.MapBounds(extent);
    Page* page = nullptr;
    for (const Piece& piece : pieces) {
        const Slot& slot = slots[piece.slot];
        if (slot.picture->page.get() != page) batches.OpenRun(page = slot.picture->page.get(), covered);
        Vec2 corners[4];
        for (int i = 0; i < 4; ++i) corners[i] = toPixels(piece.corners[i]);
        batches.Quad(page, corners, slot.picture->area, slot.tint * tint);
    }
}

Rect Figure::Bounds() const {
    Pose();
    return extent;
}

bool Figure::Hit(Vec2 point) const { return (Owner().Rect().Empty() ? Bounds() : Owner().Rect()).Contains(point); }
