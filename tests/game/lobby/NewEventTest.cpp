#include "game/lobby/NewEventModel.h"

#include "engine/draw/Pixels.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "proto/others.pb.h"
#include "tests/game/activity/SeasonFixture.h"

using Tessaly::Network::API::Protocol::Announcement;
using Tessaly::Network::API::Protocol::SListAnnouncements;

namespace {

class NewEventTest : public SeasonFixture {
protected:
    static NewEventModel& News() { return NewEventModel::Instance(); }

    void SetUp() override {
        SeasonFixture::SetUp();
        std::filesystem::remove(folder + "/served");
        Files::MakeFolders(folder + "/served/android");
        Pixels picture(60, 30);
        std::ranges::fill(picture.rgba, 200);
        Files::Replace(folder + "/served/android/news.png", picture.Png());
        Save().MaxLevel = 1020;
        Save().UpgradeData.MapUnlockOrder.Add(1);
        ClientMgr::Instance().DebugFinishLevel(1020);
    }
    static void Add(SListAnnouncements& reply, const std::string& url, const std::string& condition, const std::string& text) {
        Announcement& made = *reply.add_announcement();
        made.set_img_url(url);
        made.set_player_condition(condition);
        made.set_msg_text(text);
        made.set_cd_seconds(3600);
    }
    void Ask(const SListAnnouncements& reply) {
        server.SetAnswer(reply);
        News().GetUpdateInfo();
        AwaitNoRequests();
    }
    static void AwaitPicture() {
        Await([frames = 0]() mutable { return News().GetOpenState() || ++frames > 100'000; });
    }
    const std::string picture = server.Address() + "/android/news.png";
};

TEST_F(NewEventTest, PlayersGetOnlyNewsMeantForThem) {
    StorageManager::Instance().GetStorage<StorageCommon>().InstalledAt = 2000;
    struct Case {
        const char* condition;
        bool applies;
    };
    for (const Case& each : {Case{"", true}, Case{R"({"isPaid":true})", false}, Case{R"({"isPaid":false,"other":1})", true}, Case{R"({"isFacebook":true})", false},
                             Case{R"({"createdTimeRange":[1000,2000]})", true}, Case{R"({"createdTimeRange":[1000,1999]})", false},
                             Case{R"({"createdTimeRange":[1000]})", false}, Case{R"({"platform":3})", true}, Case{R"({"platform":0})", false},
                             Case{R"({"maxNativeVersion":{"2":"1"}})", true}, Case{R"({"maxNativeVersion":{"3":"0"}})", false},
                             Case{R"({"maxNativeVersion":{"3":"9999999"}})", true}, Case{R"({"maxNativeVersion":{"3":9999999}})", true},
                             Case{"no json", false}}) {
        SCOPED_TRACE(each.condition);
        if (std::string(each.condition) == "no json") ExpectLog(testing::HasSubstr("cannot be read"));
        SListAnnouncements reply;
        Add(reply, picture, each.condition, "for this player");
        Ask(reply);
        if (each.applies) AwaitPicture();
        EXPECT_EQ(News().GetOpenState(), each.applies);
        if (HasFailure()) return;
    }
}

TEST_F(NewEventTest, NewsWaitsForItsPictureAndHasACooldown) {
    SListAnnouncements reply;
    Add(reply, "", "", "without a picture");
    Add(reply, picture, R"({"isPaid":true})", "not for this player");
    Add(reply, picture, "", "Pizza has come to town, and everybody wants some!");
    Ask(reply);
    AwaitPicture();
    EXPECT_EQ(News().GetText(), "Pizza has come to town, and everybody wants some!");
    ASSERT_TRUE(UIManager::Instance().OpenWindow("Common/NewEvent", UIWindowType::Normal));
    Play(0.5f);
    Pictures("news");
    Tap("NewEvent/__Panel/CloseButton");
    Play(0.5f);
    EXPECT_FALSE(News().GetOpenState());
    SetTime(noon + 3'660'000);
    EXPECT_TRUE(News().GetOpenState());
    News().MarkShown();
    SetTime(noon);
    EXPECT_TRUE(News().GetOpenState()) << "the clock was ahead";
}

}  // namespace
