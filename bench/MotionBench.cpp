/*
 * Times what moves by itself: skeleton figures that walk, and tweens. The skeleton is written as
 * JSON text and read by the engine's own parser, so no game content is needed.
 */
#include "bench/Bench.h"

#include "engine/Engine.h"
#include "engine/core/Scene.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"

namespace {

constexpr float frame = 1 / 60.0f;

// A skeleton like that of the player's character: 8 limbs on a root, 19 pictures.
std::shared_ptr<const Skeleton> Walker() {
    std::string bones = R"(["root"])", slots, walk = R"("time":0.6)";
    for (int i = 0; i < 8; ++i) {
        bones += fmt::format(R"(,["b{0}","root",{0},50])", i);
        // Pairs of time and angle: 22 at 0.15 s, -18 at 0.45 s. The last pair equals the first, so
        // the walk repeats without a jump.
        walk += fmt::format(R"(,"b{}.r":[0,0,0.15,22,0.45,-18,0.6,0])", i);
    }
    // 19 pictures on 8 limbs: the first three limbs get three each, the other five two.
    for (int i = 0; i < 19; ++i) slots += fmt::format(R"({}["s{}","b{}"])", i ? "," : "", i, i % 8);
    return Skeleton::Read(fmt::format(R"({{"bones":[{}],"slots":[{}],"skins":{{"default":{{}}}},"animations":{{"walk":{{{}}}}}}})", bones, slots, walk));
}

const Bench figures("8 walking figures, one frame, not drawn", 0.1, [](benchmark::State& state) {
    Engine engine({.window = false, .sound = false});
    auto picture = std::make_shared<Sprite>();
    picture->page = std::make_shared<Page>(Pixels(8, 8));
    picture->size = {60, 60};
    Node& canvas = Scene::Instance().Make("Canvas");
    canvas.Add<Canvas>();
    auto skeleton = Walker();
    for (int i = 0; i < 8; ++i) {
        Node& node = canvas.Make("Figure");
        node.SetAnchored({static_cast<float>(i * 150 - 525), 0});
        Figure& figure = node.Add<Figure>();
        figure.SetSkeleton(skeleton);
        // The skeleton's skin is empty, so each slot is given its picture by name. All share one
        // sprite.
        for (const Skeleton::Slot& slot : skeleton->slots) figure.SetPicture(slot.name, picture);
        figure.Play("walk");
    }
    Batches batches;
    for (auto _ : state) {
        engine.Frame(frame);
        Screen::Instance().Build(batches);
    }
});

const Bench tweens("2,000 tweens, one frame", 0.1, [](benchmark::State& state) {
    Engine engine({.window = false, .sound = false});
    // A million seconds, more than eleven days, so no tween ends during the measurement.
    for (int i = 0; i < 2000; ++i) Tween::Move(Scene::Instance().Make("Moved"), {100, 100}, 1e6f);
    for (auto _ : state) engine.Frame(frame);
});

}  // namespace
