// The player's character from its creation on, wherever it appears.
#include "game/character/role/RoleManager.h"
#include "game/economy/BillModel.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "tests/game/boot/PlayerFixture.h"

// Follows one player through the first level, the dressing room, a restart and a change of device.
// LookAround is called after each stage and compares the character with the same name and suit.
struct CharacterJourneyTest : PlayerFixture {
    static Role* Player() { return RoleManager::Instance().mainRole(); }
    void ToLobby() {
        // New players are led on to the next level, and the lobby may show something first.
        for (int step = 0; step < 24 && !HasFailure(); ++step) {
            GoOnUntil([this] { return Level() || CanTap(head); });
            if (Level()) Cook();
            else Play(1);
            // The head can be tapped while the lobby is still working through what it wants to
            // show, so it counts as free only when that check is over as well.
            if (CanTap(head) && !CheckChainModel::Instance().checking()) return;
        }
        FAIL() << "the lobby never becomes free";
    }
    void LookAround(const std::string& name) {
        ToLobby();
        ASSERT_TRUE(Player());
        EXPECT_TRUE(Player()->Data().WearsSuit(suit));
        EXPECT_EQ(Save().RoleData.RoleName, "Zoë 🍜");
        EXPECT_TRUE(Player()->Figure()->GetAbove<Canvas>()) << "the character should be in view";
        Picture(name + "-lobby.png");
        GoOnUntil([] { return Level(); });
        Play(4);
        Picture(name + "-kitchen.png");
    }

    const std::string head = "MainUI/LeftTopUI/HeadGroup", shop = "DressUI/Root/MainUI/Rack/SuitCellScrollView/Content/";
    // Set by the test once the gender is known; LookAround relies on it.
    int suit = 0;
};

TEST_F(CharacterJourneyTest, TheCharacterKeepsItsNameAndClothes) {
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    Cook();
    ToLobby();
    // The gender gives the thousands: 2 leads to suit 2909.
    suit = Save().RoleData.Gender * 1000 + 909;
    BillModel::Instance().AddBill(60, {ItemChangeReason::PassLevel});

    const std::string name = "CreateNameUI/__Panel/__SelectName/InputField";
    for (int tap = 0; tap < 5 && !CanTap(name); ++tap, Play(0.5f)) {   // the delivery van may arrive just then
        ToLobby();
        Tap(head);
    }
    Tap(name);
    // Selects what the field already holds, so that typing replaces it.
    Push(Key::SelectAll);
    Type("Zoë 🍜");
    Tap("CreateNameUI/__Panel/__SelectName/FinishButton");
    Play(0.5f);
    Tap(shop + std::to_string(suit) + "/PurchaseButton");
    Frames(2);
    Tap(shop + std::to_string(suit));
    Play(1);
    Tap("DressUI/Root/CharacterGroup/SaveDressButton");
    Play(0.2f);
    Tap("DressUI/Root/CloseButton");
    Play(0.5f);
    LookAround("first");
    Cook();
    GoOnUntil([this] { return CanTap("LevelVictoryUI/__Panel/BottomUI/ContinueButton"); });
    Picture("first-victory.png");

    ToLobby();
    std::string device = DeviceHelper::GetDeviceId();
    Play(10);                                        // the save reaches the server
    Restart();
    GameMain::Start();
    LookAround("again");

    // An empty folder stands for a new device: nothing saved locally is found there.
    folder += "/other";
    Files::MakeFolders(folder);
    Restart();
    GameMain::Start();
    // With the first device's id the server recognises the account, so name and clothes must come
    // back from there.
    StorageManager::Instance().GetStorage<StorageCommon>().DeviceId = device;   // the same account
    LookAround("other");
}
