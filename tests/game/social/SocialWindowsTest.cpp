// The letter box, the friends' window and the support, as a player uses them.
#include "engine/core/Device.h"
#include "engine/data/Files.h"
#include "engine/draw/Image.h"
#include "engine/net/Http.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "game/boot/SDKEventsHandler.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCommon.h"
#include "game/social/ShareModel.h"
#include "game/social/friends/InviteBackgroundController.h"
#include "game/social/guild/GuildInviteModel.h"
#include "game/social/guild/members/GuildInviteUIController.h"
#include "game/social/support/ContactUsModel.h"
#include "game/ui/widgets/LinkImageText.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "proto/user_complain.pb.h"
#include "server/Guild.h"
#include "tests/game/guide/GuideHole.h"
#include "tests/game/net/Reported.h"
#include "tests/game/social/SocialFixture.h"

using testing::AllOf, testing::Contains, testing::HasSubstr, testing::Not;

namespace {

struct SocialWindowsTest : SocialFixture {
    static bool OpensWindow(CheckPlace place) {
        int before = UIManager::Instance().OtherUICount({});
        CheckSteps::Run(place);
        return UIManager::Instance().OtherUICount({}) > before;
    }
    static void Open(const std::string& path) { UIManager::Instance().OpenWindow(path, UIWindowType::PopupTip); }
};

TEST_F(SocialWindowsTest, ManyLettersAndALongOneCanBeRead) {
    std::string ten;
    for (int i = 1; i <= 60; ++i) ten += fmt::format("{}. The soup was good, and so was the one after it, although the spoon disagreed.\n\n", i);
    for (int i = 1; i < 100; ++i) SendLetter(fmt::format("old{}", i), fmt::format("Weekly letter no. {}", i), "Nothing new.");
    SendLetter("long", "About all the soups that I have ever had", "See <a href=https://example.com/soup>my list</a>!\n\n" + ten, 5);
    FetchLetters();
    Open("Common/FBMailBox");
    Play(0.5f);
    Pictures("letters");
    auto* rows = At("FBMailBox/__Panel/Scroll View").Get<LongList>();
    ASSERT_GE(rows->Count(), 100);
    Node* row = nullptr;
    for (int i = 0; i < 3 && !row; ++i)
        if (Node* each = rows->CellOf(i); each && each->Find("Text")->Get<Label>()->Text().starts_with("About")) row = each;
    ASSERT_TRUE(row);
    Tap(*row->Find("Button"));
    Play(0.5f);
    Pictures("letter-long");
    std::string opened;
    Device::Instance().SetBrowser([&](const std::string& url) { opened = url; return true; });
    Node& words = At("Mail/__Panel/Paper/Scroll View/Content/Text1");
    for (float x = 0; x < 200 && opened.empty(); x += 20) TapAt(Screen::Instance().FromNode(words, words.Rect().low + Vec2{x, words.Size().y - 14}));
    EXPECT_EQ(opened, "https://example.com/soup");
    EXPECT_TRUE(MailModel::Instance().GetIsReadStateById("long"));
    int before = Diamonds();
    AwaitEvent<ClaimedSystemMailRewardEvent>([&] { Tap("Mail/__Panel/Button"); });
    EXPECT_EQ(Diamonds(), before + 5);
}

TEST_F(SocialWindowsTest, FriendsCanBeSentEnergyAndInvited) {
    DollConfigManager::InitConfig();
    PlayerSave().RoleData.Gender = 2;
    PlayerSave().RoleData.CreatedTime = 1;
    RoleManager::Instance().mainRole()->Wear(RoleData::New(Gender::Female));
    InviteBackgroundController::Open(InviteTab::Send, "lobby");
    Play(0.3f);
    Pictures("friends-guest");
    Await([] { return WorldGuideManager::Instance().IsRunning(); });
    for (int step = 1; step <= 5; ++step) {                  // the guide leads through the three pages, once
        Play(1.5f);
        EXPECT_TRUE(WorldGuideManager::Instance().IsRunning()) << step;
        Picture(fmt::format("friends-guide{}.png", step));
        TapAt(GuideHole().value_or(Vec2{600, 400}));
    }
    Play(0.5f);
    EXPECT_TRUE(WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_FriendInviteAskSend));
    Pictures("friends-signin");
    UIManager::Instance().CloseAllWindows();
    Pass((23 * hour - Clock::Instance().UtcNow() % day + day) % day);
    SignIn();
    InviteBackgroundController::Open(InviteTab::Send, "lobby");
    EXPECT_FALSE(At("InviteBackground/__Panel/InviteItem2").Active()) << "the lists of friends have not arrived yet";
    UIManager::Instance().CloseAllWindows();
    FetchFriends();
    InviteBackgroundController::Open(InviteTab::Send, "lobby");
    Play(0.5f);
    Pictures("friends-send");
    AwaitEvent<SentToFriendGiftEvent>([&] { Tap("InviteBackground/__Panel/LayoutButton/SendallButton"); });
    EXPECT_TRUE(FBModel::Instance().FBFriendsSendingTo().empty());
    Pictures("friends-done");
    Tap("InviteBackground/__Panel/ToggleGroup/InviteButton");
    Await([] { return !WaitingManager::Instance().IsOpening(); });
    Play(0.5f);
    Tap("InviteBackground/__Panel/LayoutButton/InviteButton2");
    Play(0.5f);
    Pictures("share");
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Play(0.5f);
    Picture("share-copied.png");
    Play(1);
    std::string link = Device::Instance().Clipboard();
    EXPECT_THAT(link, HasSubstr("/landing_page/invite?locale=en&invite_code=1"));
    Pictures("friends-howto");
    Tap("Notice/__Panel/OkButton");
    Play(0.5f);
    UIManager::Instance().CloseAllWindows();

