/*
 * Dresses figures from role data and checks what reaches the screen. Dressed puts a new figure on
 * the shared canvas at each call, so figures add up within a test. Bounds tell whether hair and
 * clothes are there, and the number of drawing runs tells whether pictures are shared.
 */
#include "game/character/doll/DollManager.h"

#include "engine/data/Worker.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Figure.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleData.h"
#include "tests/game/content/ContentFixture.h"

struct DollManagerTest : ContentFixture {
    DollManagerTest() { DollConfigManager::InitConfig(); }
    Figure& Dressed(const RoleData& role) {
        Figure& figure = At("Screen").Make("Figure").Add<Figure>();
        DollManager::GenerateDoll(figure, role);
        return figure;
    }
    Node& screen = FromXml("<canvas name='Screen'/>");
};

TEST_F(DollManagerTest, UnknownPartsLeaveNobodyBald) {
    AllowLog(testing::AnyOf(testing::HasSubstr("unknown part"), testing::HasSubstr("Not a character")));
    RoleData her = RoleData::New(Gender::Female);
    const Rect whole = Dressed(her).Bounds();
    // An absolute height first: the comparisons below would also hold if all three figures were
    // bald.
    ASSERT_GT(whole.high.y, 330);
    RoleData broken = her;
    for (auto& [type, part] : broken.parts) part = 99'999;   // from a newer version
    EXPECT_EQ(Dressed(broken).Bounds().high, whole.high);
    broken.parts.Clear();
    EXPECT_EQ(Dressed(broken).Bounds().high, whole.high);
}

TEST_F(DollManagerTest, EveryOutfitIsVisible) {
    const std::vector<SetConfig>& suits = DollConfigManager::Instance().SetConfigs;
    // Rounds up, so four rows are enough: 21 suits give 6 columns, each 1334 / 6 = 222 wide. Place
    // 7 is then column 1, row 1, at x = 1.5 * 222 - 667 = -333 and y = 8.
    const int columns = (static_cast<int>(suits.size()) + 3) / 4;
    const float width = 1334 / static_cast<float>(columns);
    int place = 0;
    for (const SetConfig& suit : suits) {
        RoleData role = RoleData::New(static_cast<Gender>(suit.gender));
        role.SetSuit(suit.setId);
        Figure& figure = Dressed(role);
        EXPECT_GT(figure.Bounds().high.y, 330) << suit.setName;
        // The effect must exist exactly for the suits that name an animation folder.
        EXPECT_EQ(figure.Owner().Find("SuitEffect") != nullptr, !suit.animationRootDirectory.empty()) << suit.setName;
        const auto column = static_cast<float>(place % columns), row = static_cast<float>(place / columns);
        figure.Owner().SetLocal({(column + 0.5f) * width - 667, 195 - 187 * row});
        figure.Owner().SetScale(std::min(width / 280, 0.43f));
        ++place;
    }
    Picture("outfits.png");
}

// The worker puts everything that a figure wears on one page, which other figures with the same clothes share.
TEST_F(DollManagerTest, AFigureThatStaysIsDrawnWithFewCalls) {
    RoleData her = RoleData::New(Gender::Female);
    her.SetSuit(2919);                               // with long hair, these are the largest pictures
    auto runs = [] {
        Batches picture;
        Screen::Instance().Build(picture);
        return picture.Runs();
    };
    Node& figure = Dressed(her).Owner();
    figure.SetLocal({0, -150});
    Frames(2);
    int before = runs();
    Pixels seen = Screen::Instance().Picture();
    EXPECT_GT(before, 3);
    // The figure has to stay unchanged for a while before the worker gathers its pictures.
    Play(1.1f);
    Worker::Instance().Finish();
    Until([&] { return runs() * 3 <= before; });     // only the body isn't on that page
    int alone = runs();
    Pixels now = Screen::Instance().Picture();
    int64_t difference = 0;
    for (size_t i = 0; i < seen.rgba.size(); ++i) difference += std::abs(seen.rgba[i] - now.rgba[i]);
    // The average over all colour bytes, so slight differences at edges are allowed.
    EXPECT_LT(difference / static_cast<int64_t>(seen.rgba.size()), 1) << "the figure should look as before";
    Dressed(her);
    // Only two frames and no wait for the worker, so a page made anew would come too late.
    Frames(2);
    EXPECT_LE(runs(), 2 * alone) << "a second figure should use the page at once";
}
