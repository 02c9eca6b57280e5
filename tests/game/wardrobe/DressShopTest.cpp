#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/GuideMask.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ItemChange.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/wardrobe/create/SurnameConfigManager.h"
#include "game/wardrobe/dress/DressUIContext.h"
#include "game/wardrobe/dress/DressUIModel.h"
#include "game/wardrobe/dress/LimitShopActivity.h"
#include "game/world/ClientMgr.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/content/ContentFixture.h"
#include "tests/game/ui/WindowFixture.h"

struct DressShopTest : ContentFixture {
    DressShopTest() {
        LoadTexts();
        DollConfigManager::InitConfig();
        SurnameConfigManager::InitConfig();
        Record().Gender = 2;
        Record().CreatedTime = 1;
        Record().RoleName = "Zoë";
        RoleData first = RoleData::New(Gender::Female);
        for (auto& [type, owned] : first.ownedParts)
            for (int part : owned.parts) Player().SetOwnedPart(type, part);
        Player().Wear(first);
        BillModel::Instance().SetBillNumber(100);
    }
    static StorageRole& Record() { return PlayerSave().RoleData; }
    static Role& Player() { return *RoleManager::Instance().mainRole(); }
    static std::string Saved() {
        std::string json;
        WriteSave(Record(), AbsentTexts::Null, json);
        return json;
    }

    void Open() {
        DressUIModel::Instance().OpenShop();
        Play(0.5f);
    }
    void Leave() {
        Tap("DressUI/Root/CloseButton");
        Play(0.5f);
        EXPECT_FALSE(UIManager::Instance().GetUIWindow("DressUI/DressUI"));
    }
    void TapPage(int place) {
        Tap(*At(rack + "PageList/Content").Child(place));
        Frames(2);
    }
    std::string Cell(int id) { return rack + "NormalCellScrollView/Content/" + std::to_string(id); }

    const std::string rack = "DressUI/Root/MainUI/Rack/", save = "DressUI/Root/CharacterGroup/SaveDressButton";
};

// Owned items are listed even if nothing is for sale.
TEST_F(DressShopTest, APageListsOwnedItemsOfAllItsTypes) {
    constexpr int tops = 13, bottoms = 16;
    ChangeRows<DressShopConfig>("doll", "dressshopconfig", [](auto& goods) {
        for (DressShopConfig& row : goods)
            if (row.pageId == bottoms) row.pageId = tops;
    });
    DressUIContext shop([](const DressShopConfig&) { return false; });
    std::set<int> kinds;
    for (const DressShopItem& item : shop.ItemsOf({.pageId = tops, .pageType = 2}, Player().Data())) kinds.insert(item.part->type);
    EXPECT_EQ(kinds.size(), 2u);
}

TEST_F(DressShopTest, BoughtClothesStandLastAmongOwnOnesUntilTheShopCloses) {
    RoleData role = Player().Data();
    for (int hat : {2642, 2643, 2651}) role.SetOwned(hat);
    auto owned = [&](DressUIContext& shop) {
        std::vector<DressShopItem> items = shop.ItemsOf({.pageId = Wardrobe().GetShopDress(2643)->pageId, .pageType = 2}, role);
        std::erase_if(items, [&](const DressShopItem& item) { return !role.Owns(item.id); });
        return items;
    };
    auto ids = [](const std::vector<DressShopItem>& items) {
        std::vector<int> all;
        for (const DressShopItem& item : items) all.push_back(item.id);
        return all;
    };
    DressUIContext shop, next;
    std::vector<DressShopItem> first = owned(shop);
    std::vector<int> expected = ids(first);
    std::ranges::rotate(expected, expected.begin() + 1);
    shop.Sold(first.front());
    EXPECT_EQ(ids(owned(shop)), expected);
    EXPECT_EQ(ids(owned(next)), ids(first));
}

TEST_F(DressShopTest, EachTabAsksForAMissingName) {
    Record().RoleName = "";
    auto asks = [] { return static_cast<bool>(UIManager::Instance().GetUIWindow("CreateRole/CreateNameUI")); };
    Open();
    ASSERT_TRUE(asks());
    Tap("CreateNameUI/__Panel/__SelectName/ReturnButton");
    Play(0.5f);
    Tap("DressUI/Root/MainUI/Level1ToggleGroup/BodyToggle");
    Play(0.5f);
    ASSERT_TRUE(asks());
    Tap("CreateNameUI/__Panel/__SelectName/FinishButton");
    Play(0.5f);
    Tap("DressUI/Root/MainUI/Level1ToggleGroup/ClothesToggle");
    Play(0.5f);
    EXPECT_FALSE(asks());
    Leave();
}

