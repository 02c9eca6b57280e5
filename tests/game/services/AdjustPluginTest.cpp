/*
 * Checks which purchases AdjustPlugin writes to its log and that it finds the invite code. The
 * fixture puts the attribution file in place before a test first asks for the SDK.
 */
#include "engine/data/Files.h"
#include "game/services/SDK.h"
#include "tests/Fixture.h"

struct AdjustPluginTest : Fixture {
    AdjustPluginTest() { Files::Replace(folder + "/attribution.json", R"({"Events": {"purchase": "p1"}, "Tracker": "Invite", "ClickLabel": "5"})"); }
};

TEST_F(AdjustPluginTest, ReportsPurchasesAndReadsTheInviteCode) {
    AdjustPlugin* adjust = SDK::Instance().adjustPlugin;
    ASSERT_TRUE(adjust);
    adjust->TrackEvent("purchase", R"({"price": 4.99, "currency": "USD", "transactionId": "t1"})");
    // Without a currency and a transaction the price appears only among the parameters, where
    // values are written as text.
    adjust->TrackEvent("purchase", R"({"price": 4.99, "isTest": true})");
    AllowLog(testing::HasSubstr("config not contain"));
    AllowLog(testing::HasSubstr("invalid json"));
    // Broken JSON, an array and a price that isn't a number must not add a line to the log, nor
    // must an event without a token.
    for (const char* unusable : {"{", "[]", R"({"price": "much", "currency": "USD", "transactionId": "t2"})"}) adjust->TrackEvent("purchase", unusable);
    adjust->TrackEvent("unknown", "{}");
    EXPECT_EQ(Files::Read(folder + "/attribution.log"),
              R"({"token":"p1","price":4.99,"currency":"USD","transaction":"t1","parameters":{"currency":"USD","price":"4.99","transactionId":"t1"}})" "\n"
              R"({"token":"p1","parameters":{"isTest":"true","price":"4.99"}})" "\n");
    Play(11);
    // The code is the file's ClickLabel.
    EXPECT_EQ(adjust->inviteCode, "5");
}
