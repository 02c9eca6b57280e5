/*
 * Plays a scripted sequence of pictures under a moving camera. Prepare reads the script and makes
 * the pictures, still inactive; Play resets the time and shows the first. Step then moves and
 * scales the shown picture and changes to the next one when its time comes, which destroys the old
 * one. So playing again needs new pictures.
 */
#include "engine/ui/Film.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/Assets.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Template.h"

COMPONENT(Film)
COLUMNS(Film, script)

bool Film::Prepare() {
    AssetRef file = Assets::Instance().Find(script, AssetKind::Text);
    std::string problem = "there is no such script";
    auto read = file ? JsonDocument::Parse(file->First(), &problem) : std::nullopt;
    if (!read) {
        Log::Error("Film {}: {}", script, problem);
        return false;
    }
    auto frame = [](Json place) {
        auto number = [&](int index, float otherwise) { return static_cast<float>(place[index].Number(otherwise)); };
        return Frame{{number(0, 0), number(1, 0)}, number(2, 1)};
    };
    length = static_cast<float>((*read)["length"].Number());
    for (Json shot : (*read)["shots"]) {
        Node* picture = Templates::Instance().Make(std::string(shot["picture"].Text()), &Owner());
        if (!picture) return false;
        picture->SetActive(false);
        shots.push_back({static_cast<float>(shot["from"].Number()), static_cast<float>(shot["to"].Number()), frame(shot["start"]),
                         frame(shot["end"]), picture});
    }
    return !shots.empty();
}

void Film::Play() {
    // Nothing was prepared, and Show would reach past the end of the list.
    if (shots.empty()) return;
    playing = true;
    time = 0;
    Show(0);
}

void Film::Show(size_t shot) {
    shown = shot;
    if (Ref<Node> picture = shots[shot].picture) picture->SetActive(true);
}

void Film::Step() {
    if (!playing) return;
    time += Clock::Instance().Delta();
    // Relies on shots being in order of their start. At most one change happens in a step, so
    // after a long frame the film catches up shot by shot.
    if (size_t next = shown + 1; next < shots.size() && time >= shots[next].from) {
        // Must come before the old picture is destroyed, since it captures it. If the old shot
        // lasts to 7.4 and the next starts at 6.4, the fade takes about 1 second; without overlap
        // it is a plain cut.
        FadeOver(shots[shown].to - time);
        if (Ref<Node> before = shots[shown].picture) before->Destroy();
        Show(next);
    }
    const Shot& shot = shots[shown];
    if (Ref<Node> picture = shot.picture) {
        // From 2 to 6, time 3 gives 0.25. After its end a shot rests in its last frame.
        float part = std::clamp((time - shot.from) / std::max(shot.to - shot.from, 0.01f), 0.0f, 1.0f);
        picture->SetAnchored(Lerp(shot.start.at, shot.end.at, part));
        picture->SetScale(std::lerp(shot.start.zoom, shot.end.zoom, part));
    }
    playing = time < length;
}

// Fades what is seen now over the next shot as one flat picture: fading each part would show legs through skirts.
void Film::FadeOver(float seconds) {
    if (seconds <= 0) return;
    Vec2 size = Screen::Instance().Size();
    Node& flat = Owner().Make("Before");
    // Taken while the new node is still empty; the texture that will cover the scene is added only
    // afterwards.
    Pixels before = Screen::Instance().Picture(Owner(), static_cast<int>(size.x), static_cast<int>(size.y));
    flat.SetAnchors({0, 0}, {1, 1});
    Texture& texture = flat.Add<Texture>();
    texture.SetPixels(std::move(before));
    Tween::Fade(texture, 0, seconds).Ease(Ease::Linear).OnComplete([gone = Ref<Node>(flat)] {
        if (gone) gone->Destroy();
    });
}
