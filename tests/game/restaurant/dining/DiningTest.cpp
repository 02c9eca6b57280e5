#include "game/restaurant/dining/Dining.h"

#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/level/customers/Avatar.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/roles/MasterTalkManager.h"
#include "game/restaurant/dining/DiningConfigManager.h"
#include "game/restaurant/dining/DiningNPC.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/level/LevelFixture.h"

using testing::HasSubstr;

class DiningTest : public LevelFixture {
protected:
    static Dining& Hall() { return Dining::Instance(); }
    static std::vector<DiningNPC*> Guests() { return Hall().diningRoot()->GetAllBelow<DiningNPC>(); }
    static int Dishes() {
        int dishes = 0;
        for (Node* piece : Hall().diningRoot()->Find("Floor")->Children())
            if (Node* foods = piece->Find("Foods")) dishes += static_cast<int>(std::ranges::count_if(foods->Children(), &Node::Active));
        return dishes;
    }
    // Faster than Play, which runs 60 frames a second. Animations end all the same.
    void PassTime(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.1f) Frames(1, 0.1f);
    }
    DiningNPC* FindGuest(const std::function<bool(DiningNPC&)>& wanted) {
        DiningNPC* found = nullptr;
        auto look = [&] {
            for (DiningNPC* guest : Guests())
                if (wanted(*guest)) found = guest;
            return found != nullptr;
        };
        Until(look, 60);
        return found;
    }
};

TEST_F(DiningTest, GuestsEatWithoutOverlapping) {
    for (int levelId : {1001, 2001, 3001, 4001}) {
        EnterRestaurant(levelId);
        PassTime(1);
        std::set<int> seen;
        size_t most = 0;
        int meals = 0;
        for (int second = 0; second < 120; ++second) {
            PassTime(1);
            std::vector<DiningNPC*> guests = Guests();
            most = std::max(most, guests.size());
            for (DiningNPC* guest : guests) {
                seen.insert(guest->id);
                if (guest->isMoving()) continue;
                for (DiningNPC* other : guests)
                    if (other != guest && !other->isMoving()) {
                        EXPECT_GT((other->Owner().Local() - guest->Owner().Local()).Length(), 80) << second;
                    }
            }
            int eating = 0;
            for (DiningNPC* guest : guests) eating += guest->Owner().GetBelow<Figure>()->Playing(1)->name == "eat";
            EXPECT_EQ(Dishes(), eating) << second;
            meals += eating > 0;
            if (second % 30 == 20) Pictures(fmt::format("hall{}-{}", levelId / 1000, second));
        }
        EXPECT_GE(seen.size(), 10u);
        EXPECT_GE(most, 4u);
        EXPECT_GE(meals, 60);
        level->MapRoot->ScrollTo(0, false);
        Frames(3);
        Picture(fmt::format("hall{}-far.png", levelId / 1000));
        Until([] { return Dishes() > 0; }, 60);
        for (DiningNPC* guest : Guests()) Hall().DestroyNPC(*guest);   // as after a level, to make room
        EXPECT_EQ(Dishes(), 0);
    }
}

TEST_F(DiningTest, HasGuestsEvenIfALevelBeginsAtOnce) {
    EnterRestaurant(1001);
    StartLevel();
    EXPECT_FALSE(Guests().empty());
}

