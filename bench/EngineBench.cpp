/*
 * Times the engine by itself, without game content: sprites and labels that change, idle nodes,
 * wrapped text and routines. Each Bench registers its function at program start. The function
 * builds an Engine and a scene first, and only the loop over `state` is timed. The Engine has to
 * come before any use of Scene, Screen or Templates, because its constructor clears the storage of
 * the last run and throws if another engine still lives. That is why it is the first member or
 * first local everywhere here.
 */
#include "bench/Bench.h"

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Scene.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"

namespace {

constexpr float frame = 1 / 60.0f;

// Moves its node by `speed` units a second and turns round past the edges. With frames of equal
// length, one step back undoes the overshoot: at 60 units a second, x goes from 599.5 to 600.5,
// turns, and is at 599.5 again. A shorter frame after the turn could leave it outside, where it
// would turn again.
struct Mover : Component {
    Vec2 speed;
    void Step() override {
        Vec2 at = Owner().Anchored() + speed * Clock::Instance().Delta();
        if (std::abs(at.x) > 600) speed.x = -speed.x;
        if (std::abs(at.y) > 340) speed.y = -speed.y;
        Owner().SetAnchored(at);
    }
};

// 2,000 sprites of 48 x 48 that all move, and 200 labels that change in each frame.
struct Crowd {
    Engine engine;
    Batches batches;
    std::vector<Label*> labels;
    int texts = 0;

    explicit Crowd(bool smooth) : engine({.window = false, .smooth = smooth, .sound = false}) {
        Pixels picture(48, 48);
        // Every fourth byte is the alpha, kept opaque; the others wrap at 256 and give a pattern.
        for (size_t i = 0; i < picture.rgba.size(); ++i) picture.rgba[i] = static_cast<uint8_t>(i % 4 == 3 ? 255 : i);
        Atlases::Instance().Add("Crowd", Atlas::Read(R"({"sprites":{"one":[0,0,0,48,48]}})", {std::make_shared<Page>(picture)}));
        Node& canvas = Scene::Instance().Make("Canvas");
        canvas.Add<Canvas>();
        for (int i = 0; i < 2000; ++i) {
            Node& node = canvas.Make("Sprite");
            node.SetSize({48, 48});
            // Spreads the sprites without chance, so each run has the same scene. Sprite 100 gets
            // x = 3700 % 1200 - 600 = -500 and y = 6100 % 680 - 340 = 320. The pair repeats only
            // after 20,400 sprites, so no two start at the same place.
            node.SetAnchored({static_cast<float>(i * 37 % 1200 - 600), static_cast<float>(i * 61 % 680 - 340)});
            node.Add<Image>().SetSprite("Crowd:one");
            node.Add<Mover>().speed = {static_cast<float>(i % 90 + 10), static_cast<float>(i % 70 + 10)};
        }
        for (int i = 0; i < 200; ++i) {
            Node& node = canvas.Make("Label");
            node.SetAnchored({static_cast<float>(i % 10 * 120 - 600), static_cast<float>(i / 10 * 35 - 340)});
            labels.push_back(&node.Add<Label>());
        }
        // Gives the labels their first texts, so that the picture below has digits to make glyphs
        // for.
        Step();
        Screen::Instance().Picture();   // not measured: the first picture also makes the glyphs and loads the graphics device
    }

