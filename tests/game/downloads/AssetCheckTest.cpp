/*
 * Runs the check of all downloadable content against the test server and reads its outcome from
 * the text on the screen. It runs once with nothing to download and once with the full content. A
 * second test opens the same check by hidden buttons.
 */
#include "game/downloads/AssetCheck.h"

#include "engine/ui/Label.h"
#include "game/downloads/ResourcesManager.h"
#include "tests/game/net/ServerFixture.h"

using testing::HasSubstr;
using testing::Not;

namespace {

class AssetCheckTest : public ServerFixture {
protected:
    std::string Log() { return At("AssetCheck/Scroll/Content/Text").Get<Label>()->Text(); }
    void Run() {
        ResourcesManager::Instance();
        AssetCheck::CheckStart();
        // The check ends either with its final message or with the status of a failed request, so
        // the wait must accept both.
        Await([this] { return Log().find("!!!") != std::string::npos || Log().find("StatusCode") != std::string::npos; });
    }
};

TEST_F(AssetCheckTest, AllContentPasses) {
    Run();
    EXPECT_THAT(Log(), HasSubstr("StatusCode = 404"));

    ServeContent();
    Run();
    EXPECT_THAT(Log(), HasSubstr("init version done"));
    EXPECT_THAT(Log(), HasSubstr("success!!!"));
    EXPECT_THAT(Log(), Not(HasSubstr("#880000")));
    Frames(2);
    Picture("check.png");
}

TEST_F(AssetCheckTest, HiddenButtonsOpenTheCheck) {
    Node& screen = FromXml("<canvas name='Screen'><button name='Left' size='90 90' at='-200 0'/><button name='Right' size='90 90' at='200 0'/>"
                           "<EnterAssetCheck left='Left' right='Right'/></canvas>");
    // Sixteen pairs of taps, left and then right, must not be enough to open the check by
    // accident. It has to appear during the third round, by the 24th pair at the latest.
    for (int round = 0; round < 3; ++round) {
        EXPECT_FALSE(Scene::Instance().Find("AssetCheck"));
        for (int tap = 0; tap < 8; ++tap) {
            Tap(*screen.Find("Left"));
            Tap(*screen.Find("Right"));
        }
    }
    EXPECT_TRUE(Scene::Instance().Find("AssetCheck"));
}

}  // namespace
