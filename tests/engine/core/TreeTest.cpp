/*
 * Shakes the tree with random changes made from inside hooks, routines and frames, and checks
 * after each frame that it still fits together. A Meddler checks the order of its own hooks and
 * then changes something, which may set off further hooks. Check compares each node with its
 * parent, and the test compares the count with the scene's. The budget and the list of faults are
 * shared by all Meddlers and belong to the current frame.
 */
#include "engine/ui/Template.h"
#include "tests/Fixture.h"

namespace {

// Changes the tree at random from every hook, and records hooks that are called in the wrong order.
struct Meddler : Component {
    // Hooks change the tree and changes call hooks, so without this limit they could go on without
    // end.
    static inline int budget = 0;        // how many more changes may be made
    static inline std::vector<std::string> faults;
    // Goes only forwards, from Born to Made to Ended; most hooks are in order only while it is
    // Made.
    enum { Born, Made, Ended } life = Born;
    bool on = false, begun = false;
    Ref<Meddler> other;

    ColumnList Columns() const override;
    // The order is judged before Meddle runs, since the change may call further hooks on this same
    // object.
    void OnHook(const char* what, bool inOrder) {
        if (!inOrder) faults.push_back(Owner().Name() + " " + what);
        Meddle();
    }
    void Created() override { OnHook("created", std::exchange(life, Made) == Born); }
    // exchange notes the new state and returns the old one, so a second enabling without a
    // disabling between them counts as a fault.
    void OnEnabled() override { OnHook("enabled", life == Made && !std::exchange(on, true) && Running()); }
    void Started() override { OnHook("started", on && !std::exchange(begun, true)); }
    void Step() override { OnHook("step", on && begun && Running()); }
    void LateStep() override { OnHook("late step", on && begun && Running()); }
    void OnDisabled() override { OnHook("disabled", life == Made && std::exchange(on, false)); }
    // Needs on to be false, so a component that was enabled must have been disabled first.
    void Destroyed() override { OnHook("destroyed", std::exchange(life, Ended) == Made && !on); }
    void ParentChanged() override { OnHook("parent changed", life == Made); }
    void ChildrenChanged() override { OnHook("children changed", life == Made); }
    void Resized() override { OnHook("resized", life == Made); }
    void ChildResized() override { OnHook("child resized", life == Made); }

    Routine Work() {
        for (int i = 0; i < 5; ++i) {
            Meddle();
            co_await NextFrame();
        }
    }

    static Node& Any() {
        std::vector<Node*> all = Scene::Instance().Roots();
        // The list grows while it is walked, level by level, so the loop uses an index; inserting
        // may move the elements and would break iterators.
        for (size_t i = 0; i < all.size(); ++i) all.insert(all.end(), all[i]->Children().begin(), all[i]->Children().end());
        return all.empty() ? Scene::Instance().Make("first") : *all[Random::Instance().Below(0, static_cast<int>(all.size()))];
    }

