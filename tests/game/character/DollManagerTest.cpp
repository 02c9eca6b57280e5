#include "game/character/doll/DollManager.h"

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

TEST_F(DollManagerTest, WhatCannotBeShownLeavesNobodyBald) {
    AllowLog(testing::AnyOf(testing::HasSubstr("Nobody knows part"), testing::HasSubstr("no character")));
    RoleData her = RoleData::New(Gender::Female);
    const Rect whole = Dressed(her).Bounds();
    ASSERT_GT(whole.high.y, 330);
    RoleData broken = her;
    for (auto& [type, part] : broken.parts) part = 99'999;   // of a newer game
    EXPECT_EQ(Dressed(broken).Bounds().high, whole.high);
    broken.parts.Clear();
    EXPECT_EQ(Dressed(broken).Bounds().high, whole.high);
}

TEST_F(DollManagerTest, EveryOutfitIsSeen) {
    int place = 0;
    for (const SetConfig& suit : DollConfigManager::Instance().SetConfigs) {
        RoleData role = RoleData::New(static_cast<Gender>(suit.gender));
        role.SetSuit(suit.setId);
        Figure& figure = Dressed(role);
        EXPECT_GT(figure.Bounds().high.y, 330) << suit.setName;
        figure.Owner().SetLocal({-560.0f + static_cast<float>(place % 9) * 140, place < 9 ? 20.0f : -350.0f});
        figure.Owner().SetScale(0.85f);
        ++place;
    }
    Picture("outfits.png");
}