    // Somebody follows the link, taps the page's button, and has won the first levels a day later. Then the invitation pays, once.
    int before = Diamonds();
    HttpRequest visit{.method = HttpMethod::Post, .headers = {{"Origin", link.substr(0, link.find("/landing_page"))}}};
    visit.url = link;
    int visits = 0;
    for (int i = 0; i < 2; ++i) Http::Instance().Send(FBModel::Instance(), visit, [&](HttpReply reply) { visits += reply.status == 200; });
    Await([&] { return visits == 2; });
    Pass(day);
    for (int i = 0; i < 2; ++i) {
        InviteBackgroundController::Open(InviteTab::Invite, "lobby");
        Await([] { return !WaitingManager::Instance().IsOpening(); });
        Play(0.5f);
        EXPECT_EQ(Diamonds(), before + 5 + 10);
        Pictures("friends-invited");
        UIManager::Instance().CloseAllWindows();
        Frames(2);
    }

    AwaitEvent<RefreshSystemMailEvent>([] { Open("Common/FBMailBox"); });
    Play(0.5f);
    Tap("Mail/__Panel/Button");                              // the server's welcome letter opens by itself
    Play(0.5f);
    Tap("FBMailBox/__Panel/ToggleGroup/FriendButton");
    Play(0.5f);
    Pictures("letters-friends");
    auto heads = [&list = *At("FBMailBox/__Panel/Scroll View").Get<LongList>()] {
        std::vector<const Sprite*> all;
        for (int row = 0; row < 3; ++row) all.push_back(list.CellOf(row)->Find("HeadGroup/Icon")->Get<Image>()->Sprite().get());
        return all;
    };
    std::vector<const Sprite*> known = heads();
    EventDispatcher::Raise(RefreshFriendMailEvent{});
    Frames();
    EXPECT_EQ(heads(), known) << "when the list changes, friends shouldn't look like anybody for a moment";
}

TEST_F(SocialWindowsTest, FriendsWithoutAGuildCanBeInvitedToIt) {
    DollConfigManager::InitConfig();
    WorldGuideManager::Instance().StopAllGuide();
    auto answered = [] { return !WaitingManager::Instance().IsOpening(); };
    GuildInviteUIController::Open();
    Play(0.5f);
    Await(answered);
    Tap("GuildInviteUI/__Panel/ToggleGroup/FriendToggle");
    Play(0.5f);
    Tap("GuildInviteUI/__Panel/NotBindFBGroup/BindButton");
    Play(0.5f);
    SignIn();
    Tap("FBLoginFirst/__Panel/CloseButton");
    Play(0.5f);
    Await(answered);
    EXPECT_TRUE(CanTap("GuildInviteUI/__Panel/CloseButton")) << "the window should have stayed open, with the selected players";
    const char* list = "GuildInviteUI/__Panel/PlayerList";
    EXPECT_EQ(At(list).Get<LongList>()->Count(), 4) << "the friends should be listed after signing in";
    UIManager::Instance().CloseAllWindows();

    auto look = [&](const char* picture) {
        GuildInviteUIController::Open();
        Play(0.5f);
        Await(answered);
        Tap("GuildInviteUI/__Panel/ToggleGroup/FriendToggle");
        Await(answered);
        Play(0.5f);
        Pictures(picture);
    };
    look("guild-invite-friends");
    EXPECT_EQ(At(list).Get<LongList>()->Count(), 4);
    EXPECT_FALSE(At("GuildInviteUI/__Panel/NoFriends").Active());
    UIManager::Instance().CloseAllWindows();
    town.Change([](Stores& stores) {
        Guild& guild = stores.Of<Guild>().Add();
        guild.Join(1, CurrentPlayerId(), "Chef");
        for (size_t i = 0; i < 4; ++i) guild.Join(1, People::Uid(People::FriendsGuild, i), "Somebody");
    });
    look("guild-invite-nobody");
    EXPECT_TRUE(At("GuildInviteUI/__Panel/NoFriends").Active());
}

