/*
 * Checks skeleton figures through the box around their visible pictures, since that shows where
 * bones, slots, skins and animations have put them. A small skeleton is read from JSON and most
 * tests hang a picture of known size in its slots, play animations on one or two tracks and
 * compare the box with values worked out by hand. Other tests record the order of events, and
 * cover copies, skins, pictures that arrive late and the messages for broken skeletons.
 */
#include "engine/motion/Figure.h"

#include "tests/Fixture.h"

namespace {

struct FigureTest : Fixture {
    // A picture of 20 x 10 whose pivot is its lower middle.
    static SpriteRef Picture() {
        auto sprite = std::make_shared<Sprite>();
        // The page is a single pixel, as the box depends on the sprite's size and not on the page.
        // With this pivot, an unturned picture at (0, 0) covers x -10 to 10 and y 0 to 10.
        sprite->page = std::make_shared<Page>(Pixels(1, 1));
        sprite->size = {20, 10};
        sprite->pivot = {0.5f, 0};
        return sprite;
    }
    // The arm stands at (100, 50) and is turned by 90 degrees, and "body" is shifted up by 5.
    // "walk" moves the root by 40 and turns the arm 90 further within 0.4 s, "hold" takes the
    // arm's 90 away, and "carry" lays "hold" over "walk" and hides the body. Slots start without
    // pictures.
    Figure& Make() {
        std::string problem;
        auto skeleton = Skeleton::Read(R"({
            "bones":[["root"],["arm","root",100,50,90]],
            "slots":[["body","root"],["hand","arm"]],
            "skins":{"default":{"body":[0,5]},"other":{}},
            "animations":{
                "walk":{"time":0.4,"root.x":[0,0,0.4,40],"arm.r":[0,0,0.4,90]},
                "hold":{"arm.r":[0,-90]},
                "carry":{"plus":["walk","hold"],"hide":["body"]}}})", &problem);
        EXPECT_EQ(problem, "");
        auto& figure = FromXml("<canvas name='C'/>").Make("figure").Add<Figure>();
        figure.SetSkeleton(skeleton);
        return figure;
    }
    static void ExpectBox(Rect box, float left, float bottom, float right, float top) {
        EXPECT_NEAR(box.low.x, left, 1e-3);
        EXPECT_NEAR(box.low.y, bottom, 1e-3);
        EXPECT_NEAR(box.high.x, right, 1e-3);
        EXPECT_NEAR(box.high.y, top, 1e-3);
    }
};

TEST_F(FigureTest, PicturesFollowTheirBonesEvenWhenFrozen) {
    Figure& figure = Make();
    figure.SetSpeed(0);
    figure.SetPicture("body", Picture());
    ExpectBox(figure.Bounds(), -10, 5, 10, 15);
    figure.SetPicture("hand", Picture());            // on a bone that is turned to the left
    // Turned to the left, the hand's picture covers x 90 to 100 and y 40 to 60. Together with the
    // body's box this gives -10, 5, 100, 60.
    ExpectBox(figure.Bounds(), -10, 5, 100, 60);
    EXPECT_TRUE(figure.Play("carry"));
    ExpectBox(figure.Bounds(), 90, 50, 110, 60);     // "hold" wins and keeps the arm upright; the body is hidden
    Frames(3);
    EXPECT_EQ(figure.Time(), 0);
    // At speed 0 frames don't move the time, but setting it poses the figure at once: the root is
    // at 40, so the hand's box moves from 90..110 to 130..150.
    figure.SetTime(0.4f);
    ExpectBox(figure.Bounds(), 130, 50, 150, 60);
    EXPECT_TRUE(figure.Hit({140, 55}));
}