TEST_F(DressShopTest, TryingOnIsFreeAndChangesNothing) {
    const std::string before = Saved();
    Open();
    Pictures("shop-suits");
    Tap(*At(rack + "SuitCellScrollView/Content").Child(2));
    TapPage(3);
    Tap(Cell(2642));
    Play(1);
    Picture("shop-hats.png");
    Tap("DressUI/Root/MainUI/Level1ToggleGroup/BodyToggle");
    Play(0.5f);
    Pictures("shop-hair");
    Leave();
    EXPECT_EQ(Saved(), before);
    EXPECT_EQ(BillModel::Instance().BillNumber(), 100);
}

TEST_F(DressShopTest, BoughtClothesAreWornOnceSaved) {
    Open();
    TapPage(3);
    const int cap = 2643;   // 25 banknotes
    Tap(Cell(cap));
    Play(1);
    Tap(Cell(cap) + "/PurchaseButton");
    Frames(2);
    EXPECT_EQ(BillModel::Instance().BillNumber(), 75);
    EXPECT_TRUE(Player().Data().Owns(cap));
    EXPECT_FALSE(Player().Data().Wears(cap)) << "not before a tap on Save";
    EXPECT_FALSE(CanTap(Cell(cap) + "/PurchaseButton"));
    Leave();
    EXPECT_FALSE(Player().Data().Wears(cap)) << "nobody has tapped Save";
    Open();
    Tap(save);
    TapPage(3);
    Tap(Cell(cap));
    Play(1);
    Tap(Cell(2642));                                 // not owned
    Play(1);
    Picture("shop-worn.png");
    EXPECT_TRUE(Player().Data().Wears(cap)) << "it should be saved at once, since the game may end here";
    Leave();
    EXPECT_TRUE(Player().Data().Wears(cap)) << "the character leaves in the owned clothes it has on";
}

TEST_F(DressShopTest, ABoughtOutfitIsWornWithoutAnUnownedHat) {
    const int jacket = 2446, hat = 2642;
    const std::string suit = rack + "SuitCellScrollView/Content/2902";
    BillModel::Instance().SetBillNumber(120);
    Open();
    Tap(save);
    Tap(suit);
    TapPage(3);
    Tap(Cell(hat));
    TapPage(0);
    Tap(suit + "/PurchaseButton");
    Frames(2);
    Leave();
    EXPECT_TRUE(Player().Data().Wears(jacket));
    EXPECT_FALSE(Player().Data().Wears(hat));
}

TEST_F(DressShopTest, GemsPayForMissingBanknotes) {
    BillModel::Instance().SetBillNumber(20);
    DiamondModel::Instance().SetDiamondNumber(500);
    Open();
    TapPage(3);
    const int crown = 2651;   // 120 banknotes
    At(rack + "NormalCellScrollView").Get<ScrollView>()->Shift({0, 300});   // dragged, it would coast past the crown
    Frames(2);
    Tap(Cell(crown) + "/PurchaseButton");
    Play(0.5f);
    Picture("shop-short.png");
    Tap("ResourceAbsentUI/__Panel/CloseButton");
    Play(0.5f);
    EXPECT_FALSE(Player().Data().Owns(crown));
    Tap(Cell(crown) + "/PurchaseButton");
    Play(0.5f);
    Tap("ResourceAbsentUI/__Panel/PurchaseButton");
    Play(0.5f);
    EXPECT_TRUE(Player().Data().Owns(crown));
    EXPECT_EQ(BillModel::Instance().BillNumber(), 0);
}

TEST_F(DressShopTest, ADoubleClickDoesNotSpendGems) {
    BillModel::Instance().SetBillNumber(0);
    DiamondModel::Instance().SetDiamondNumber(500);
    Open();
    TapPage(3);
    auto place = [this](const std::string& button) { return Screen::Instance().FromNode(At(button), {}); };
    const std::string price = Cell(2649) + "/PurchaseButton", pay = "ResourceAbsentUI/__Panel/PurchaseButton";
    Tap(price);
    Play(0.5f);
    Vec2 finger = place(pay);
    Tap("ResourceAbsentUI/__Panel/CloseButton");
    Play(0.5f);
    float up = (place(price).y - finger.y) * Screen::CanvasHeight / Screen::Instance().Size().y;
    At(rack + "NormalCellScrollView").Get<ScrollView>()->Shift({0, up});
    Frames(2);
    ASSERT_LT((place(price) - finger).Length(), 30) << "the two buttons should be in the same place";
    finger = place(price);
    TapAt(finger);
    Play(0.25f);
    TapAt(finger);
    Play(1);
    EXPECT_TRUE(CanTap(pay));
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 500);
}

TEST_F(DressShopTest, ClosingTheShopFreesItsPictures) {
    Atlases::Instance().Wait();
    Open();
    std::weak_ptr<const Sprite> icon;
    Atlases::Instance().Find("DressUI/Wardrobe:icon_suit", [&](const SpriteRef& sprite) { icon = sprite; });
    EXPECT_FALSE(icon.expired());
    Leave();
    Frames(3);
    EXPECT_TRUE(icon.expired());
}

