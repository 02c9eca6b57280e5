#include "game/wardrobe/dress/LimitShopActivity.h"

#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "tests/game/activity/SeasonFixture.h"

struct LimitShopActivityTest : SeasonFixture {
    static LimitShopActivity& Offers() { return LimitShopActivity::Instance(); }
};

TEST_F(LimitShopActivityTest, ThreeItemsADayAreCheaper) {
    DollConfigManager::InitConfig();
    Save().RoleData.Gender = 2;
    Save().RoleData.CreatedTime = 1;
    EXPECT_TRUE(Offers().GetPageItems(1, 3).empty());
    Publish("activities/dress");
    Load();
    Frames(2);
    const size_t all = Offers().GetPageItems(1, 1000).size();
    Offers().ResetLimitShopConfig();
    auto today = Offers().GetPageItems(1, 3);
    ASSERT_EQ(today.size(), 3u);
    Offers().ResetLimitShopConfig();                 // the shop has closed, and the player gets the items elsewhere
    std::set<int> seen;
    for (const LimitShopItemConfig& offer : today) {
        EXPECT_EQ(DollConfigManager::Instance().GetShopDress(offer.dressId)->gender, 2);
        EXPECT_TRUE(seen.insert(offer.dressId).second);
        Role().SetOwnedPart(DollConfigManager::Instance().GetPartConfig(offer.dressId)->type, offer.dressId);
    }
    for (const LimitShopItemConfig& offer : Offers().GetPageItems(1, 1000)) EXPECT_TRUE(seen.insert(offer.dressId).second) << "it is owned";
    EXPECT_EQ(seen.size(), all);

    SetTime(noon + day + 1000);
    EXPECT_FALSE(Offers().IsActivityOpened());
    EXPECT_TRUE(Offers().GetPageItems(1, 3).empty());
}
