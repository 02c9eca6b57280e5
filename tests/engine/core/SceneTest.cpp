/*
 * Checks the life of nodes and components: the order of their hooks, what destruction leaves
 * behind, managers, rectangles and look-ups. HookRecorder writes each hook as a line into the list
 * of the running test, and may then call a function that changes the tree from within that hook.
 * Recorded empties the list as it returns it, so each expectation covers one phase.
 */
#include "engine/Engine.h"
#include "engine/core/Manager.h"

#include <gtest/gtest.h>

namespace {

// The list of the running test, set by SetUp; a recorder needs it from its first hook on.
std::vector<std::string>* lines = nullptr;

struct HookRecorder : Component {
    std::string name;
    std::function<void(HookRecorder&, const std::string&)> onHook;
    void Record(const std::string& what) {
        lines->push_back(name + " " + what);
        // The line is written first, so that hooks set off by this call are listed after the one
        // that caused them.
        if (onHook) onHook(*this, what);
    }
    void Created() override { Record("created"); }
    void OnEnabled() override { Record("enabled"); }
    void Started() override { Record("started"); }
    void Step() override { Record("step"); }
    void LateStep() override { Record("late"); }
    void OnDisabled() override { Record("disabled"); }
    void Destroyed() override { Record("destroyed"); }
};

class SceneTest : public testing::Test {
protected:
    HookRecorder& AddRecorder(Node& node, std::string name, std::function<void(HookRecorder&, const std::string&)> onHook = {}) {
        // The second function fills in the name and the callback before Created is called;
        // otherwise the first line would lack its name and the callback would miss that hook.
        return static_cast<HookRecorder&>(node.Add([]() -> Component* { return new HookRecorder; }, [&](Component& made) {
            static_cast<HookRecorder&>(made).name = std::move(name);
            static_cast<HookRecorder&>(made).onHook = std::move(onHook);
        }));
    }
    std::vector<std::string> Recorded() { return std::exchange(recorded, {}); }
    using Lines = std::vector<std::string>;

