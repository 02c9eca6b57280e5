#include "platform/Adverts.h"

#include "engine/data/Files.h"
#include "tests/Fixture.h"

struct AdvertNetworksTest : Fixture {
    static void Networks(const char* rows) { Files::Replace(Files::DataFolder() + "/adverts.json", fmt::format(R"({{"BetweenScreens":true,"Networks":{}}})", rows)); }
};

TEST_F(AdvertNetworksTest, TheNextNetworkPlaysWhenTheBestHasNothing) {
    Networks(R"([{"Name":"North","Weight":1,"Ecpm":1},{"Name":"South","Weight":1,"Ecpm":2.5,"Fails":"load"}])");
    auto adverts = Adverts::Desktop();
    EXPECT_TRUE(adverts->Ready(AdvertKind::Video));
    adverts->Show(AdvertKind::Video, "", [](AdvertEnd) {});
    EXPECT_FALSE(adverts->Ready(AdvertKind::Video)) << "it loads its next one";
    EXPECT_TRUE(adverts->Ready(AdvertKind::BetweenScreens));
}

TEST_F(AdvertNetworksTest, WeightsFromAfarHoldFromTheNextStartOn) {
    Networks(R"([{"Name":"North"}])");
    auto adverts = Adverts::Desktop();
    adverts->SetWeights(AdvertKind::Video, {{"North", 0}});
    EXPECT_TRUE(Adverts::Desktop()->Ready(AdvertKind::Video)) << "nobody would be left";
    adverts->SetWeights(AdvertKind::Video, {{"South", 3}});
    EXPECT_TRUE(adverts->Ready(AdvertKind::Video));
    EXPECT_FALSE(Adverts::Desktop()->Ready(AdvertKind::Video));
    EXPECT_TRUE(Adverts::Desktop()->Ready(AdvertKind::BetweenScreens));
}
