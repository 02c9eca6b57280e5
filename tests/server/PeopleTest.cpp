#include "server/People.h"

#include "game/core/TimeUtils.h"
#include "proto/user_complain.pb.h"
#include "server/Answer.h"
#include "server/GameRules.h"
#include "server/Townsfolk.h"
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

TEST_F(PeopleTest, GuildsUnderstandWhatIsTypedOnAPhone) {
    const People::Tables people(SourceFolder() + "/server/people");
    for (auto [line, about] : {std::pair{"MY MOM ALWAYS HITS ME", "care"},
                               {"dont wanna live anymore", "care"},
                               {"Papa schlaegt mich", "care"},
                               {"Хочу умереть", "care"},
                               {"papa schlägt mich im spiel", "listens"},
                               {"i can’t go on 😂", "laugh"},
                               {"❤️❤️❤️", "love"},
                               {"im ill", "ill"},
                               {"I’ll be back", ""},
                               {"I’LL BE BACK", ""},
                               {"catfish", ""}}) {
        const People::Answer* found = FindAnswer(people.Of<People::Talk>(), line);
        EXPECT_EQ(found ? found->about : "", about) << line;
    }
}

TEST_F(PeopleTest, SupportSaysWhoHelpsInDanger) {
    GameRules rules("", {.people = People::Tables(SourceFolder() + "/server/people")});
    Visit visit{&rules.stores.Of<Player>().Add(), rules.stores, rules.settings, 1'800'000'000'000};
    CSendUserComplainMessage letter;
    letter.mutable_message()->set_message("My brother plays, too.\nAnd my dad always hits us");
    std::string reply;
    ASSERT_EQ(Answers::Find("CSendUserComplainMessage")(letter.SerializeAsString(), reply, visit), 0);
    visit.now += 10 * second;
    ASSERT_EQ(Answers::Find("CListUserComplainMessage")("", reply, visit), 0);
    EXPECT_NE(reply.find("findahelpline.com"), reply.npos);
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

TEST_F(PeopleTest, FriendsSendAndGetEnergyEachDay) {
    const std::string folder = SourceFolder() + "/server";
    GameRules rules("", {.accounts = ReadAccounts(folder + "/social.json"), .people = People::Tables(folder + "/people")});
    Player& player = rules.stores.Of<Player>().Add();
    player.facebookId = "1001";
    CSendGifts toMia;
    toMia.add_target_facebook_ids("1002");
    constexpr const char *newYork = "EST5EDT,M3.2.0,M11.1.0", *auckland = "NZST-12", *honolulu = "HST10";
    for (auto [place, time, what] : {std::tuple(newYork, DateTime{2029, 3, 10, 11, 30}, "half past six"),
                                     {newYork, DateTime{2029, 3, 11, 10, 30}, "half past six, on a day without the hour from two to three"},
                                     {newYork, DateTime{2029, 4, 2, 0, 30}, "half past eight in the evening"},
                                     {newYork, DateTime{2029, 4, 2, 23, 30}, "half past seven on the next one, the same day in UTC"},
                                     {auckland, DateTime{2029, 5, 1, 20}, "eight on the second of May"},
                                     {honolulu, DateTime{2029, 5, 3, 5}, "the evening of the second, after a flight on the first"}}) {
        SCOPED_TRACE(what);
        Zone zone(place);
        Visit visit{&player, rules.stores, rules.settings, static_cast<uint64_t>(time.ToMilliseconds())};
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
