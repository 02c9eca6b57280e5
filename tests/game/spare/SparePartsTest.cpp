// One small test for each spare part that has no file of its own.
#include "engine/core/Node.h"
#include "engine/motion/Clip.h"
#include "game/core/ConfigurationController.h"
#include "game/spare/AESUtils.h"
#include "game/spare/CommonRewardItemFlyController.h"
#include "game/spare/DebugConfigController.h"
#include "game/spare/DebugUtil.h"
#include "game/spare/DelayAction.h"
#include "game/spare/DistanceWatcher.h"
#include "game/spare/GameEditorConfigManager.h"
#include "game/spare/GeneralUpdate.h"
#include "game/spare/ListUtils.h"
#include "game/spare/MapUtils.h"
#include "game/spare/NodeUtils.h"
#include "game/spare/PositionFollower.h"
#include "game/spare/RC4.h"
#include "game/spare/SceneNodeSubject.h"
#include "game/spare/Sha1.h"
#include "game/spare/SimpleThread.h"
#include "game/spare/SyncObjectDict.h"
#include "game/spare/TimerManager.h"
#include "game/spare/VelkarTuple.h"
#include "game/spare/WebUtils.h"
#include "game/spare/WorldParms.h"
#include "tests/Fixture.h"
#include "tests/HttpPeer.h"
#include "tests/game/config/GameTables.h"

#include <future>

struct SparePartsTest : Fixture {};