TEST_F(FigureTest, TheSecondTrackWinsAndPosesMix) {
    Figure& figure = Make();
    figure.SetPicture("hand", Picture());
    figure.Play("walk");
    // The walk repeats, so the frames stop just short of its 0.4 s. Beyond that it would begin
    // again with the arm at 90 degrees instead of 180.
    Frames(4, 0.09999f);
    ExpectBox(figure.Bounds(), 130, 40, 150, 50);    // the hand hangs down
    // The second argument is the track and the last one the mixing time, where 0 changes the pose
    // at once. Track 1 replaces only the arm's turn, while the root still follows the walk on
    // track 0.
    EXPECT_TRUE(figure.Play("hold", 1, true, 0));
    ExpectBox(figure.Bounds(), 130, 50, 150, 60);
    figure.Clear(1, 0.1f);
    ExpectBox(figure.Bounds(), 130, 50, 150, 60);    // mixing has only just begun
    figure.SetSpeed(0.5f);
    figure.Play("walk", 0, true, 0);
    Frames(2, 0.2f);
    // 0.4 s at half speed move the animation by 0.2 s.
    EXPECT_NEAR(figure.Time(), 0.2f, 1e-4);
    EXPECT_EQ(figure.LengthOf("walk"), 0.4f);
    EXPECT_EQ(figure.LengthOf("fly"), 0);
}

TEST_F(FigureTest, ReachesANewPoseWhilePaused) {
    Figure& figure = Make();
    figure.SetPicture("hand", Picture());
    figure.Play("hold");
    // The walk is started after the pause, so the figure still has to get from one pose to the
    // other before it may stand still.
    Animations::Instance().PauseBelow(figure.Owner().Parent());
    figure.Play("walk");
    Play(1);
    const float reached = figure.Time();
    Play(1);
    EXPECT_EQ(figure.Time(), reached);
    // A second figure, which has no earlier pose to mix with, is set straight to the same time.
    // Equal boxes show that the paused one has finished mixing and isn't stuck between "hold" and
    // "walk".
    Figure& like = Make();
    like.SetPicture("hand", Picture());
    like.Play("walk");
    like.SetTime(reached);
    const Rect pose = like.Bounds();
    ExpectBox(figure.Bounds(), pose.low.x, pose.low.y, pose.high.x, pose.high.y);
}

TEST_F(FigureTest, EventsComeAfterTheMoveAndMayPlayAnimations) {
    Figure& figure = Make();
    std::string heard;
    auto say = [&](const char* what) { return [&heard, what](const FigureEntry& entry) { heard += entry.name + what; }; };
    figure.Keep(figure.PlayStarted.Add(say("+ ")));
    figure.Keep(figure.PlayCompleted.Add(say("! ")));
    figure.Keep(figure.PlayEnded.Add(say("- ")));
    // Added after the recorders, so "hold! " is written down before this handler replaces the
    // animation in the middle of the event.
    figure.Keep(figure.PlayCompleted.Add([&](const FigureEntry& entry) {
        if (entry.name == "hold") figure.Play("walk");
    }));
    figure.Play("hold");
    EXPECT_EQ(heard, "");
    // "hold" has one key at 0 and lasts no time, so it starts and completes in the same frame. The
    // walk that the handler plays reports its start only in the next frames.
    Frames(1, 0.1f);
    EXPECT_EQ(std::exchange(heard, ""), "hold+ hold! ");
    // 0.9 s contain two full rounds of 0.4 s, hence two completions.
    Frames(9, 0.1001f);
    EXPECT_EQ(std::exchange(heard, ""), "hold- walk+ walk! walk! ");

    // PlayOnce calls `end` exactly once in any case.
    auto end = [&] { heard += "end "; };
    EXPECT_FALSE(figure.PlayOnce("fly", end));
    EXPECT_EQ(heard, "");
    Frames(2, 0);
    EXPECT_EQ(std::exchange(heard, ""), "end ");
    figure.PlayOnce("walk", end);
    figure.PlayOnce("hold", end);
    Frames(8, 0.1f);
    // The first "walk- " is the round still running from before. The walk played once is replaced
    // before any frame, yet it reports its start and end and calls its action. "hold" calls its
    // action on completing, before its own end is reported, and the handler then starts the walk
    // again.
    EXPECT_EQ(std::exchange(heard, ""), "walk- walk+ walk- end hold+ hold! end hold- walk+ walk! ");
    figure.PlayOnce("walk", end);
    // Destroying the owner still calls the action, though no further event is heard.
    figure.Owner().Destroy();
    Frames(2, 0);
    EXPECT_EQ(heard, "end ");
}