    void SetUp() override { lines = &recorded; }
    Engine engine{{.window = false}};
    Scene& scene = Scene::Instance();
    std::vector<std::string> recorded;
};

TEST_F(SceneTest, HooksAreCalledInOrder) {
    Node& parent = scene.Make("parent");
    AddRecorder(parent, "a");
    Node& child = parent.Make("child");
    child.SetActive(false);
    AddRecorder(child, "b");
    // On an inactive node a component is created but not enabled, and "b started" waits until the
    // node has been activated.
    EXPECT_EQ(Recorded(), (Lines{"a created", "a enabled", "b created"}));
    engine.Frame(0.1f);
    EXPECT_EQ(Recorded(), (Lines{"a started", "a step", "a late"}));
    child.SetActive(true);
    engine.Frame(0.1f);
    // The steps of both come before the first late step, parent before child.
    EXPECT_EQ(Recorded(), (Lines{"b enabled", "b started", "a step", "b step", "a late", "b late"}));
    parent.Destroy();
    // Both are disabled before the first is destroyed, so in Destroyed the whole branch is already
    // off.
    EXPECT_EQ(Recorded(), (Lines{"a disabled", "b disabled", "a destroyed", "b destroyed"}));
    engine.Frame(0.1f);
    EXPECT_EQ(Recorded(), Lines{});
}

TEST_F(SceneTest, DestroyedNodesVanishAtOnceButStayInMemory) {
    Node& node = scene.Make("node");
    Node& below = node.Make("below");
    Ref<Node> handle = below;
    HookRecorder& recorder = AddRecorder(node, "a");
    Ref<HookRecorder> component = recorder;
    node.Destroy();
    EXPECT_FALSE(handle);
    EXPECT_FALSE(component);
    EXPECT_EQ(scene.Find("node"), nullptr);
    // A plain reference still works here, whereas the handles above already count as empty.
    EXPECT_EQ(recorder.name, "a");                    // its memory lasts until the end of the frame
    Node& late = node.Make("late");                   // destroyed at once, since its parent is
    EXPECT_FALSE(late.Alive());
    EXPECT_THROW(handle->Name(), Gone);
    engine.Frame(0);
    EXPECT_EQ(scene.NodeCount(), 0);
}

TEST_F(SceneTest, HooksMayChangeTheTree) {
    Node& node = scene.Make("node");
    Node& child = node.Make("child");
    // Deactivates its own node from OnEnabled, and activates it again from OnDisabled, once.
    int times = 0;
    AddRecorder(child, "a", [&](HookRecorder& self, const std::string& what) {
        // The counter ends the circle: the first enabling makes it 1 and deactivates, the
        // disabling sees 1 and activates, and the second enabling makes it 2, after which neither
        // line acts.
        if (what == "enabled" && ++times == 1) self.Owner().SetActive(false);
        if (what == "disabled" && times == 1) self.Owner().SetActive(true);
    });
    EXPECT_EQ(Recorded(), (Lines{"a created", "a enabled", "a disabled", "a enabled"}));
    // Destroys another node and makes a new one while it is being destroyed itself.
    Node& sibling = node.Make("sibling");
    AddRecorder(sibling, "b");
    // The sibling is destroyed from a hook while its parent's destruction is about to reach it,
    // and "d" is added below a node that is already dying.
    AddRecorder(node, "c", [&](HookRecorder& self, const std::string& what) {
        if (what == "disabled") sibling.Destroy();
        if (what == "destroyed") AddRecorder(self.Owner().Make("new"), "d");
    });
    // Drops the lines from setting up, so that only those of the destruction are counted.
    Recorded();
    node.Destroy();
    Lines all = Recorded();
    for (const char* once : {"a destroyed", "b destroyed", "c destroyed", "d destroyed"})
        EXPECT_EQ(std::count(all.begin(), all.end(), once), 1) << once;
    engine.Frame(0);
    EXPECT_EQ(scene.NodeCount(), 0);
}

TEST(PerRunTest, EachEngineStartsWithAFreshValue) {
    // Being static, it outlives both engines; the function gives the value that each run starts
    // with.
    static PerRun<int> count{[] { return 5; }};
    {
        Engine engine({.window = false, .sound = false});
        *count = 6;
    }
    *count = 7;   // between two runs, as a late destructor may do
    // Neither the 6 of the first run nor the 7 set after it may survive into this one.
    Engine engine({.window = false, .sound = false});
    EXPECT_EQ(*count, 5);
}

struct Purse : Manager<Purse> {
    int coins = 0, made = 0;
    // Asks for the instance while it is still being set up. That must give this very object
    // instead of making another, and adds 1 only then.
    void InitImmediately() override { made += &Instance() == this; }
};

TEST_F(SceneTest, ManagersAreMadeOnceOrTakenFromTheScene) {
    EXPECT_EQ(Purse::Instance().made, 1);
    EXPECT_EQ(&Purse::Instance(), &Purse::Instance());
    scene.AddScene("next", [] {});
    scene.Make("passing");
    scene.Load("next");
    // "passing" goes with its scene, while the manager's node stays as the one root.
    EXPECT_EQ(scene.Roots().size(), 1u);
    EXPECT_EQ(Purse::Instance().made, 1);

    struct Placed : Manager<Placed> {};
    // Added by hand before anyone asks for the instance, so Instance has to take this one.
    Placed& placed = scene.Make("placed").Add<Placed>();
    EXPECT_EQ(&Placed::Instance(), &placed);
    // If the instance is destroyed with its scene, a new one is made.
    scene.Load("next");
    engine.Frame(0);
    EXPECT_TRUE(Placed::Instance().Alive());
}

TEST_F(SceneTest, RectanglesFollowTheirAnchors) {
    Node& parent = scene.Make("parent");
    parent.SetSize({200, 100});
    Node& child = parent.Make("child");
    child.SetPivot({0, 1});
    child.SetAnchors({0, 0}, {1, 0.5f});
    child.SetSizeDelta({-20, 10});
    child.SetAnchored({10, 5});
    // The anchors span 200 x 50 of the parent, and the delta of (-20, 10) makes that 180 x 60. The
    // pivot's point in that span is (-100, 0), and moved by (10, 5) it gives the local (-90, 5).
    EXPECT_EQ(child.Size(), (Vec2{180, 60}));
    EXPECT_EQ(child.Local(), (Vec2{-90, 5}));
    parent.SetSize({400, 100});
    EXPECT_EQ(child.Size(), (Vec2{380, 60}));
    parent.SetRotation(90);
    parent.SetScale(2);
    // Local is now (-190, 5). Doubled it is (-380, 10), and a quarter turn to the left takes (x,
    // y) to (-y, x), which is (-10, -380).
    Vec2 corner = child.World();
    EXPECT_NEAR(corner.x, -10, 1e-3);
    EXPECT_NEAR(corner.y, -380, 1e-3);
    EXPECT_EQ(child.WorldCorners()[1], corner);       // the upper left one, where its pivot is
    Node& other = scene.Make("other");
    // The new parent is neither turned nor scaled, so the child must take on the 90 degrees and
    // the factor 2 itself to stay where it is.
    child.SetParent(&other, true);
    EXPECT_NEAR(child.World().y, -380, 1e-3);
    EXPECT_NEAR(child.Rotation(), 90, 1e-3);
    EXPECT_NEAR(child.Scale().x, 2, 1e-3);
}

TEST_F(SceneTest, LookUpsTakeTheFirstMatch) {
    Node& a = scene.Make("A");
    Node& first = a.Make("B");
    a.Make("B").Make("C");
    Node& deep = first.Make("D").Make("C");
    EXPECT_EQ(a.Find("B//D/C"), &deep);
    // Find settles on the first B, which has no C of its own, and does not go back to try the
    // second.
    EXPECT_EQ(a.Find("B/C"), nullptr);
    EXPECT_EQ(a.Find(""), &a);
    // The search goes down each branch before the next: the C in the second B is nearer to the top
    // but comes later.
    EXPECT_EQ(a.FindBelow("C"), &deep);
}

}  // namespace
