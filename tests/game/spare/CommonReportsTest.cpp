#include "game/spare/CommonReports.h"

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "game/save/StorageManager.h"
#include "tests/game/net/ServerFixture.h"

struct CommonReportsTest : ServerFixture {
    GameServer log{{.secret = "test", .data = folder + "/server"}};
};

TEST_F(CommonReportsTest, TheServerUnderstandsTheReports) {
    ConfigurationController::Instance().UseServer(log.Address(), "test");
    Preferences::Instance().SetInt("GDPR", 1);
    StorageManager::Instance().Init();
    CommonReports::SendCommonOpsEvent("Sale", "s1", CommonOpsEventAction::Purchase, {"lobby"});
    CommonReports::SendCommonMonetizationAdEvent(MonetizationAdEventType::MonetizationEventInterstitialAdNotDisplay, "lobby",
                                                 MonetizationAdEventReason::MonetizationEventReasonAdMysteryPower);
    CommonReports::SendCommonMonetizationIAPEvent(MonetizationIAPEventType::NotSuccess, "store", MonetizationIAPEventReason::Cancel, "gems_50", "");
    auto events = [this] { return Files::Read(folder + "/server/events.log").value_or(""); };
    Await([&] {
        Play(8.1f);
        return events().find("common_monetization_i_a_p_event") != std::string::npos;
    });
    EXPECT_THAT(events(),
                testing::AllOf(
                    testing::HasSubstr("common_ops_event event_id=s1 event_type=Sale Purchase \"lobby\""),
                    testing::ContainsRegex(
                        "common_monetization_ad_event .*InterstitialAdNotDisplay .*AdMysteryPower placement=lobby"),
                    testing::ContainsRegex(
                        "common_monetization_i_a_p_event .*PurchaseNotSuccess .*IapCancel placement=store product_id=gems_50")));
}
