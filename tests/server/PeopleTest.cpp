#include "server/People.h"

#include "tests/Fixture.h"
#include "tests/SourceFolder.h"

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

}  // namespace