TEST_F(DressShopTest, SpecialOffersAreCheaperAndLeaveOutOwnedItems) {
    static constexpr int64_t hour = 3'600'000;
    static const int64_t now = Clock::Instance().UtcNow();
    struct Models : ActivityModel {                  // the season needs no files
        static void Know(const std::string& id) {
            (ActivityModel::Instance().*&Models::SetResources)(id, {}, now + hour);
            ActivityModel::Instance().CheckActivityResState();
        }
    };
    Models::Know("special");
    ActivityRecord record{.ActivityId = "special", .StartTime = now - hour, .EndTime = now + hour, .RewardEndTime = now + hour};
    record.Config = R"({"usergroups":[{"id":7,"dressConfigType":2,"payRange":[10,99]},{"id":1,"dressConfigType":1,"payRange":[0,9]}],
        "artificialdress1":[{"dressId":2902,"discount":0.33,"pageId":1},{"dressId":2903,"pageId":1},{"dressId":99999,"pageId":1}],
        "randomdress1":[{"dressId":2643,"discount":0.6,"pageId":1,"Weights":10},{"dressId":2640,"discount":0.1,"pageId":1,"Weights":10},
                        {"dressId":2651,"discount":7,"pageId":1,"Weights":0}]})";
    for (int part : Wardrobe().GetSetConfig(2903)->element) Player().SetOwnedPart(Wardrobe().GetPartConfig(part)->type, part);
    ASSERT_TRUE(LimitShopActivity::Instance().InitFromServerData(record));
    ExpectLog(testing::HasSubstr("special offers cannot be used"));
    ActivityRecord broken = record;
    broken.Config = "[]";
    EXPECT_FALSE(LimitShopActivity::Instance().InitFromServerData(broken));
    BillModel::Instance().SetBillNumber(200);
    Open();
    Play(0.5f);
    Picture("shop-special.png");
    auto offer = [this](int id) { return rack + "TodayCellScrollView/Content/" + std::to_string(id); };
    auto price = [&](int id) { return At(offer(id) + "/PurchaseButton/__Label").Get<Label>()->Text(); };
    EXPECT_EQ(price(2902) + " " + price(2643), "40 15");   // 120 * 0.33, rounded up, and 25 * 0.6; owned items are not offered
    EXPECT_EQ(price(2651), "120") << "no discount makes anything dearer";
    EXPECT_FALSE(At(rack + "TodayCellScrollView/Content").Find("2903")) << "the player owns it piece by piece";
    Tap(offer(2902) + "/PurchaseButton");
    Frames(2);
    EXPECT_EQ(BillModel::Instance().BillNumber(), 160);
    EXPECT_TRUE(Player().IsOwnedSuit(2902));
}

TEST_F(DressShopTest, AGuideExplainsTheShop) {
    ClientMgr::Instance().GetStorageCookUpgradeData(1).LevelResults.GetOrAdd("1018").Success = true;
    PlayerSave().MaxLevel = PlayerSave().LastLevel = 1018;
    const std::string before = Saved();
    Open();
    Picture("guide-room.png");
    auto tapAnywhere = [this] {
        TapAt(Screen::Instance().Size() * 0.5f);
        Play(0.6f);
    };
    tapAnywhere();
    Picture("guide-apron.png");
    EXPECT_TRUE(WorldGuideManager::Instance().IsRunning());
    TapAt(Screen::Instance().Size() * 0.5f);
    EXPECT_GT(UIRoot::Instance().mGuideRoot().GetBelow<GuideMask>()->Tint().a, 0.5f) << "the shop must brighten gently";
    Play(0.6f);
    Picture("guide-end.png");
    EXPECT_FALSE(WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_Open_Dress));
    tapAnywhere();
    EXPECT_TRUE(WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_Open_Dress));
    Leave();
    EXPECT_EQ(Saved(), before);
}

// Rewards call AddSuit and AddPart.
TEST_F(DressShopTest, WonClothesArePutOnIfTheyFit) {
    RoleManager::Instance().AddSuit(2902);
    EXPECT_TRUE(Player().Data().WearsSuit(2902) && Player().IsOwnedSuit(2902));
    RoleManager::Instance().AddPart(1643);   // a man's cap
    EXPECT_TRUE(Player().Data().Owns(1643));
    EXPECT_TRUE(Player().Data().WearsSuit(2902));
    RoleManager::Instance().AddPart(77);     // an unknown part
    RoleManager::Instance().AddSuit(77);
    EXPECT_TRUE(Player().Data().WearsSuit(2902));
}

// For example by an order that was paid late.
TEST_F(DressShopTest, ClothesWonMeanwhileAreNotSoldAgain) {
    Open();
    const int suit = 2902;
    TapPage(0);
    const std::string price = rack + "SuitCellScrollView/Content/" + std::to_string(suit) + "/PurchaseButton";
    ASSERT_TRUE(At(price).Active());
    RoleManager::Instance().AddSuit(suit);
    Frames(2);
    EXPECT_FALSE(At(price).Active());
    Picture("shop-present.png");
    Leave();
    EXPECT_TRUE(Player().Data().WearsSuit(suit));
}
