/*
 * Changes clothes in role data, without drawing anything, and checks the rules that hold
 * afterwards. The part and suit tables are loaded once per test by the fixture's constructor.
 * Parts occupy slots: a new part drives out those it conflicts with, and gaps are filled again, so
 * that nobody is left half dressed.
 */
#include "game/character/role/RoleData.h"

#include "game/character/doll/DollConfigManager.h"
#include "tests/game/content/ContentFixture.h"

struct RoleDataTest : ContentFixture {
    RoleDataTest() { DollConfigManager::InitConfig(); }
    static const DollConfigManager& Wardrobe() { return DollConfigManager::Instance(); }

    // The slots that the worn parts themselves fill.
    static std::set<std::string> Filled(const RoleData& role) {
        std::set<std::string> slots;
        // One part can fill several slots, as a dress does, so slots are collected in a set and
        // not counted by part. Each worn id must be in the table.
        for (auto& [type, id] : role.parts)
            for (int cell : Wardrobe().GetPartConfig(id)->correspondid) slots.insert(Wardrobe().GetCorrespondConfig(cell)->slotNames);
        return slots;
    }
    template <class Row>
    static const Row& AnyOf(const std::vector<Row>& rows) {
        // The rows must not be empty, as there would be nothing to refer to.
        return rows[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(rows.size())))];
    }
};

TEST_F(RoleDataTest, ChangingClothesLeavesNoSlotEmpty) {
    for (Gender gender : {Gender::Male, Gender::Female}) {
        RoleData role = RoleData::New(gender);
        const std::set<std::string> all = Filled(role);
        ASSERT_EQ(all.size(), 17u);   // all but arms and legs, which everybody has
        for (int change = 0; change < 10'000; ++change) {
            // Each tenth change, starting with the first, is a whole suit: 1,000 suits and 9,000
            // single parts. They are drawn from all rows, so parts for the other gender are tried
            // too and must leave the slots filled.
            if (change % 10) role.SetPart(AnyOf(Wardrobe().PartConfigs).id);
            else role.SetSuit(AnyOf(Wardrobe().SetConfigs).setId);
            ASSERT_EQ(Filled(role), all) << role.Write();
        }
    }
}

TEST_F(RoleDataTest, ConflictingClothesAreReplaced) {
    RoleData her = RoleData::New(Gender::Female);
    const int hair = her.parts[4], otherHair = hair + 1;
    const int skirt = her.parts[12], top = her.parts[11];
    her.SetPart(otherHair);
    her.SetPart(2520);                            // a dress
    // The dress takes the place of both; the top below then drives out the dress.
    EXPECT_FALSE(her.Wears(top) || her.Wears(skirt));
    her.SetPart(2442);                            // another top; the skirt comes back to fill the gap
    EXPECT_TRUE(her.Wears(2442) && her.Wears(skirt) && !her.Wears(2520));
    her.SetPart(1442);                            // a man's top
    // The part for the other gender is refused and the present top stays.
    EXPECT_TRUE(her.Wears(2442));

    her.SetSuit(2901);
    EXPECT_TRUE(her.WearsSuit(2901));
    EXPECT_TRUE(her.Wears(otherHair)) << "an outfit should leave the hair as it is";
    her.SetPart(2442);
    EXPECT_FALSE(her.WearsSuit(2901));
}

TEST_F(RoleDataTest, AnOutfitIsOwnedWithAllItsPaidParts) {
    RoleData her = RoleData::New(Gender::Female);
    for (int part : {2649, 2521}) her.SetOwned(part);
    EXPECT_FALSE(her.OwnsSuit(2905));
    // The third paid part completes the outfit.
    her.SetOwned(2565);
    EXPECT_TRUE(her.OwnsSuit(2905)) << "its last part, wearing no apron, is free";
}

TEST_F(RoleDataTest, CharactersCanBeWrittenAndReadBack) {
    RoleData role = RoleData::New(Gender::Male);
    role.roleName = "Łukasz 🍜";
    auto read = RoleData::Read(role.Write());
    ASSERT_TRUE(read);
    EXPECT_TRUE(read->LooksLike(role));
    EXPECT_EQ(read->roleName, role.roleName);
    // Broken text, the wrong kind of value, an unknown gender and a part type that isn't a number
    // must each give no character, rather than one with defaults.
    for (const char* nobody : {"", "null", "{}", "[1]", R"({"gender":7})", R"({"gender":1,"parts":{"x":1}})"}) EXPECT_FALSE(RoleData::Read(nobody)) << nobody;
}