TEST_F(DiningTest, PausesDuringALevelAndThenTakesItsGuests) {
    EnterRestaurant(1001);
    PassTime(3);
    std::map<int, Vec2> before;
    StartLevel();
    for (DiningNPC* guest : Guests()) before[guest->id] = guest->Owner().Local();
    EXPECT_FALSE(Hall().diningRoot()->Active());
    Until(
        [this] {
            return std::ranges::count_if(level->CustomerMgr->CustomerBornList,
                                         [](auto& guest) { return guest->Avatar != nullptr; }) >= 2;
        },
        30);
    Play(2);
    for (DiningNPC* guest : Guests()) EXPECT_EQ(guest->Owner().Local(), before.at(guest->id));

    std::vector<std::string> waiting;
    for (auto& guest : level->CustomerMgr->CustomerBornList)
        if (guest->Avatar) waiting.push_back(guest->Avatar->AvatarName);
    level->MapRoot->Leave();
    EXPECT_TRUE(Hall().diningRoot()->Active());
    std::set<std::string> names;
    for (DiningNPC* guest : Guests()) EXPECT_TRUE(names.insert(guest->npcName).second) << guest->npcName << " is there twice";
    std::vector<std::string> taken;
    for (DiningNPC* guest : Guests())
        if (!before.contains(guest->id) && !Hall().Guests.IsSpecialCustomer(guest->npcName)) taken.push_back(guest->npcName);
    EXPECT_THAT(taken, testing::UnorderedElementsAreArray(waiting));
    for (int i = 0; i < 18; ++i) {
        Play(0.5f);
        Picture(fmt::format("back{:02}.png", i));
    }
    PassTime(60);
    EXPECT_LE(Guests().size(), 6u);                  // one for each path: those from the kitchen have left
}

TEST_F(DiningTest, QuickRetriesNeitherCrowdNorDuplicateGuests) {
    EnterRestaurant(1010);
    PassTime(3);
    for (int i = 0; i < 8; ++i) {
        StartLevel();
        Play(12);
        level->MapRoot->Leave();
        std::set<std::string> names;
        for (DiningNPC* guest : Guests()) EXPECT_TRUE(names.insert(guest->npcName).second) << guest->npcName;
        EXPECT_LE(names.size(), 9u);
    }
}

TEST_F(DiningTest, AGuestSpeaksWhenTapped) {
    EnterRestaurant(1001);
    DiningNPC* guest = FindGuest([](DiningNPC& guest) { return !guest.isMoving() && guest.Owner().Local().x > 0; });
    ASSERT_TRUE(guest);
    Node* figure = guest->Owner().Find("Figure");
    Node* bubble = guest->Owner().Find("CharacterTipBox");
    Tap(*figure);
    Frames(2);
    ASSERT_TRUE(bubble->Active());
    std::vector<std::string> sentences;
    for (const NPCAttrConfig& row : GameConfigManager::Instance().npcAttrCfgs)
        if (row.NPCName == guest->npcName)
            for (const std::string& key : row.talks) sentences.push_back(Text(key));
    EXPECT_THAT(sentences, testing::Contains(bubble->GetBelow<Label>()->Text()));
    Pictures("hall-talk");
    // A window over the hall stops its time.
    Hall().Suspend();
    Play(4);
    EXPECT_FALSE(guest->Owner().Active());
    Node& table = *Hall().diningRoot()->Find("Floor/Table1/Foods");
    EXPECT_FALSE(table.Active());
    Hall().Resume();
    EXPECT_TRUE(table.Active());
    EXPECT_TRUE(bubble->Active());
    Play(4.1f);
    EXPECT_FALSE(bubble->Active());
}

TEST_F(DiningTest, TheChefsSpeechBubbleStaysOnScreen) {
    Screen& screen = Screen::Instance();
    for (int width : {1334, 1000}) {
        screen.SetSize(width, 750);
        EnterRestaurant(1001);
        MasterComponent& chef = *MasterComponent::Instance();
        chef.StartTalk("guest_talk_aunt");
        Frames(2);
        Node& words = *Hall().diningRoot()->Find("Host/CharacterTipBox");   // where the chef stands between levels
        EXPECT_TRUE(words.ActiveInTree());
        EXPECT_TRUE(chef.SkeletonFigure->Owner().IsBelow(*words.Parent()));
        for (Vec2 corner : {words.Rect().low, words.Rect().high}) EXPECT_LE(screen.FromNode(words, corner).x, width);   // one is mirrored
        Picture(fmt::format("chef-talk-{}.png", width));
    }
}

TEST_F(DiningTest, TheChefCanBeCalledBackOnTheWayToTheHall) {
    EnterRestaurant(1001);
    StartLevel();
    MasterComponent& chef = *MasterComponent::Instance();
    chef.LeaveKitchen();
    Frames(2);
    chef.GoToKitchen();                              // as the next level begins
    Play(1);
    EXPECT_TRUE(chef.SkeletonFigure->Owner().IsBelow(chef.Owner()));
    EXPECT_EQ(chef.Owner().Find("Model")->Local(), Vec2());
}