TEST_F(SparePartsTest, Threads) {
    SyncObjectDict<int> shared;
    SimpleThread thread;
    // The object is added on the other thread while the test goes on to Pop, so either may come
    // first. Pop also removes what it returns, as the next check shows.
    thread.Add([&] { shared.Add("soup", 7); });
    EXPECT_EQ(shared.Pop("soup"), 7) << "Pop must wait until the object is there";
    EXPECT_FALSE(shared.Exist("soup"));
    thread.Abort();
    // Work added after Abort must be dropped, not kept for later or run on the calling thread.
    thread.Add([&] { shared.Add("late", 1); });
    EXPECT_FALSE(thread.IsAlive());
    EXPECT_FALSE(shared.Exist("late"));

    std::promise<int> called;
    DelayAction::Debounce("a", 1, [&] { called.set_value(1); });
    // get() blocks the test and no frames run meanwhile, so the debounced call must arrive without
    // help from the frame loop.
    EXPECT_EQ(called.get_future().get(), 1);
    int runs = 0;
    // The first call runs at once, and the next two fall within its waiting time and are dropped.
    for (int i = 0; i < 3; ++i) DelayAction::Throttle("b", 60'000, [&] { ++runs; });
    EXPECT_EQ(runs, 1);
}

TEST_F(SparePartsTest, NodesThatMayBeGone) {
    // Two nodes share the name A, and B sits one level deeper inside the first. This lets the
    // searches prove that they collect several matches and look below direct children.
    Node& root = FromXml("<node name='Root'><node name='A'><clip name='B'/></node><node name='A' at='3 4'/></node>");
    // An empty reference stands for a node that is gone. Searches on it must return nothing, and
    // switching it on or off must do nothing.
    Ref<Node> gone;
    EXPECT_EQ(SceneNodeVisitor::FindChildren(Ref<Node>(root), "A").size(), 2u);
    EXPECT_EQ(SceneNodeVisitor::FindChild(Ref<Node>(root), "B"), root.Child(0)->Child(0));
    EXPECT_FALSE(SceneNodeVisitor::FindChild(gone, "B"));
    EXPECT_FALSE(SceneNodeVisitor::FindComponentInChildren<Clip>(gone));
    EXPECT_TRUE(ExtendMethods::GetComponentDefault<Clip>(Ref<Node>(root), "A"));
    EXPECT_EQ(ExtendMethods::GetComponent<Clip>(Ref<Node>(root), "A"), SceneNodeVisitor::FindComponentInChildren<Clip>(Ref<Node>(root)));
    Node& turned = *root.Child(1);
    turned.SetRotation(100);
    // A building stands at right angles, so 100 degrees is amended to 90.
    Utils::AmendBuildingRotation(turned);
    EXPECT_EQ(turned.Rotation(), 90);
    Node* copy = SceneNodeInstantiate::Instantiate(Ref<Node>(turned), {1, 2}, 0);
    // With true as the last argument the copy gives up its place at {1, 2} and moves to the origin
    // of its new parent.
    TransformExtension::ChangeParent(Ref<Node>(copy), &turned, true);
    EXPECT_EQ(copy->Local(), Vec2());
    ExtendMethods::SafeActive(gone, false);
    SceneNodeVisitor::RemoveAllChildren(Ref<Node>(root));
    // The children must be gone at once, since no frame runs between the removal and this check.
    EXPECT_EQ(root.ChildCount(), 0);
}

TEST_F(SparePartsTest, FrameCallbacks) {
    int frames = 0;
    float seconds = 0;
    GeneralUpdate::Instance().Register([&] { ++frames; });
    TimerManager::Instance().AddDelegate([&](float step) { seconds += step; });
    // Both kinds of callback run once a frame, but the timer also passes the length of the frame:
    // 3 * 0.25 = 0.75 seconds.
    Frames(3, 0.25f);
    EXPECT_EQ(frames, 3);
    EXPECT_FLOAT_EQ(seconds, 0.75f);
}

TEST_F(SparePartsTest, NodesThatFollowOrAvoidAnother) {
    // The two watchers find the leader by the name in their reference attribute. The leader starts
    // 600 away from Shy, which is far enough for Shy to stay active.
    FromXml(R"(<canvas name="All"><node name="Leader" at="600 0"/>
        <node name="Follower"><PositionFollower reference="Leader"/></node><node name="Shy"><DistanceWatcher reference="Leader"/></node></canvas>)");
    Frames();
    EXPECT_EQ(At("All/Follower").World(), At("All/Leader").World());
    EXPECT_TRUE(At("All/Shy").Active());
    // A distance of 100 is below the watcher's limit, so it switches off its own node.
    At("All/Leader").SetAnchored({100, 0});
    Frames(2);
    EXPECT_FALSE(At("All/Shy").Active()) << "the leader came too close";
}

TEST_F(SparePartsTest, ANodeCanHaveItsOwnEventBus) {
    struct Rang { int times; };
    Node &bell = FromXml("<node name='Bell'/>"), &mute = FromXml("<node name='Mute'/>");
    bell.Add<SceneNodeSubject>();
    int heard = 0;
    Subscription listening = SceneNodeSubjectExtensions::Subscribe<Rang>(&bell, [&](const Rang& rang) { heard += rang.times; });
    // The result says whether the node has a bus, not whether anyone has handled the event. What
    // was heard is checked after a frame.
    EXPECT_TRUE(SceneNodeSubjectExtensions::Notification(&bell, Rang{2}));
    Frames();
    EXPECT_EQ(heard, 2);
    ExpectLog("Mute has no SceneNodeSubject");
    // A node without its own bus drops the event and says so in the log, and no other bus receives
    // it.
    EXPECT_FALSE(SceneNodeSubjectExtensions::Notification(&mute, Rang{1}));
}

TEST_F(SparePartsTest, Ciphers) {
    // The text holds characters of several bytes, so the cipher has to work on bytes and return
    // each one unchanged.
    EXPECT_EQ(RC4::Decrypt("key", RC4::Encrypt("key", "Füße 🍔").value()), "Füße 🍔");
    EXPECT_FALSE(RC4::Encrypt("", "soup"));
    // The well-known SHA-1 test value for "abc", expected in lower-case hex.
    EXPECT_EQ(Sha1::HashEx("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    // The key comes from the configuration and not from the call, so it must be set before
    // anything is encrypted. It has 16 characters, the length of an AES-128 key.
    ConfigurationController::Instance().AesKey = "0123456789abcdef";
    std::string secret = AESUtils::AESEncrypt("soup").value();
    // The same text must give a different result each time, so encrypted texts cannot be compared
    // to find out whether their contents are equal. Decrypt them first.
    EXPECT_NE(secret, AESUtils::AESEncrypt("soup"));
    EXPECT_EQ(AESUtils::AESDecrypt(secret), "soup");
    // AES works on blocks of 16 bytes, so 4 bytes cannot be a whole message. The answer is an
    // empty result and a log entry, not an exception.
    ExpectLog("AESUtils: 4 bytes cannot be decrypted");
    EXPECT_FALSE(AESUtils::AESDecrypt("soup"));
}

TEST_F(SparePartsTest, ListsAndMaps) {
    std::vector<int> queue{1, 2, 3};
    EXPECT_EQ(ListExtension::Dequeue(queue), 1);
    EXPECT_EQ(ListExtension::Pop(queue), 3);
    // Dequeue took the front and Pop the back, which leaves {2}. ArrayAdd returns a new list {2,
    // 5} and does not touch the queue, so the search for a number above 2 finds nothing there.
    EXPECT_EQ(Utils::ArrayToString(Utils::ArrayAdd(queue, 5)), "2,5");
    EXPECT_EQ(Utils::ArrayFindIndex(queue, [](int each) { return each > 2; }), -1);
    ListExtension::Pop(queue);
    ExpectLog("The Queue is empty.");
    // Taking from an empty list is logged and gives an empty result, which the caller must check
    // before using the value.
    EXPECT_FALSE(ListExtension::Dequeue(queue));

    OrderedMap<std::string, int> menu, more;
    menu["soup"] = 7;
    more["soup"] = 9;
    more["bread"] = 2;
    // Where both maps have a key, the first map keeps its own value: soup stays 7 and bread is
    // added with 2.
    CommonUtils::Merge(menu, more);
    EXPECT_EQ(menu["soup"], 7);
    EXPECT_EQ(DictionaryExtensions::FindKeyByValue(menu, 2), "bread");
    EXPECT_TRUE(DictionaryExtensions::RemoveByValue(menu, 2));
    EXPECT_FALSE(menu.Find("bread"));

    auto [dish, price, seat] = VelkarTuple<std::string, int, int>{"soup", 7, 2};
    EXPECT_EQ(fmt::format("{} {} {}", dish, price, seat), "soup 7 2");
}

TEST_F(SparePartsTest, TextsFromTheNetwork) {
    HttpPeer<> peer;
    peer->Get("/soup", [](const auto&, auto& reply) { reply.set_content("hot", "text/plain"); });
    std::vector<std::string> texts;
    // Nothing is served at /bread, and its callback must still come, with an empty text, or the
    // caller would wait for ever.
    for (std::string path : {"/soup", "/bread"})
        Utils::WWWLoadText(TimerManager::Instance(), peer.Url(path), [&](const std::string& text) { texts.push_back(text); });
    HttpPeer<>::Await([&] { return texts.size() == 2; });
    // The two requests may finish in either order.
    EXPECT_THAT(texts, testing::UnorderedElementsAre("hot", ""));
}

TEST_F(SparePartsTest, AMissingLayoutDoesNotAffectTheOthers) {
    // Just map2 has a layout. The others are missing, which may be logged but must not stop the
    // loading.
    PutTexts({{"Configs/MapEditor/map2", R"({"customerEntrances":[{"CoordX":1.5,"CoordY":2}]})"}});
    AllowLog(testing::HasSubstr("Configs/MapEditor/map"));
    auto& layouts = GameEditorConfigManager::Instance();
    layouts.InitConfigs();
    // A missing layout keeps its place as an empty entry. Without it, map2 would slip from index 1
    // to index 0.
    ASSERT_EQ(layouts.GameEditorConfigSets.size(), 4u);
    EXPECT_TRUE(layouts.GameEditorConfigSets[0].CustomerEntrances.empty());
    ASSERT_EQ(layouts.GameEditorConfigSets[1].CustomerEntrances.size(), 1u);
    EXPECT_EQ(layouts.GameEditorConfigSets[1].CustomerEntrances[0].ToString(), "x:1.5 y:2");
}

TEST_F(SparePartsTest, ARewardThatCannotFlyStillCallsDone) {
    auto& thing = FromXml("<node name='Thing'/>").Add<CommonRewardItemFlyController>();
    bool arrived = false;
    // There is no item with the number -5, so the flight cannot start. The callback must come all
    // the same, because the code that waits for it would otherwise never go on.
    thing.SetData(-5, 1, true, [&] { arrived = true; });
    ExpectLog(testing::HasSubstr("FlyReward -5"));
    thing.Fly();
    Frames(2);
    EXPECT_TRUE(arrived);
}

TEST_F(SparePartsTest, ValuesFromTemplatesAndSettings) {
    EXPECT_EQ(FromXml("<node name='Sign'><UINextWorldParm WorldId='2'/></node>").Get<UINextWorldParm>()->WorldId, 2);
    // The settings must be in place before Instance() is called, so that the controller can read
    // them.
    PutTexts({{"Settings/DebugConfigController", R"({"_maxEnergy":9})"}});
    EXPECT_EQ(DebugConfigController::Instance()._maxEnergy, 9);
}

TEST_F(SparePartsTest, DeveloperLog) {
    // The expression covers the whole text: a time of day with a fraction, then the message with
    // {0} filled in.
    EXPECT_THAT(DebugUtil::GetLogString("load {0}", 3), testing::MatchesRegex("..:..:......? load 3"));
    // A failed assertion is logged in development builds alone, and in no build does it end the
    // program.
    if (DEVELOPMENT) ExpectLog("no soup");
    DebugUtil::Assert(false, "no soup");
}