    void Step() {
        // The count runs on over all labels and frames, so no label is given the text it already
        // has, which might cost nothing.
        for (Label* label : labels) label->SetText(std::to_string(1'000'000 + texts++));
        engine.Frame(frame);
    }
};

const Bench undrawn("2,000 sprites and 200 labels, one frame, not drawn", 0.3, [](benchmark::State& state) {
    Crowd crowd(false);
    for (auto _ : state) {
        crowd.Step();
        Screen::Instance().Build(crowd.batches);
    }
});

const Bench software("the same, drawn by the software renderer at 1334 x 750", 20, [](benchmark::State& state) {
    Crowd crowd(false);
    for (auto _ : state) {
        crowd.Step();
        benchmark::DoNotOptimize(Screen::Instance().Picture());
    }
});

// 100 groups with 99 children each: 100 + 9,900 = 10,000 nodes.
void MakeIdle(Node& parent) {
    for (int i = 0; i < 100; ++i) {
        Node& group = parent.Make("Group");
        for (int k = 0; k < 99; ++k) group.Make("Idle").Add<Image>();
    }
}

const Bench idle("10,000 idle nodes, one frame", 0.001, [](benchmark::State& state) {
    Engine engine({.window = false, .sound = false});
    MakeIdle(Scene::Instance().Make("Root"));
    engine.Frame(frame);
    for (auto _ : state) engine.Frame(frame);
});

const Bench changing("10,000 idle nodes, a frame that adds and removes one", 0.1, [](benchmark::State& state) {
    Engine engine({.window = false, .sound = false});
    Node& root = Scene::Instance().Make("Root");
    root.Add<Canvas>();
    root.Make("Hidden").SetActive(false);
    MakeIdle(root);
    Batches batches;
    engine.Frame(frame);
    for (auto _ : state) {
        root.Make("New").Destroy();
        engine.Frame(frame);
        Screen::Instance().HitsAt({-1, -1});
    }
});

// 100 rows with two wrapped labels each, in a column as high as its content.
struct Chat {
    // The order of these three members matters: Make needs a running engine, and the labels are
    // looked up in the finished list.
    Engine engine{{.window = false, .sound = false}};
    Node& list = Make();
    std::vector<Label*> labels = list.GetAllBelow<Label>();

    Chat() { Write(0); }
    static Node& Make() {
        std::string rows;
        for (int i = 0; i < 100; ++i)
            rows += "<row fit='height' stretch='width'><label wrap='1' fit='height'/><label wrap='1' fit='height'/></row>";
        Templates::Instance().Add("List", "<column size='600 0' fit='height' stretch='width'>" + rows + "</column>");
        return *Templates::Instance().Make("List");
    }
    void Write(int round) {
        // `round` is a copy that counts on from label to label. Write(0) numbers them 0 to 199 and
        // Write(1) 1 to 200, so each text differs from the last one.
        for (Label* label : labels) label->SetText("A line that is long enough to be wrapped " + std::to_string(round++));
    }
};

const Bench widened("100 rows with 200 wrapped labels laid out, texts known", 0.1, [](benchmark::State& state) {
    Chat chat;
    float width = 600;
    for (auto _ : state) {
        // Swaps between 610 and 600, so the width is a new one in each round.
        chat.list.SetWidth(width = 1210 - width);
        Layout::Now();
    }
});

const Bench rewritten("the same with new texts", 0.25, [](benchmark::State& state) {
    Chat chat;
    int round = 0;
    for (auto _ : state) {
        chat.Write(++round);
        Layout::Now();
    }
});

struct Waiter : Component {
    // About 30 years, so none of these routines ends while it is measured.
    Routine Wait() { co_await Seconds(1e9f); }
    Routine Walk() {
        for (;;) co_await NextFrame();
    }
};

void Routines1000(benchmark::State& state, bool walking) {
    Engine engine({.window = false, .sound = false});
    Waiter& waiter = Scene::Instance().Make("Host").Add<Waiter>();
    for (int i = 0; i < 1000; ++i) waiter.Run(walking ? waiter.Walk() : waiter.Wait());
    engine.Frame(frame);
    for (auto _ : state) engine.Frame(frame);
}
const Bench waiting("1,000 waiting routines, one frame", 0.001, [](benchmark::State& state) { Routines1000(state, false); });
const Bench walking("1,000 routines that run every frame", 0.05, [](benchmark::State& state) { Routines1000(state, true); });

}  // namespace