TEST_F(FigureTest, CopiesKeepTheLookAndSkinsResetIt) {
    Figure& figure = Make();
    figure.SetPicture("body", Picture());
    figure.Play("walk", 0, true, 0);
    Frames(1, 0.2f);
    Figure& copy = *figure.Owner().Copy().Get<Figure>();
    EXPECT_EQ(copy.Bounds(), figure.Bounds());
    EXPECT_EQ(copy.Playing()->name, "walk");
    EXPECT_FALSE(figure.SetSkin("nothing"));
    // "other" fills no slot, so changing to it also removes the picture set by hand, and nothing
    // is left to draw. The copy has its own slots and keeps its picture.
    EXPECT_TRUE(figure.SetSkin("other"));
    EXPECT_TRUE(figure.Bounds().Empty());
    EXPECT_FALSE(copy.Bounds().Empty());
    ExpectLog(testing::HasSubstr("has no slot \"tail\""));
    figure.SetPicture("tail", Picture());
    copy.Owner().Destroy();
}

TEST_F(FigureTest, AMisspeltSkinInATemplateIsLogged) {
    ExpectLog(testing::EndsWith("Guest: Character/doll has no skin \"cok\""));
    FromXml(R"(<canvas><figure name="Guest" skeleton="Character/doll" skin="cok"/><figure skeleton="Character/doll"/></canvas>)");
}

TEST_F(FigureTest, LatePicturesFillOnlySlotsThatStillWaitForThem) {
    ExpectLog(testing::HasSubstr("There is no atlas \"Late\""));
    auto& figure = FromXml("<canvas name='C'/>").Make("figure").Add<Figure>();
    figure.SetSkeleton(Skeleton::Read(R"({
        "bones":[["middle"],["left","middle",-100],["right","middle",100]],
        "slots":[["left","left"],["middle","middle"],["right","right"]],
        "skins":{"default":{"left":[0,0,"Late:one"],"middle":[0,0,"Late:one"],"right":[0,0,"Late:one"]}}})"));
    // Setting a null picture is a decision to keep the slot empty, so it must no longer wait for
    // the atlas. Only "middle" still waits, and the copy made below has to take over that waiting.
    figure.SetPicture("left", nullptr);
    figure.SetPicture("right", Picture());
    Figure& copy = *figure.Owner().Copy().Get<Figure>();
    Atlases::Instance().Add("Late", Atlas::Read(R"({"sprites":{"one":[0,0,0,40,20]}})", {std::make_shared<Page>(Pixels(40, 20))}));
    // "middle" gets 40 x 20 around (0, 0) and "right" keeps the 20 x 10 picture at x 100, which
    // gives -20 to 110. A filled "left" would reach to -120, and a replaced "right" to 120.
    for (Figure* each : {&figure, &copy}) ExpectBox(each->Bounds(), -20, -10, 110, 10);
}

TEST_F(FigureTest, BrokenSkeletonsSayWhatIsWrong) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"bones":[["a","b"]]})", "the parent of bone \"a\" is missing or comes after it"},
        {R"({"bones":[["a"]],"slots":[["s","b"]]})", "slot \"s\" names an unknown bone"},
        {R"({"bones":[["a"]],"skins":{"k":{"s":[]}}})", "skin \"k\" fills the unknown slot \"s\""},
        {R"({"bones":[["a"]],"animations":{"x":{"a.z":[0,1]}}})", "animation \"x\" has an invalid key: \"a.z\""},
        {R"({"bones":[["a"]],"animations":{"x":{"plus":["x"]}}})", "animation \"x\" is built on \"x\", which is missing or built on itself"},
    };
    for (auto& [json, expected] : cases) {
        std::string problem;
        // One fault makes the whole skeleton null, and the message names the part that is wrong.
        EXPECT_EQ(Skeleton::Read(json, &problem), nullptr);
        EXPECT_EQ(problem, expected);
    }
}

}  // namespace
