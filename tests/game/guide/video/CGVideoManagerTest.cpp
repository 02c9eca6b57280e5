// The film at the beginning: however it ends, the game must go on.
#include "game/guide/video/CGVideoManager.h"

#include "engine/draw/Sprite.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Film.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/guide/video/CGSubtitleParser.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/ui/WindowFixture.h"

namespace {

struct CGVideoManagerTest : WindowFixture {
    void Begin() {
        CGVideoManager::Instance().PlayVideo(UIRoot::Instance().mRoot(), [this] { ++doneCalls; });
        EXPECT_EQ(doneCalls, 0) << "`done` must not run inside PlayVideo";
    }
    Film* Shown() { return UIRoot::Instance().mRoot().GetBelow<Film>(); }
    void Start() {
        Begin();
        Atlases::Instance().Wait();
        Until([this] { return Shown() && Shown()->Playing(); });
    }
    int doneCalls = 0;
};

TEST_F(CGVideoManagerTest, PlaysToTheEnd) {
    Ref<Track> title = Sound::Instance().PlayMusic("Audios/BGM/bgm_title/bgm_title");
    Start();
    const std::pair<float, const char*> moments[] = {{4, "1"}, {7.1f, "1-2"}, {10, "2"}, {13.5f, "2-3"}, {15.5f, "3"}, {17.1f, "3-4"}, {19, "4"},
                                                     {20.3f, "4-5"}, {22.5f, "5"}, {23.3f, "5-6"}, {24.5f, "6"}, {26, "end"}};
    for (auto [time, name] : moments) {
        Until([&, time = time] { return Shown()->Time() >= time; }, 30);
        Pictures(std::string("film-") + name);
    }
    EXPECT_FALSE(title) << "the title's music must stop when the film begins";
    std::weak_ptr<Page> largest;
    Atlases::Instance().Find("CG/Film:band", [&](const SpriteRef& sprite) { largest = sprite->page; });
    EXPECT_FALSE(largest.expired());
    EXPECT_EQ(doneCalls, 0);
    Play(2);
    EXPECT_TRUE(largest.expired()) << "the film's pictures must not stay in memory";
    EXPECT_EQ(doneCalls, 1);
    EXPECT_FALSE(Shown());
    EXPECT_FALSE(CGVideoManager::Instance().IsVideoPlaying());
}

TEST_F(CGVideoManagerTest, ItsMusicObeysTheSwitchForMusic) {
    Start();
    Ref<Track> music = UIRoot::Instance().mRoot().GetBelow<SoundSource>()->track;
    ASSERT_TRUE(music);
    Sound::Instance().SetMusicOn(false);
    EXPECT_FALSE(music->Playing());
}

TEST_F(CGVideoManagerTest, CallsDoneOnceHoweverItEnds) {
    struct Case {
        const char* name;
        std::function<void()> end;
    };
    const Case cases[] = {
        {"skipped", [this] {
             Until([this] { return CanTap("UICGVideo/SkipButton"); }, 15);
             Tap("UICGVideo/SkipButton");
         }},
        {"stopped", [] { CGVideoManager::Instance().StopVideo(); }},
        {"its tree is gone", [this] { At("UICGVideo").Destroy(); }},
    };
    for (const Case& each : cases)
        for (bool atOnce : {true, false}) {
            SCOPED_TRACE(each.name);
            doneCalls = 0;
            if (atOnce) Begin();
            else Start();
            Frames(2);
            each.end();
            Play(1);
            EXPECT_EQ(doneCalls, 1);
            EXPECT_FALSE(CGVideoManager::Instance().IsVideoPlaying());
        }
    for (const char* missing : {"CG/Intro4", "UI/Common/UICGVideo"}) {
        SCOPED_TRACE(missing);
        doneCalls = 0;
        Templates::Instance().Add(missing, "<broken");
        AllowLog(testing::_);
        Begin();
        Play(1);
        EXPECT_EQ(doneCalls, 1);
    }
}

TEST_F(CGVideoManagerTest, ReadsSubtitles) {
    const std::string file =
        "\xEF\xBB\xBF"
        "1\r\n00:00:01,000 --> 00:00:03,500\r\na\r\nb\r\n\r\n"
        "2\n00:00:05,000 --> soon\n00:00:05.000 --> 00:01:06,000\nc";
    auto blocks = CGSubtitleParser::Load(file);
    ASSERT_EQ(blocks.size(), 2u);
    EXPECT_EQ(blocks[0].Text, "a\r\nb\r\n");
    EXPECT_EQ(blocks[1].Text, "c");
    EXPECT_EQ(blocks[1].Index, 2);
    EXPECT_DOUBLE_EQ(blocks[1].Length(), 61);

    CGSubtitleParser subtitles(file);
    auto at = [&](double time) { return subtitles.GetForTime(time) ? subtitles.GetForTime(time)->Index : -1; };
    EXPECT_EQ(at(0.5), 0);
    EXPECT_EQ(at(1), 1);
    EXPECT_EQ(at(4), 0);
    EXPECT_EQ(at(5), 2);
    EXPECT_EQ(at(66), -1);
}

}  // namespace