TEST_F(DiningTest, TheChefIsSilentBehindAWindow) {
    EnterRestaurant(1001);
    MasterTalkManager& talk = MasterTalkManager::Instance();
    talk.StartTalk();
    Until([&] { return talk.IsSpeaking(); }, 15);
    Node& words = *Hall().diningRoot()->Find("Host/CharacterTipBox");
    EXPECT_TRUE(words.Active());
    ASSERT_TRUE(UIManager::Instance().OpenWindow("Common/Set", UIWindowType::Normal));
    Frames(2);
    EXPECT_FALSE(words.Active());
    Play(12);                                        // the chef would have begun the next line by now
    EXPECT_FALSE(words.Active());
    UIManager::Instance().CloseWindow("Common/Set");
    Until([&] { return words.Active(); }, 15);
}

// Otherwise each frame of a window would take as much processor time as the whole hall.
TEST_F(DiningTest, IsNotRedrawnBehindAWindow) {
    EnterRestaurant(1001);
    for (const char* path : {"Common/ChooseLanguage", "Common/StoreUI"}) {   // one dims the hall, the other hides it
        ASSERT_TRUE(UIManager::Instance().OpenWindow(path, UIWindowType::Normal));
        Play(2);
        Atlases::Instance().Wait();                  // pictures load in real time, which takes longer on a busy machine
        EXPECT_FALSE(IsRedrawn()) << path;
        UIManager::Instance().CloseWindow(path);
        EXPECT_TRUE(IsRedrawn()) << path;
    }
}

TEST_F(DiningTest, GuestsWithTheirOwnPathAreThereBetweenLevels) {
    EnterRestaurant(1001);
    PassTime(1);
    for (int level = 0; level < 2; ++level) {
        Hall().EnterDining({});
        EXPECT_TRUE(Hall().Guests.Exist("critic"));
        PassTime(1);
        GameEventDispatcher::Dispatch(GameStartEvent{});
        EXPECT_FALSE(Hall().Guests.Exist("critic"));
        PassTime(1);
    }
}

TEST_F(DiningTest, CircularActionsEndAfterOneRound) {
    EnterRestaurant(1001);
    PassTime(1);
    auto tables = std::make_shared<DiningNavConfig>(*DiningConfigManager::Instance().GetDiningNavCfg(1));
    tables->npcplayerconfig = {{.ID = 1, .startPosition = 3, .overPosition = 4, .animation = "hello", .nextAnimationId = 2},
                               {.ID = 2, .startPosition = 4, .overPosition = 3, .animation = "stand", .playtime = 2, .nextAnimationId = 1}};
    DiningPath own;
    ASSERT_TRUE(own.Init(tables, Hall().diningRoot()));
    DiningPath::NPCPath path = *own.GetPathById(1);
    path.curIdx = 1;
    Ref<DiningNPC> guest = Hall().CreateNPC("geek");
    guest->Start(path, true);
    ExpectLog(HasSubstr("refers to itself"));
    PassTime(20);
    EXPECT_FALSE(guest);                             // the guest has left
}

TEST_F(DiningTest, AStoryFigureActsAndThenBecomesAGuest) {
    EnterRestaurant(1001);
    PassTime(1);
    int arrived = 0;
    DiningPath::NPCPath path = *Hall().Path.GenNPCPath({1, 2}, 0);
    path.isPlot = true;
    path.playPlot = {.npcAnimation = "hello", .standbyAnimation = "eat", .Callback = [&arrived] { ++arrived; }, .Time = 1};
    Ref<DiningNPC> guest = Hall().CreateNPC("geek");
    guest->Start(path, true);
    EXPECT_TRUE(guest->isMoving());
    PassTime(8);
    EXPECT_EQ(arrived, 1);
    EXPECT_FALSE(guest->isMoving());
    EXPECT_EQ(guest->Owner().GetBelow<Figure>()->Playing(1)->name, "eat");
    Hall().PlotEnterDining(guest.Get());
    int pathId = guest->Motion.Path().pathId;
    EXPECT_GT(pathId, 0);
    Hall().PlotEnterDining(guest.Get());             // a story releases its last figure twice
    EXPECT_EQ(guest->Motion.Path().pathId, pathId);
    PassTime(50);
    EXPECT_FALSE(guest);
}

