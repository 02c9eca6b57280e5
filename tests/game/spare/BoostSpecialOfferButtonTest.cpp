#include "game/spare/BoostSpecialOfferButtonController.h"

#include "game/config/ItemTables.h"
#include "game/level/offers/BoostSpecialOfferModel.h"
#include "tests/game/level/LevelFixture.h"

struct BoostSpecialOfferButtonTest : LevelFixture {};

TEST_F(BoostSpecialOfferButtonTest, ItOpensTheOfferEachTime) {
    EXPECT_FALSE(BoostSpecialOfferButtonController::Shown());
    ASSERT_TRUE(BoostSpecialOfferModel::Instance().TrySetBoostSpecialOffer(BoostTypeEnum::E_InstantCook));
    EXPECT_TRUE(BoostSpecialOfferButtonController::Shown());
    Node& tile = *Templates::Instance().Make("UI/Common/SaleButton", &FromXml("<canvas name='Lobby' anchor='fill'/>"));
    auto& button = tile.Add<BoostSpecialOfferButtonController>();
    ASSERT_TRUE(button.Bind());
    button.Refresh();
    for (int visit = 0; visit < 2; ++visit) {
        Tap(tile);
        Play(0.5f);
        EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/Sale"));
        UIManager::Instance().CloseAllWindows();
        Play(0.5f);
    }
}
