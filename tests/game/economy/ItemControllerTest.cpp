/*
 * Builds reward cells in a row and checks their labels and the progress bar for rewards that come
 * in pieces. Make fills a cell from the reward table, Refresh gives it another amount, and Mix
 * starts the animation from the old number of pieces to the new one. The save must already contain
 * the new pieces when a cell is made or refreshed, because the cell works out the old number from
 * it.
 */
#include "game/economy/ItemController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "game/save/StorageCook.h"
#include "tests/game/config/GameTables.h"
#include "tests/game/ui/WindowFixture.h"

namespace {

struct ItemControllerTest : WindowFixture {
    ItemControllerTest() {
        // Ten pieces of reward 11 become one reward 12. The other rows have no conversion.
        LoadGameTables({{"rewards", R"([{"Id":1,"Type":1,"Image":"icon_gem","AtlasPath":"UICommon"},
            {"Id":4,"Type":4,"Image":"icon_energy","AtlasPath":"UICommon"},
            {"Id":8,"Type":8,"Image":"icon_dress","AtlasPath":"UICommon"},
            {"Id":11,"Type":11,"Image":"icon_gift","AtlasPath":"UICommon","ConvertRewards":[12],"ConvertQuantity":10},
            {"Id":12,"Type":10,"Image":"icon_cook","AtlasPath":"UICommon"}])"}});
    }
    // Child 0 is the background, child 1 the row that receives the cells.
    Node& row = *FromXml("<canvas name='Screen'><image anchor='fill' color='#8fb7c9'/><row name='Row' size='900 170' align='center' spacing='16'/></canvas>").Child(1);
    SavedMap<std::string, int>& pieces = PlayerSave().RewardsData;

    static std::string Text(ItemController* cell, const char* path) { return cell->Owner().Find(path)->Get<Label>()->Text(); }
};

TEST_F(ItemControllerTest, EveryKindOfRewardHasItsAmount) {
    struct Case {
        int id, count;
        const char* text;
    };
    for (auto [id, count, text] : {Case{1, 50, "x50"}, Case{4, 45, "45s"}, Case{8, 1, ""}, Case{ItemController::jackpot, 1, "Jackpot"}}) {
        ItemController* cell = ItemController::Make(row, id, count);
        EXPECT_EQ(Text(cell, "Text"), text);
        // Mix returns false when there are no pieces to animate.
        EXPECT_FALSE(cell->Mix());
    }
    pieces.Set("11", 7);
    ItemController::Make(row, 11, 3);
    Frames(2);
    Picture("items.png");
}

TEST_F(ItemControllerTest, NewPiecesAreAddedToTheOldOnes) {
    pieces.Set("11", 7);                                   // including the three new ones
    ItemController* cell = ItemController::Make(row, 11, 3);
    EXPECT_EQ(cell->WholeId, 0);
    // The bar starts at 7 - 3 = 4 and Mix takes it to 7.
    EXPECT_EQ(Text(cell, "Pieces/ProgressBar/Text"), "4/10");
    EXPECT_TRUE(cell->Mix());
    Play(0.7f);
    EXPECT_EQ(Text(cell, "Pieces/ProgressBar/Text"), "7/10");
    EXPECT_FLOAT_EQ(cell->Owner().Find("Pieces/ProgressBar/Fill")->Get<Image>()->Fill(), 0.7f);

    // The save holds 11 - 10 = 1, fewer than the 4 that are new. From this the cell can tell that
    // a conversion took place: it starts at 1 - 4 + 10 = 7 and names the whole reward in WholeId.
    // Once the animation has ended, the pieces are hidden.
    pieces.Set("11", 1);                                   // of 7 + 4 pieces, ten have become reward 12
    cell->Refresh(11, 4);
    EXPECT_EQ(cell->WholeId, 12);
    EXPECT_EQ(Text(cell, "Pieces/ProgressBar/Text"), "7/10");
    EXPECT_TRUE(cell->Mix());
    Play(0.7f);
    EXPECT_FALSE(cell->Owner().Find("Pieces")->Active());
}

}  // namespace