// ---- Paths

class DiningPathTest : public DiningTest {
protected:
    // Points 1, 2, ... at these places; those in `returns` are return points.
    bool Init(const std::vector<Vec2>& places, const std::vector<int>& returns, std::vector<NPCMoveConfig> paths) {
        Node& root = FromXml("<canvas name='Hall'><node name='Floor'/><node name='NPCMoveSeat'/></canvas>");
        auto tables = std::make_shared<DiningNavConfig>();
        for (int i = 0; i < static_cast<int>(places.size()); ++i) {
            Node& point = root.Find("NPCMoveSeat")->Make(fmt::format("p{}", i + 1));
            point.Make("Floor");
            point.SetLocal(places[static_cast<size_t>(i)]);
            tables->npcmovehungconfig.push_back({.ID = i + 1, .hungName = point.Name(), .backHung = std::ranges::count(returns, i + 1) ? 1 : 0});
        }
        tables->npcmoveconfig = std::move(paths);
        return path.Init(tables, &root);
    }
    DiningPath path;
};

TEST_F(DiningPathTest, KitchenGuestsTakeTheNearestFreePath) {
    struct Case {
        const char* what;
        std::vector<NPCMoveConfig> paths;
        int taken;                                   // how many others have come to the nearest point before
        int pathId, start;
        bool reverse;
    };
    // Return points at 500, 300 and 400 from the guest: the last one is never tried.
    std::vector<Vec2> places{{500, 0}, {0, 300}, {0, -400}, {0, 0}};
    for (const Case& each : std::vector<Case>{
             {"the nearest point's", {{.ID = 1, .moveSet = {1, 4}}, {.ID = 2, .moveSet = {4, 2}}}, 0, 2, 1, false},
             {"a free one further away", {{.ID = 1, .moveSet = {1, 4}}, {.ID = 2, .moveSet = {4, 2}}}, 1, 1, 1, false},
             {"all are taken, so one of them leads out", {{.ID = 1, .moveSet = {1, 4}}, {.ID = 2, .moveSet = {4, 2}}}, 2, 1, 1, true},
             {"one with a point that isn't there", {{.ID = 3, .moveSet = {9, 2}}}, 0, 3, 0, false},
         }) {
        path = {};
        if (each.pathId == 3) ExpectLog(HasSubstr("leads to point 9"));
        ASSERT_TRUE(Init(places, {1, 2, 3}, each.paths));
        for (int i = 0; i < each.taken; ++i) EXPECT_TRUE(path.GetPathByMinDistance({})) << each.what;
        auto found = path.GetPathByMinDistance({});
        ASSERT_TRUE(found) << each.what;
        EXPECT_EQ(std::tuple(found->pathId, found->curIdx, found->reverse), std::tuple(each.pathId, each.start, each.reverse)) << each.what;
    }
}

TEST_F(DiningPathTest, AnExclusivePathIsNeverGivenToOthers) {
    ASSERT_TRUE(Init({{0, 0}, {9, 0}}, {}, {{.ID = 1, .moveSet = {1, 2}}, {.ID = 2, .moveSet = {1, 2}, .SpeciallyNPC = "gramma"}}));
    EXPECT_EQ(path.GetExclusivePathId("gramma"), 2);
    EXPECT_EQ(path.GetPath()->pathId, 1);
    EXPECT_FALSE(path.GetPath());
    path.FreePath(2);
    EXPECT_FALSE(path.havePath());
    path.FreePath(1);
    path.FreePath(1);
    EXPECT_EQ(path.GetPath()->pathId, 1);
    EXPECT_FALSE(path.havePath());
}

TEST_F(DiningPathTest, InitFailsWithoutWaypoints) {
    ExpectLog(HasSubstr("no waypoints"));
    EXPECT_FALSE(path.Init(std::make_shared<DiningNavConfig>(), nullptr));
    EXPECT_FALSE(path.havePath());
}
