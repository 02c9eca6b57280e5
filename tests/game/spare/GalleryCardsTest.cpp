#include "game/spare/GalleryCards.h"

#include "tests/Fixture.h"
#include "tests/game/config/GameTables.h"

struct GalleryCardsTest : Fixture {};

TEST_F(GalleryCardsTest, CardsAreFoundWithTheirPictures) {
    PutTexts({{"Configs/GalleryConfig/gallery", R"({"card":[{"CardId":1,"PicType":1,"MapRoom":102,"CardPicture":"soup","AchievementId":9}],
        "cardbag":[{"CardBagId":5,"BagPrice":"30"}],
        "control":[{"Id":"cardBagNum","Arguments":"4"},{"Id":"cardBagNewPlayer","Arguments":"5,6"}]})"}});
    GalleryCardManager& gallery = GalleryCardManager::Instance();
    gallery.InitConfigs();
    ASSERT_EQ(gallery.GetCardConfigs(GalleryType::RESTAURANT, 102).size(), 1u);
    EXPECT_EQ(gallery.GetCardConfig(1)->GetNormalSprite(), "Map2Atlas:soup");
    EXPECT_EQ(gallery.GetCardBagConfig(5)->ItemPrice(), 30);
    EXPECT_EQ(gallery.LotteryMaxTimes2Reset(), 4);
    EXPECT_EQ(gallery.CardBagConfigGuideIds, (std::vector{5, 6}));
    EXPECT_EQ(gallery.GetRewardConfig(1), nullptr);
}
