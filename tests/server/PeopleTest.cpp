#include "server/People.h"

#include "game/core/TimeUtils.h"
#include "server/Answer.h"
#include "server/GameRules.h"
#include "tests/Fixture.h"
#include "tests/SourceFolder.h"
#include "tests/Zone.h"

using namespace Tessaly::Network::API::Protocol;

namespace {

using PeopleTest = Fixture;

// The test fails if anything is logged, as for a column that is unknown or can't be read.
TEST_F(PeopleTest, AllTablesAreReadCompletely) {
    const People::Tables people(SourceFolder() + "/server/people");
    const auto& guilds = people.Of<People::Guilds>().guilds;
    ASSERT_GE(guilds.size(), 10u);
    for (const People::Guild& guild : guilds) {
        EXPECT_GE(guild.members.size(), 8u) << guild.id;
        EXPECT_EQ(guild.members.front().post, "LEADER") << guild.id;
    }
    EXPECT_FALSE(people.Of<People::Talk>().lines.empty());
    EXPECT_FALSE(people.Of<People::Letters>().letters.front().mail.locale_mail_infos().at("de").title().empty());
    EXPECT_FALSE(people.Of<People::Friends>().friends.front().look.parts.Empty());
    EXPECT_FALSE(people.Of<People::Support>().answers.back().de.empty());

    EXPECT_TRUE(People::Tables().Of<People::Guilds>().guilds.empty()) << "without a folder there are no made-up people";
}

// In California, the evening before the first of April and the next morning are one day in UTC.
TEST_F(PeopleTest, EachFeastBringsItsLetter) {
    Zone california("PST8PDT,M3.2.0,M11.1.0");
    GameRules rules("", {.people = People::Tables(SourceFolder() + "/server/people")});
    Player& player = rules.stores.Of<Player>().Add();
    for (auto [hour, letter] : {std::pair{1, "feast/easter2029"}, {17, "feast/april2029"}}) {
        EXPECT_FALSE(player.letters.Find(letter)) << "too early";
        Visit visit{&player, rules.stores, rules.settings, static_cast<uint64_t>(DateTime{2029, 4, 1, hour}.ToMilliseconds())};
        std::string reply;
        ASSERT_EQ(Answers::Find("CListMail")("", reply, visit), 0);
        EXPECT_TRUE(player.letters.Find(letter)) << letter;
    }
}

// Earlier servers wrote the day's number into the ids, in place of the date.
TEST_F(PeopleTest, AnUpdateBringsNoSecondGiftOnTheSameDay) {
    const std::string folder = SourceFolder() + "/server";
    GameRules rules("", {.accounts = ReadAccounts(folder + "/social.json"), .people = People::Tables(folder + "/people"), .utc = true});
    Player& player = rules.stores.Of<Player>().Add();
    player.facebookId = "1001";
    Visit visit{&player, rules.stores, rules.settings, static_cast<uint64_t>(DateTime{2029, 4, 2, 23}.ToMilliseconds())};
    for (int request = 0; request < 2; ++request) {
        std::string reply;
        ASSERT_EQ(Answers::Find("CListGifts")("", reply, visit), 0);
        EXPECT_EQ(player.gifts.size(), 8u) << "each of four friends gives and asks once";
        for (Gift& gift : player.gifts) gift.set_gift_id(gift.gift_id().substr(0, gift.gift_id().find("2029")) + "21641");
    }
}

// In New York, half past eight and the next evening's half past seven are on one day in UTC.
TEST_F(PeopleTest, FriendsSendAndGetEnergyEachEvening) {
    Zone newYork("EST5EDT,M3.2.0,M11.1.0");
    const std::string folder = SourceFolder() + "/server";
    GameRules rules("", {.accounts = ReadAccounts(folder + "/social.json"), .people = People::Tables(folder + "/people")});
    Player& player = rules.stores.Of<Player>().Add();
    player.facebookId = "1001";
    CSendGifts toMia;
    toMia.add_target_facebook_ids("1002");
    for (DateTime evening : {DateTime{2029, 4, 2, 0, 30}, DateTime{2029, 4, 2, 23, 30}}) {
        Visit visit{&player, rules.stores, rules.settings, static_cast<uint64_t>(evening.ToMilliseconds())};
        for (int sent : {0, 1}) {
            std::string reply;
            SListGifts list;
            ASSERT_EQ(Answers::Find("CListGifts")("", reply, visit), 0);
            ASSERT_TRUE(list.ParseFromString(reply));
            auto isNew = [](const Gift& gift) { return gift.is_today() && gift.gift_status() == SENT; };
            EXPECT_EQ(std::ranges::count_if(list.gifts(), isNew), 4 + sent) << "from four friends, and to one";
            ASSERT_EQ(Answers::Find("CSendGifts")(toMia.SerializeAsString(), reply, visit), 0);
        }
    }
}

}  // namespace
