#include "engine/motion/ClipPlayer.h"

#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Image.h"
#include "engine/motion/Animations.h"

namespace {

float Read(Node& node, ClipSet::Property property) {
    Graphic* graphic = property >= ClipSet::Red && property <= ClipSet::Blue ? node.Get<Graphic>() : nullptr;
    Color tint = graphic ? graphic->Tint() : Color();
    switch (property) {
    case ClipSet::X: case ClipSet::Dx: return node.Anchored().x;
    case ClipSet::Y: case ClipSet::Dy: return node.Anchored().y;
    case ClipSet::Turn: return node.Rotation();
    case ClipSet::ScaleX: return node.Scale().x;
    case ClipSet::ScaleY: return node.Scale().y;
    case ClipSet::Width: return node.Size().x;
    case ClipSet::Height: return node.Size().y;
    case ClipSet::Red: return tint.r;
    case ClipSet::Green: return tint.g;
    case ClipSet::Blue: return tint.b;
    case ClipSet::Alpha: return node.GetOrAdd<CanvasGroup>().Alpha;
    case ClipSet::Active: return node.Active();
    case ClipSet::Sprite: return 0;
    }
    return 0;
}

void Write(Node& node, ClipSet::Property property, float value) {
    Vec2 at = node.Anchored(), scale = node.Scale();
    switch (property) {
    case ClipSet::X: case ClipSet::Dx: return node.SetAnchored({value, at.y});
    case ClipSet::Y: case ClipSet::Dy: return node.SetAnchored({at.x, value});
    case ClipSet::Turn: return node.SetRotation(value);
    case ClipSet::ScaleX: return node.SetScale(Vec2{value, scale.y});
    case ClipSet::ScaleY: return node.SetScale(Vec2{scale.x, value});
    case ClipSet::Width: return node.SetWidth(value);
    case ClipSet::Height: return node.SetHeight(value);
    case ClipSet::Red: case ClipSet::Green: case ClipSet::Blue:
        if (auto* graphic = node.Get<Graphic>()) {
            Color tint = graphic->Tint();
            (property == ClipSet::Red ? tint.r : property == ClipSet::Green ? tint.g : tint.b) = value;
            graphic->SetTint(tint);
        }
        return;
    case ClipSet::Alpha: node.GetOrAdd<CanvasGroup>().Alpha = value; return;
    case ClipSet::Active: return node.SetActive(value != 0);
    case ClipSet::Sprite: return;
    }
}

void WriteSprite(Node& node, const std::string& name) {
    Image* image = node.Get<Image>();
    if (image && image->SpriteName() != name) image->SetSprite(name);
}

}  // namespace

void ClipPlayer::Start(Node& node, std::shared_ptr<const ClipSet> from, const ClipSet::State* next, float start) {
    for (const Moved& each : std::exchange(moved, {})) {
        if (!each.node) continue;
        if (each.track->property == ClipSet::Sprite) WriteSprite(*each.node, each.spriteBefore);
        else Write(*each.node, each.track->property, each.before);
    }
    root = node;
    set = std::move(from);
    clip = next;
    time = start;
    if (!clip) return;
    for (const ClipSet::Track& track : clip->tracks) {
        Node* found = node.Find(track.path);
        if (!found) {
            Log::Error("{}: animation \"{}\" moves \"{}\", which is missing", node.Path(), clip->name, track.path);
            continue;
        }
        Image* image = track.property == ClipSet::Sprite ? found->Get<Image>() : nullptr;
        moved.push_back({found, &track, Read(*found, track.property), image ? image->SpriteName() : ""});
    }
    Show();
}

void ClipPlayer::Show() {
    double length = clip->length;
    auto now = static_cast<float>(clip->loop && length > 0 ? std::fmod(time, length) : std::min(time, length));
    // By index: activating a node can restart this player.
    for (size_t i = 0; i < moved.size(); ++i) {
        Moved& each = moved[i];
        if (!each.node) continue;
        float value = each.track->curve.At(now);
        ClipSet::Property property = each.track->property;
        if (property == ClipSet::Sprite) WriteSprite(*each.node, clip->sprites[static_cast<size_t>(value)]);
        else Write(*each.node, property, property == ClipSet::Dx || property == ClipSet::Dy ? each.before + value : value);
    }
}

bool ClipPlayer::Advance(double seconds) {
    if (Done() || seconds <= 0) return false;
    double before = time, length = clip->length;
    const ClipSet::State* playing = clip;
    time += seconds;
    RaiseEvents(before);
    Show();
    return playing == clip && (length <= 0 || std::floor(time / length) > std::floor(before / length));
}

void ClipPlayer::RaiseEvents(double before) {
    for (const auto& [at, event] : clip->events) {
        auto passed = [this, at = at](double now) {   // how often the event has come by then
            return now < at ? 0 : clip->loop && clip->length > 0 ? std::floor((now - at) / clip->length) + 1 : 1;
        };
        if (passed(time) <= (before > 0 ? passed(before) : 0)) continue;
        Animations::Instance().Raise([node = root, event = event] {
            if (!node) return;
            for (ClipListener* listener : node->GetAll<ClipListener>()) listener->OnClipEvent(event);
        });
    }
}