    static void Meddle() {
        if (budget <= 0) return;
        // Counted before the change is made, so that the nested calls it causes already see the
        // smaller number.
        --budget;
        Random& random = Random::Instance();
        auto perhaps = [&] { return random.Below(0, 2) == 0; };
        Node& node = Any();
        // One time in six there is no place, which makes the node a root.
        Node* place = random.Below(0, 6) ? &Any() : nullptr;
        Meddler* one = node.Get<Meddler>();
        // Stops copies and templates, which can add whole branches at once, when the scene has 200
        // nodes or more.
        bool few = Scene::Instance().NodeCount() < 200;
        switch (random.Below(0, 18)) {
        case 0: case 1: case 2: node.SetActive(!node.Active()); break;
        case 3: if (one) one->SetEnabled(!one->Enabled()); break;
        // Moving a node under one of its own descendants would close the tree into a ring.
        case 4: case 5: if (!place || !place->IsBelow(node)) node.SetParent(place, perhaps()); break;
        case 6: node.SetIndex(random.Below(0, 4)); break;
        case 7: case 8: if (few) Templates::Instance().Make("storm", place); break;
        case 9: node.Make("made").Add<Meddler>(); break;
        case 10: node.Add<Meddler>(); break;
        case 11: if (few) node.Copy(place); break;
        case 12: if (one) one->Destroy(); break;
        case 13: node.SetSize({random.Between(1.0f, 99.0f), 10}); break;
        case 14: node.SetAnchors({0, 0}, {1, random.Between(0.0f, 1.0f)}); break;
        case 15: node.WatchChildren(); break;
        // A routine cannot start on an inactive node, and trying to would be logged.
        case 16: if (one && node.ActiveInTree()) one->Run(one->Work()); break;
        default:
            node.Destroy();
            // Code may go on using a node that it has just destroyed.
            if (perhaps()) node.Make("late").Add<Meddler>();
            if (perhaps()) node.SetActive(!node.Active());
            if (perhaps() && one) one->SetEnabled(!one->Enabled());
            if (perhaps() && few) node.Copy(place);
        }
    }
};
COMPONENT(Meddler);
COLUMNS(Meddler, other)

// Checks this node and all below it, and returns how many there are.
int Check(Node& node) {
    auto expect = [&](bool good, const char* what) {
        if (!good) Meddler::faults.push_back(node.Path() + ": " + what);
    };
    Node* parent = node.Parent();
    expect(node.Alive(), "dead");
    expect(node.ActiveInTree() == (node.Active() && (!parent || parent->ActiveInTree())), "active");
    // For example, a parent of 40 x 20, anchors from (0, 0) to (1, 0.5) and a delta of (9, 9) give
    // 49 x 19.
    expect(node.Size() == (parent ? parent->Size() * (node.AnchorHigh() - node.AnchorLow()) : Vec2{}) + node.SizeDelta(), "size");
    expect(node.World() == (parent ? parent->ToWorld()(node.Local()) : node.Local()), "place");
    // A missed or doubled hook leaves on different from what the component says of itself.
    for (Meddler* one : node.GetAll<Meddler>()) expect(one->life == Meddler::Made && one->on == one->Running(), "component");
    int count = 1;
    for (Node* child : node.Children()) {
        expect(child->Parent() == &node, "parent");
        count += Check(*child);
    }
    return count;
}

struct TreeTest : Fixture {};

TEST_F(TreeTest, StaysConsistentWhateverHooksDo) {
    // Holds a disabled component and an inactive branch, so that some hooks come late or not at
    // all, and a reference to a node further down that copies must carry along.
    Templates::Instance().Add("storm", R"(
        <node name="storm" size="9 9">
          <Meddler other="low"/>
          <Meddler enabled="0"/>
          <node name="off" active="0"><Meddler/><node name="low" anchor="fill"><Meddler/></node></node>
        </node>)");
    for (int seed = 0; seed < 6; ++seed) {
        // With a fixed seed the same changes come again, so the seed and frame in a failure
        // message lead back to it.
        Random::Instance().Seed(seed);
        for (int frame = 0; frame < 60; ++frame) {
            Meddler::budget = 60;
            Meddler::Meddle();
            // Hooks may make new roots while the old ones go, so this takes the first one until
            // none is left; the budget makes sure that it ends.
            if (frame == 59)
                while (!Scene::Instance().Roots().empty()) Scene::Instance().Roots()[0]->Destroy();
            Frames();
            int count = 0;
            for (Node* root : Scene::Instance().Roots()) count += Check(*root);
            // A node that the scene still counts but that no root leads to would make these
            // numbers differ.
            ASSERT_EQ(count, Scene::Instance().NodeCount()) << "seed " << seed << ", frame " << frame;
            ASSERT_EQ(std::exchange(Meddler::faults, {}), std::vector<std::string>()) << "seed " << seed << ", frame " << frame;
        }
    }
}

}  // namespace
