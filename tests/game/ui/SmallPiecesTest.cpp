// Tests of things too small for a file of their own.
#include "engine/data/Files.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/spare/BehaviourEvent.h"
#include "game/spare/UITweenNumber.h"
#include "game/ui/UISnapShotModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/BGComment.h"
#include "tests/Fixture.h"

namespace {

struct SmallPiecesTest : Fixture {};

TEST_F(SmallPiecesTest, OnlyTheFrontWindowIsSeenAndDimsTheScene) {
    Node& screen = FromXml("<canvas name='Screen'/>");
    Node* shades[3];
    for (Node*& shade : shades) {
        // Returns the shade, an image that starts switched off. Its sibling Panel stands for the
        // contents of the window, and BGComment controls how both are seen.
        shade = FromXml("<node anchor='fill'><image anchor='fill' taps='1' active='0'><BGComment/></image><image name='Panel' size='9 9'/></node>", &screen).Child(0);
        shade->SetActive(false);
    }
    // A full shade lets 1 - 0.72 = 0.28 of the light through. Two full ones would let through just
    // 0.28 * 0.28 = 0.08, so the value also shows when shades pile up.
    auto seen = [&] {   // how much of the scene's light comes through
        float light = 1;
        for (Node* shade : shades) light *= shade->Active() ? 1 - 0.72f * shade->Get<Image>()->Tint().a : 1;
        return light;
    };
    // Watches 20 frames one by one, because a flash may last a single frame, then tells which
    // shades are dark: "010" means just the middle one.
    auto dimming = [&] {
        for (int i = 0; i < 20; ++i) {
            Frames();
            EXPECT_NEAR(seen(), 0.28f, 0.01f) << "the scene must not flash";
        }
        std::string which;
        for (Node* shade : shades) which += shade->Active() && shade->Get<Image>()->Tint().a > 0 ? '1' : '0';
        return which;
    };
    auto shown = [](Node* shade) { return CanvasGroup::AlphaOf(*shade->Parent()->Find("Panel")); };
    shades[0]->SetActive(true);
    // The first window fades in, so nothing is dimmed at the moment it opens.
    EXPECT_FLOAT_EQ(seen(), 1);
    Play(0.2f);
    EXPECT_EQ(dimming(), "100");
    shades[1]->SetActive(true);
    shades[2]->SetActive(true);                            // while the shade below is still fading in
    EXPECT_EQ(dimming(), "001");
    EXPECT_EQ(shown(shades[0]) + shown(shades[1]), 0) << "covered windows must be invisible";
    // The window on top is leaving but still active. The one below must take over the shade and
    // become visible already now.
    shades[2]->Get<BGComment>()->Leave();
    EXPECT_EQ(dimming(), "010");
    EXPECT_EQ(shown(shades[1]), 1);
    shades[2]->SetActive(false);
    shades[0]->SetActive(false);
    shades[1]->SetActive(false);                           // another window takes its place
    shades[0]->SetActive(true);
    EXPECT_EQ(dimming(), "100");
    // No window below can take over, so the shade stays dark until its node is switched off.
    shades[0]->Get<BGComment>()->Leave();
    EXPECT_EQ(dimming(), "100");                           // the next window may open as soon as this one is gone
    shades[1]->SetActive(true);
    // Too short for the fade, for which the other steps allow 0.2 seconds.
    Play(0.08f);
    shades[1]->Get<BGComment>()->Leave();                  // closed before it has quite opened
    shades[0]->SetActive(false);
    EXPECT_EQ(dimming(), "010");
    shades[1]->SetActive(false);
    // With no window left the light returns at once, without a frame in between.
    EXPECT_FLOAT_EQ(seen(), 1);
    // Must be called before the window opens: its shade then starts fully dark instead of fading
    // in, and dimming() would notice a brighter first frame.
    BGComment::StayDark();                                 // a guide has ended, and leads to this window
    shades[0]->SetActive(true);
    EXPECT_EQ(dimming(), "100");
}

// Otherwise an invisible notice would take the taps that are meant for the window behind it.
TEST_F(SmallPiecesTest, ANoticeStaysVisibleWhenAWindowOpensBehindIt) {
    auto open = [this](const char* layer) {
        return FromXml(fmt::format("<canvas layer='{}'><image><BGComment/></image><image name='Panel' size='9 9'/></canvas>", layer)).Find("Panel");
    };
    // The notice is opened first, so what decides here is its layer and not the order of opening.
    Node *notice = open("Overlays"), *window = open("Windows");
    Play(0.2f);
    EXPECT_EQ(CanvasGroup::AlphaOf(*notice), 1);
    EXPECT_EQ(CanvasGroup::AlphaOf(*window), 0);
    // Destroying the notice without Leave() must also bring back the window it covered.
    notice->Parent()->Destroy();
    Play(0.2f);
    EXPECT_EQ(CanvasGroup::AlphaOf(*window), 1);
}

TEST_F(SmallPiecesTest, NumbersRollFromWhatIsShown) {
    Label& label = *FromXml("<canvas><label text='120/500'/></canvas>").Child(0)->Get<Label>();
    int done = 0;
    // The roll starts from the number in the label's text, 120, and the format puts the rest of
    // the text back around each new number.
    UITweenNumber::Roll(label, 150, 0.3f, "{0}/500").OnComplete([&] { ++done; });
    Play(0.15f);
    int half = UITweenNumber::NumberOn(label);
    EXPECT_GT(half, 120);
    EXPECT_LT(half, 150);
    Tween second = UITweenNumber::Roll(label, 300, 0.3f, "{0}/500");
    Frames();
    // The second roll must go on from the number reached so far. Starting again from 120 would
    // make the display jump back.
    EXPECT_GE(UITweenNumber::NumberOn(label), half);
    second.Complete();
    // Long enough for the first roll to finish and overwrite the text, if it were still running.
    Play(0.3f);
    EXPECT_EQ(label.Text(), "300/500");
    EXPECT_EQ(done, 0) << "the first roll was replaced, so it must not complete";
}

TEST_F(SmallPiecesTest, NumbersCountInStepsAndTakeTheirTimeAtAnyFrameRate) {
    Label& label = *FromXml("<canvas><label/></canvas>").Child(0)->Get<Label>();
    // At 60 frames a second the number changes in about every second frame: 30 steps and the start
    // make 31 texts. At 12 each frame brings a new one: 12 and the start make 13.
    for (auto [rate, numbers] : {std::pair{60, 31}, {12, 13}}) {
        label.Run(CommonUtils::DoNumberJump(label, 0, 100, 1, " %"));
        std::set<std::string> shown{label.Text()};
        for (int frame = 0; frame < rate; ++frame) {
            // The final number must not appear before the full second is over.
            EXPECT_NE(label.Text(), "100 %");
            Frames(1, 1.0f / static_cast<float>(rate));
            shown.insert(label.Text());
        }
        // One more frame makes up for rounding in the sum of the frame times.
        Frames();
        EXPECT_EQ(label.Text(), "100 %");
        EXPECT_NEAR(std::ssize(shown), numbers, 1) << rate << " frames a second";
    }
}

// Two fingers tap two buttons in the same frame: only one tap counts.
TEST_F(SmallPiecesTest, OnlyOneTapCountsInAFrame) {
    Node& all = FromXml("<canvas><button name='Soup' at='-200 0' size='90 90'/><button name='Bread' at='200 0' size='90 90'/></canvas>");
    std::string record;
    for (const char* name : {"Soup", "Bread"}) {
        Button& button = *all.Find(name)->Get<Button>();
        CommonUtils::AddClickListener(button, [&record, name] { record += name; });
    }
    Frames();
    for (Input::Action action : {Input::Action::Down, Input::Action::Up}) {
        // Both fingers are added before the next frame runs, so both presses, and later both
        // releases, arrive together.
        for (int finger : {0, 1}) Input::Instance().Add({action, finger, Screen::Instance().FromNode(*all.Child(finger), {}), {}});
        Frames(2);
    }
    EXPECT_EQ(record, "Soup");
    // Despite its name this also switches off the node itself, as the next line checks.
    CommonUtils::SetChildrenActive(all, false);
    EXPECT_FALSE(all.Active() || all.Child(0)->Active() || all.Child(1)->Active());
}

TEST_F(SmallPiecesTest, ASlowDriftIsAMoveToo) {
    Node& node = FromXml("<node/>");
    std::string record;
    auto& events = node.GetOrAdd<BehaviourEvent>();
    events.OnMoveBegin.Add([&] { record += "<"; }).Forever();
    events.OnMove.Add([&] { record += "."; }).Forever();
    events.OnMoveEnd.Add([&] { record += ">"; }).Forever();
    events.OnResized.Add([&] { record += "r"; }).Forever();
    Frames(2);
    for (int i = 1; i <= 3; ++i) {
        // Steps this small could pass for rest if they were judged one by one. Together they come
        // to 0.018, and must give one begin, one move and one end.
        node.SetLocal({0.006f * static_cast<float>(i), 0});
        Frames();
    }
    Frames(2);
    // A new size is reported at once, without a frame, and does not count as a move.
    node.SetSize({10, 10});
    EXPECT_EQ(record, "<.>r");
}

TEST_F(SmallPiecesTest, ACardCanBeSharedEvenIfItCannotBeSaved) {
    Templates::Instance().Add("UI/Card", "<node name='Card' size='60 80'><image anchor='fill' color='#ff0000'/></node>");
    // Runs on the card before the picture is taken. The template is red, so a blue picture proves
    // that the change was included.
    auto blue = [](Node& card) { card.Child(0)->Get<Image>()->SetTint({0, 0, 1}); };
    std::string file = folder + "/card.jpg", card = UISnapShotModel::SnapShot("UI/Card", file, blue);
    EXPECT_EQ(Files::Read(file), card);
    auto pixels = Pixels::Decode(card);
    ASSERT_TRUE(pixels);
    EXPECT_EQ(pixels->width, 60);
    EXPECT_EQ(pixels->height, 80);
    // JPEG does not keep colours exactly, so the blue in the middle just has to be strong.
    EXPECT_GT(pixels->At(30, 40)[2], 200);
    ExpectLog(testing::HasSubstr("Cannot write"));
    // The path treats the picture as a folder, so writing must fail. The caller still gets the
    // same bytes and can share them.
    EXPECT_EQ(UISnapShotModel::SnapShot("UI/Card", folder + "/card.jpg/in a file", blue), card);
}

}  // namespace
