// A letter that opens by itself does so when the player enters the lobby, not one level later.
#include "game/social/mail/MailModel.h"
#include "server/Player.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/boot/PlayerFixture.h"

#include "proto/mail.pb.h"

namespace {

struct FirstLetterTest : PlayerFixture {
    static bool IsOpen(const char* path) { return UIManager::Instance().GetUIWindow(path); }
    void Start() {
        server.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));
        QuietLobby({CheckPlace::TheFirstCheck, CheckPlace::CheckSystemMail});
        GameMain::Start();
        GoOnUntil([] { return IsOpen("Common/MainUI") && !UIManager::Instance().IsChangingScene(); }, false);
    }
    void Write(const std::string& id) {
        server.Change([&](Stores& stores) {
            Tessaly::Network::API::Protocol::Mail mail;
            mail.set_mail_id(id);
            mail.set_mail_type(mail.NORMAL);
            mail.set_is_pop(true);
            mail.mutable_mail_info()->set_title("Hello");
            mail.mutable_mail_info()->set_message("The oven is warm.");
            stores.Of<Player>().Find(1)->mails = {mail};
        });
    }
};

TEST_F(FirstLetterTest, OpensEvenIfTheMailArrivesLate) {
    SkipIntroduction(1011);
    Start();
    Await([this] {                                   // until the server has written its own welcome letter, which ours replaces
        FastFrame();
        return MailModel::Instance().HasMails();
    });
    for (bool late : {false, true}) {
        SCOPED_TRACE(late ? "late" : "in time");
        Write(late ? "late" : "early");
        Restart(1);
        if (late) server.Fail("GET /api/mail", {.held = true, .times = Fault::Always});
        Start();
        if (late) {
            Play(2);
            EXPECT_FALSE(IsOpen("Common/Mail"));
            server.ClearFaults();
        }
        GoOnUntil([] { return IsOpen("Common/Mail"); }, false);
        Play(0.5f);
        EXPECT_EQ(At("Mail/__Panel/Ribbon/__TitleText").Get<Label>()->Text(), "Hello");
        Tap("Mail/__Panel/Button");
        Play(1);
        EXPECT_TRUE(CanTap(start)) << VisibleCanvases();
        EXPECT_FALSE(IsOpen("Common/Mail")) << "opened a second time";
    }
}

}  // namespace
