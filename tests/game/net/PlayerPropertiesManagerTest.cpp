/*
 * Checks how players are sorted into purchase groups, how long their properties are kept, and how
 * the server dates their last visit. The tests log in to a test server, change the save or the
 * server's records, and call Init, which fetches the properties and settles m_PlayerType. What was
 * fetched outlives a restart, but not a change of player.
 */
#include "game/net/PlayerPropertiesManager.h"

#include "engine/data/Files.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "proto/personas/personas_api.pb.h"
#include "server/Player.h"
#include "tests/game/net/ServerFixture.h"

namespace {

using enum PlayerPurchaseType;

struct PlayerPropertiesManagerTest : ServerFixture {
    static PlayerPropertiesManager& Properties() { return PlayerPropertiesManager::Instance(); }
    static StorageCommon& Common() { return StorageManager::Instance().GetStorage<StorageCommon>(); }
    static bool Init() {
        std::optional<bool> answer;
        Properties().Init([&](bool success) { answer = success; });
        // The callback must come in a later frame, so callers can rely on finishing their own work
        // first.
        EXPECT_FALSE(answer) << "answered inside the call";
        Await([&] { return answer.has_value(); });
        return *answer;
    }
};

TEST_F(PlayerPropertiesManagerTest, PlayersAreGroupedByHowLikelyTheyAreToBuy) {
    struct Case {
        const char* who;
        std::function<void()> make;
        PlayerPurchaseType type;
        std::string remote = "{}", campaigns = "{}";
    };
    // The cases fix an order: a payment beats everything, then comes the campaign's group, then
    // the remote flags, then the group in the save. "The SUMMER  Sale 7" matches "summer sale"
    // despite its capitals and double space, and group 0 gives HIGH_POSSIBILITY_TO_PAY; "the" also
    // occurs in it but does not win. For "Sale", neither the value "two" nor the shorter key "sal"
    // gives a group.
    for (const Case& each : std::vector<Case>{
             {"nothing is known of the player", [] {}, UNKNOWN},
             {"the group from an earlier run", [] { Common().AdsPredictUserGroup = 3; }, LOW_POSSIBILITY_TO_PAY},
             {"the first flag counts", [] { Common().AdsPredictUserGroup = 4; }, HIGH_POSSIBILITY_TO_PAY,
              R"({"purchase_probability_least_likely":true,"purchase_probability_most_likely":"yes"})"},
             {"the player has paid", [] { Common().RevenueUSDCents = 499; Common().Marketing.Campaign = "Sale"; }, PAID,
              R"({"purchase_probability_middle":true})", R"({"sale":2})"},
             {"the player's campaign has a group", [] { Common().Marketing.Campaign = "The SUMMER  Sale 7"; }, HIGH_POSSIBILITY_TO_PAY,
              R"({"purchase_probability_middle":true})", R"({"winter":"3","summer sale":"0","Summersale":"2","the":4})"},
             {"the campaign's group is no number", [] { Common().Marketing.Campaign = "Sale"; }, UNKNOWN, "{}", R"({"sale":"two","sal":2})"},
         }) {
        SCOPED_TRACE(each.who);
        // Written before Restart, so that the new run starts with this case's flags.
        Files::Replace(folder + "/remote.json", each.remote);
        Restart();
        AllowLog(testing::HasSubstr("is not a number"));
        StorageCommon& common = Common();
        // Clears what the case before may have left in the save; each.make then sets only what its
        // own case needs.
        common.RevenueUSDCents = 0;
        common.AdsPredictUserGroup = 0;
        common.AdsUserGroupMarketingOverride = false;
        common.Marketing.Campaign = "";
        server.SetConfig("campaigns_group", each.campaigns);
        ASSERT_TRUE(LogIn());
        each.make();
        EXPECT_TRUE(Init());
        Play(121);                                   // asked again, and for the campaigns too
        Await([] { return Init(); });
        Await([&] { return Properties().m_PlayerType == each.type; });
        EXPECT_EQ(Properties().m_PlayerType, each.type);
    }
}

TEST_F(PlayerPropertiesManagerTest, PropertiesAreForgottenForAnotherPlayer) {
    ASSERT_TRUE(LogIn());
    server.Change([](Stores& stores) { stores.Of<Player>().Find(1)->iapTotal = 499; });
    ASSERT_TRUE(Init());
    EXPECT_EQ(Properties().PlayerProperties().iap_total(), 499u);
    EXPECT_EQ(Properties().PlayerProperties().player_id(), 1u);
    Restart();
    Properties().Init();
    EXPECT_EQ(Properties().PlayerProperties().iap_total(), 499u) << "what was last known must be used";
    // The stored values are in use, but the server has not answered in this run yet.
    EXPECT_FALSE(Properties().IsInitialized());
    Common().RevenueUSDCents = 499;
    // The revenue in the save is enough for PAID, without waiting for a reply.
    Properties().Init();
    EXPECT_EQ(Properties().m_PlayerType, PAID);

    // The server no longer knows this device, so the next login creates a new player instead of
    // finding player 1.
    server.Change([](Stores& stores) { stores.Of<Player>().Find(1)->devices.clear(); });
    AccountManager::Instance().Clear();
    ASSERT_TRUE(LogIn());                            // as another player
    EXPECT_EQ(Properties().PlayerProperties().iap_total(), 0u);
    EXPECT_EQ(Properties().m_PlayerType, UNKNOWN);
    EXPECT_FALSE(Properties().IsInitialized());
}

// A new visit begins after half an hour without a request.
TEST_F(PlayerPropertiesManagerTest, TheServerKnowsThePlayersLastVisit) {
    constexpr uint64_t minute = 60'000, noon = 1'800'000'000'000;
    auto at = [&](uint64_t minutes) {
        server.SetTime(noon + minutes * minute);
        EXPECT_TRUE(Init());
        // Whole minutes after noon. During the first visit the date is 0 and the unsigned
        // subtraction wraps round, which is why the result of at(20) is not looked at.
        return (Properties().PlayerProperties().last_login_date() - noon) / minute;
    };
    server.SetTime(noon);
    ASSERT_TRUE(LogIn());
    // A failed Init yields 1, so it cannot be mistaken for the expected 0.
    EXPECT_EQ(Init() ? Properties().PlayerProperties().last_login_date() : 1, 0u) << "this is the player's first visit";
    at(20);
    // The gap from 20 to 60 is over half an hour, so a new visit begins and the last one ended at
    // 20. From 60 to 80 the visit goes on and the answer stays 20; at 9,000 the last request
    // before the gap was at 80.
    EXPECT_EQ(at(60), 20u);
    EXPECT_EQ(at(80), 20u);
    EXPECT_EQ(at(9'000), 80u);
}

}  // namespace
