// The windows behind the lobby's settings button.
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/config/LocalizationManager.h"
#include "game/ui/SetModel.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "platform/LocalNotifications.h"
#include "tests/game/boot/BootFixture.h"

struct SettingsTest : BootFixture {
    void OpenSettings() {
        UIManager::Instance().OpenWindow("Common/Set", UIWindowType::Normal);
        Play(0.5f);
    }
};

// Only players who have been asked about notifications see the switch for them.
TEST_F(SettingsTest, NotificationsCanBeSwitchedOff) {
    StartToTitle();
    LocalNotifications::Use(LocalNotifications::WithTimers([](auto&) {}));
    OpenSettings();
    EXPECT_FALSE(CanTap("Set/__Panel/Rows/NotifyRow/Notify"));
    UIManager::Instance().CloseWindow("Common/Set");
    LocalNotifications::Instance().SetEnabled(true);
    OpenSettings();
    Pictures("settings-notify");
    Tap("Set/__Panel/Rows/NotifyRow/Notify");
    EXPECT_FALSE(LocalNotifications::Instance().Enabled());
}

TEST_F(SettingsTest, ChangedSettingsAreKept) {
    StartToTitle();
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Await(SceneType::Game);
    Frames(5);
    OpenSettings();
    Pictures("settings");
    Tap("Set/__Panel/Rows/MusicRow/Music");
    Tap("Set/__Panel/Rows/Buttons/LanguageButton");
    Play(0.5f);
    Pictures("language");
    LongList& languages = *At("ChooseLanguage/__Panel/List").Get<LongList>();
    int german = 0;
    while (languages.CellOf(german)->Find("Text")->Get<Label>()->Text() != "Deutsch") languages.ScrollTo(++german);
    Tap(*languages.CellOf(german));
    Tap("ChooseLanguage/__Panel/OKtButton");
    EXPECT_EQ(LocalizationManager::Instance().GetLocalizedString("UI_button_play"), "Spielen");

    Frames(5);
    Restart();
    StartToTitle();
    EXPECT_TRUE(SetModel::Instance().MusicClose());
    EXPECT_FALSE(SetModel::Instance().SoundClose());
    EXPECT_EQ(At("Login/PlayButton/Text").Get<Label>()->Text(), "Spielen");
}
