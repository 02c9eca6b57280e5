// One player with a phone and a tablet: every present is given once, on whichever device the player takes it.
#include "engine/data/Digests.h"
#include "game/core/EventManager.h"
#include "game/net/ProfileSync.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "proto/account.pb.h"
#include "proto/coupon.pb.h"
#include "tests/game/social/SocialFixture.h"

using Tessaly::Network::API::Protocol::CLogin;
using Tessaly::Network::API::Protocol::SLogin;

namespace {

class TwoDevicesTest : public SocialFixture {
protected:
    // Starts the game on that device, with the save that it has. If the server has another one, takes the server's.
    void StartOn(const std::string& device) {
        int64_t now = Clock::Instance().UtcNow();
        Fixture::Restart(folder + "/" + device);
        Clock::Instance().SetUtc(now);
        Clock::Instance().SetTargetFrameRate(1'000'000);
        LoadTexts();
        GameConfigManager::InitConfigs();
        ConfigurationController::Instance().UseServer(town.Address(), "test");
        CLogin login;
        login.set_device_id("anna");
        login.set_checksum(Sha1Of("annatest"));
        bool done = false;
        APIManager::Instance().Send(APIManager::Instance(), login, [&](const SLogin& reply) {
            AccountManager::Instance().token = reply.token();
            AccountManager::Instance().loginStatus = LoginStatus::LOGIN;
            StorageManager::Instance().GetStorage<StorageCommon>().PlayerId = player = reply.player_id();
            done = true;
        });
        Await([&] { return done; });
        std::optional<Profile> offered;
        Subscription conflict = EventManager::Instance().Listen<ProfileConflictEvent>([&](const ProfileConflictEvent& event) {
            event.Handled = true;
            offered = event.ServerProfile;
        });
        done = false;
        ProfileSync::Instance().GetOrCreateProfile(ProfileSync::Instance(), [&done](bool) { done = true; });
        Await([&] { return done || offered; });
        if (offered) ProfileSync::Instance().ResolveProfileConflict(*offered, true);
        Frames(3);
    }
    void Upload() {
        StorageManager::Instance().SyncForceRemote = true;
        Frames(1, 0);
        Await([] { return !ProfileSync::Instance().Busy(); });
    }
    void SendLetter(const std::string& id) {
        town.Change([&](Stores& stores) {
            Mail mail;
            mail.set_mail_id(id);
            mail.add_rewards()->set_reward_type("diamond");
            mail.mutable_rewards(0)->set_reward_value(5);
            stores.Of<Player>().Find(player)->mails.push_back(mail);
        });
    }
    void Claim(const std::string& id) {
        FetchLetters();
        MailModel::Instance().ClaimMail(id);
        Await([&] { return !MailModel::Instance().IsClaiming(id); });
    }

    uint64_t player = 0;
};

}  // namespace

TEST_F(TwoDevicesTest, APresentPaysOnceAcrossDevices) {
    StartOn("phone");
    int before = Diamonds();
    SendLetter("first");
    Claim("first");
    EXPECT_EQ(Diamonds(), before + 5);
    Upload();

    StartOn("tablet");
    EXPECT_EQ(Diamonds(), before + 5);
    FetchLetters();
    EXPECT_FALSE(MailModel::Instance().Find("first"));
    SendLetter("second");
    Claim("second");
    EXPECT_EQ(Diamonds(), before + 10);
    Upload();

    // The phone was offline with its old save, and claims the same letter before it knows about the tablet.
    StartOn("phone");
    EXPECT_EQ(Diamonds(), before + 10);
    Claim("second");
    EXPECT_EQ(Diamonds(), before + 10);
    SendLetter("third");
    Claim("third");                                          // not uploaded
    StartOn("tablet");
    Claim("third");
    EXPECT_EQ(Diamonds(), before + 15) << "the save with the phone's reward was never uploaded";
    Upload();
    StartOn("phone");
    EXPECT_EQ(Diamonds(), before + 15);
    Claim("third");
    EXPECT_EQ(Diamonds(), before + 15);
}

TEST_F(TwoDevicesTest, ACouponPaysOnceAcrossDevices) {
    auto follow = [] {
        DeepLinkModel::Instance().OnWorking(DeepLinkEvent({{"couponId", "tram"}, {"route", "coupon"}}));
        HttpPeer<>::Await([] { return !DeepLinkModel::Instance().IsClaiming(); });
    };
    StartOn("phone");
    int before = Diamonds();
    follow();
    EXPECT_EQ(Diamonds(), before + 2);
    Upload();
    StartOn("tablet");
    follow();
    EXPECT_EQ(Diamonds(), before + 2);
}
