#include "platform/Adverts.h"

#include "engine/core/Device.h"
#include "engine/data/Files.h"
#include "tests/Fixture.h"

struct AdvertNetworksTest : Fixture {
    static void Networks(const char* rows) { Files::Replace(Files::DataFolder() + "/adverts.json", fmt::format(R"({{"BetweenScreens":true,"Networks":{}}})", rows)); }
};

TEST_F(AdvertNetworksTest, TheNextNetworkIsUsedIfTheBestHasNoAdvert) {
    Networks(R"([{"Name":"North","Weight":1,"Ecpm":1},{"Name":"South","Weight":1,"Ecpm":2.5,"Fails":"load"}])");
    auto adverts = Adverts::Desktop();
    EXPECT_TRUE(adverts->Ready(AdvertKind::Video));
    adverts->Show(AdvertKind::Video, "", [](AdvertEnd) {});
    EXPECT_FALSE(adverts->Ready(AdvertKind::Video)) << "loading its next advert";
    EXPECT_TRUE(adverts->Ready(AdvertKind::BetweenScreens));
}

TEST_F(AdvertNetworksTest, RemoteWeightsApplyFromTheNextStart) {
    Networks(R"([{"Name":"North"}])");
    auto adverts = Adverts::Desktop();
    adverts->SetWeights(AdvertKind::Video, {{"North", 0}});
    EXPECT_TRUE(Adverts::Desktop()->Ready(AdvertKind::Video)) << "a list without any weight above 0 is ignored";
    adverts->SetWeights(AdvertKind::Video, {{"South", 3}});
    EXPECT_TRUE(adverts->Ready(AdvertKind::Video));
    EXPECT_FALSE(Adverts::Desktop()->Ready(AdvertKind::Video));
    EXPECT_TRUE(Adverts::Desktop()->Ready(AdvertKind::BetweenScreens));
}

TEST_F(AdvertNetworksTest, OffersCreditTheirNetwork) {
    Networks(R"([{"Name":"North"}])");
    EXPECT_FALSE(Adverts::Desktop()->Ready(AdvertKind::Offers)) << "only shown if adverts.json asks for it";
    Files::Replace(Files::DataFolder() + "/adverts.json", R"({"Offers":true,"Networks":[{"Name":"North","Heavy":true},{"Name":"South"}]})");
    Device::Instance().memory = 1000;
    auto adverts = Adverts::Desktop();
    std::string earned;
    auto heard = adverts->Credited.Add([&](const std::string& network, int count) { earned = fmt::format("{} {}", network, count); });
    std::optional<AdvertEnd> end;
    adverts->Show(AdvertKind::Offers, "", [&](AdvertEnd how) { end = how; });
    Frames(2);
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Frames(2);
    EXPECT_EQ(end, AdvertEnd::Watched);
    EXPECT_EQ(earned, "South 1") << "the other network is too heavy for this machine";
}