// The server has to learn for each player number that guilds are unlocked.
TEST_F(SocialWindowsTest, GuildInvitationsArriveAfterSwitchingAccounts) {
    Scene::Instance().Make("Events").Add<SDKEventsHandler>();
    ClientMgr::Instance().DebugFinishLevel(1022);
    auto canBeInvited = [this] {
        bool opened = false;
        town.Change([&opened](Stores& stores) {
            for (const PlayerGuildData& data : stores.Of<PlayerGuildData>()) opened |= data.player == CurrentPlayerId() && data.opened;
        });
        return opened;
    };
    GuildInviteModel::Instance().Fetch();
    Await(canBeInvited);
    town.Change([](Stores& stores) { stores.Of<Player>().Add().facebookId = "1001"; });
    SignIn();
    ASSERT_FALSE(canBeInvited());
    GuildInviteModel::Instance().Fetch();
    Await(canBeInvited);
}

TEST_F(SocialWindowsTest, SupportAnswersAMessage) {
    ContactUsModel& talk = ContactUsModel::Instance();
    auto messages = [&talk] { return talk.MessageList ? talk.MessageList->messages_size() : -1; };
    Open("Common/ContactUs");
    Await([&] { return messages() == 0; });
    Play(0.5f);
    Pictures("support-empty");
    Tap("ContactUs/__Panel/Button/UpgradeButton");
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    Play(0.5f);
    At("ContactUs/__Panel/Button/InputField")
        .Get<InputField>()
        ->SetText("My toaster is broken.\nIt says that it is a kettle,\nand the kettle agrees with it.");
    Play(0.5f);
    Pictures("support-writing");
    At("ContactUs/__Panel/Button/InputField").Get<InputField>()->SetText("My toaster is broken 🔥 Is that meant to happen?");
    Tap("ContactUs/__Panel/Button/UpgradeButton");
    Await([&] { return messages() == 1; });
    EXPECT_TRUE(talk.NeedCheckContactUs);
    EXPECT_EQ(At("ContactUs/__Panel/Button/InputField").Get<InputField>()->Text(), "");
    Pass(11'000);
    talk.NeedRefreshMsgList = true;
    Await([&] { return messages() == 2; });
    Play(0.5f);
    Pictures("support");
    EXPECT_THAT(talk.MessageList->messages(1).message(), HasSubstr("nobody is reading along"));
    EXPECT_FALSE(talk.NeedCheckContactUs);

    At("ContactUs/__Panel/Button/InputField").Get<InputField>()->SetText("And the fridge");
    UIManager::Instance().CloseWindow("Common/ContactUs");
    Frames(2);
    Open("Common/ContactUs");
    EXPECT_EQ(At("ContactUs/__Panel/Button/InputField").Get<InputField>()->Text(), "And the fridge") << "the unsent text should be kept";
    Await([] { return !WaitingManager::Instance().IsOpening(); });

    UIManager::Instance().CloseWindow("Common/ContactUs");
    RedPointCenter::Instance().Set("setting.contact_us", 1);
    talk.MessageList.reset();
    Open("Common/ContactUs");
    UIManager::Instance().CloseWindow("Common/ContactUs");
    Await([&] { return messages() == 2; });
    EXPECT_EQ(RedPointCenter::Instance().Get("setting.contact_us"), 1) << "the player has not seen the answer";
}

TEST_F(SocialWindowsTest, EachPromptOpensOnceADayAfterAWonLevel) {
    Pass(0);
    EXPECT_FALSE(OpensWindow(CheckPlace::CheckFBLogin)) << "no level was won";
    ClientMgr::Instance().IsLastLevelSuccess = true;
    std::string page;
    Device::Instance().SetBrowser([&](const std::string& url) { page = url; return true; });

    ASSERT_TRUE(OpensWindow(CheckPlace::CheckFBLogin));
    Play(0.5f);
    Pictures("ask-signin");
    Tap("FBLoginFirst/__Panel/CloseButton");
    Play(2.1f);
    EXPECT_FALSE(OpensWindow(CheckPlace::CheckFBLogin));
    EXPECT_THAT(Reported("game_event"), AllOf(Contains(HasSubstr("BIND_FACEBOOK_LATER")), Not(Contains(HasSubstr("SAVE_PROGRESS_CLOSE")))));

    ASSERT_TRUE(OpensWindow(CheckPlace::CheckFacebookLike));
    Play(0.5f);
    Pictures("ask-like");
    Tap("FBLike/__Panel/FirstButton");
    EXPECT_EQ(page, town.Address() + "/page?locale=en");
    Play(2.5f);
    EXPECT_TRUE(EnergyModel::Instance().IsEnergyUnlimited());
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/RewardNWInfinityEnergy"));
    UIManager::Instance().CloseAllWindows();

    ASSERT_TRUE(OpensWindow(CheckPlace::CheckRateLikeBind));
    Play(0.5f);
    Pictures("ask-rate");
    Tap("RateUs/__Panel/CloseButton");
    Play(0.5f);
    EXPECT_FALSE(OpensWindow(CheckPlace::CheckRateLikeBind));
    ClientMgr::Instance().IsDoubleCoin = true;       // the player has just watched a video, so no advert comes
    EXPECT_FALSE(OpensWindow(CheckPlace::CheckShowAds));
    Pass(day);
    EXPECT_FALSE(OpensWindow(CheckPlace::CheckRateLikeBind)) << "no level was won since";
    ClientMgr::Instance().IsLastLevelSuccess = true;
    EXPECT_FALSE(OpensWindow(CheckPlace::CheckFacebookLike)) << "the player follows the page already";
    ASSERT_TRUE(OpensWindow(CheckPlace::CheckRateLikeBind));
    Play(0.5f);
    Tap("RateUs/__Panel/LaterButton");
    Play(0.5f);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/ContactUs"));
    Pass(day);
    EXPECT_FALSE(OpensWindow(CheckPlace::CheckRateLikeBind));
}

TEST_F(SocialWindowsTest, AddressesBecomeLinks) {
    const std::pair<const char*, const char*> cases[] = {
        {"see http://a.example/d.e?f=1, now", "see <a href=http://a.example/d.e?f=1>http://a.example/d.e?f=1</a>, now"},
        {"http://a.b http://a.b/c", "<a href=http://a.b>http://a.b</a> <a href=http://a.b/c>http://a.b/c</a>"},
        {"<a href=https://a.b>x</a> https://a.b.", "<a href=https://a.b>x</a> <a href=https://a.b>https://a.b</a>."},
        {"file:///etc/passwd http://a http://", "file:///etc/passwd http://a http://"}};
    for (auto [text, marked] : cases) EXPECT_EQ(LinkImageText::MarkLinks(text), marked);
    std::string endless = "https://" + std::string(30'000, 'a');
    EXPECT_EQ(LinkImageText::MarkLinks(endless), endless);
}

TEST_F(SocialWindowsTest, SharedPicturesShowThePlayersCharacter) {
    DollConfigManager::InitConfig();
    PlayerSave().RoleData.Gender = 2;
    PlayerSave().RoleData.CreatedTime = 1;
    auto card = [](Gender gender) {
        RoleManager::Instance().mainRole()->Wear(RoleData::New(gender));
        ShareModel::Instance().ShareAchievement("Soup");
        return Files::Read(Files::CacheFolder() + "/ShareImages/share_achievement_1.jpg").value_or("");
    };
    std::string hers = card(Gender::Female);
    EXPECT_FALSE(hers.empty());
    EXPECT_TRUE(hers != card(Gender::Male));
}

TEST_F(SocialWindowsTest, TheNextFreeInvitationPlaceIsInView) {
    town.Change([since = static_cast<uint64_t>(Clock::Instance().UtcNow())](Stores& stores) {
        for (uint64_t id = 10'000; id < 10'007; ++id) stores.Of<Player>().Find(1)->invited.push_back({.id = id, .since = since});
    });
    DollConfigManager::InitConfig();
    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_FriendInviteAskSend);
    InviteBackgroundController::Open(InviteTab::Invite, "lobby");
    Await([] { return !WaitingManager::Instance().IsOpening(); });
    Play(0.5f);
    Pictures("friends-seven");
    auto& strip = *At("InviteBackground/__Panel/InviteItem1/MainGroup").Get<LongList>();
    EXPECT_EQ(strip.Count(), 8);
    EXPECT_TRUE(strip.CellOf(7));
}

TEST_F(SocialWindowsTest, InvitationRewardsComeBeforeTheGuide) {
    auto since = static_cast<uint64_t>(Clock::Instance().UtcNow()) - 2 * day;
    town.Change([since](Stores& stores) { stores.Of<Player>().Find(1)->invited.push_back({.id = 10'000, .since = since, .finished = true}); });
    DollConfigManager::InitConfig();
    InviteBackgroundController::Open(InviteTab::Invite, "lobby");
    auto reward = [] { return UIManager::Instance().GetUIWindow(CommonGetRewardController::Path); };
    Await([&] { return reward(); });
    Play(2);
    EXPECT_FALSE(WorldGuideManager::Instance().IsRunning());
    reward()->Close();
    Play(1);
    EXPECT_TRUE(WorldGuideManager::Instance().IsRunning());
}

}  // namespace
