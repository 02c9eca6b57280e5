#include "game/wardrobe/create/CreateRoleUIModel.h"

#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "game/config/LocalizationManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/ui/windows/UIManager.h"
#include "game/wardrobe/create/CreateNameUIController.h"
#include "game/wardrobe/create/SurnameConfigManager.h"
#include "tests/game/content/ContentFixture.h"
#include "tests/game/ui/WindowFixture.h"

struct CreateRoleTest : ContentFixture {
    CreateRoleTest() {
        LoadTexts();
        DollConfigManager::InitConfig();
        SurnameConfigManager::InitConfig();
    }
    static StorageRole& Record() { return PlayerSave().RoleData; }
    void Ask() {
        CreateRoleUIModel::Instance().Open([this](bool created) { answers.push_back(created); });
    }
    std::vector<bool> answers;
};

TEST_F(CreateRoleTest, ANewPlayerChoosesACharacter) {
    Ask();
    Play(0.5f);
    Pictures("create");
    Tap("CreateRoleUI/Root/__SelectSex/SexToggleGroup/MaleToggle");
    Tap("CreateRoleUI/Root/__SelectSex/SexToggleGroup/FemaleToggle");
    Play(0.4f);
    EXPECT_EQ(RoleManager::Instance().mainRole(), nullptr);
    Tap("CreateRoleUI/Root/__SelectSex/NextButton");
    Frames();
    EXPECT_EQ(answers, std::vector{true});
    Role* player = RoleManager::Instance().mainRole();
    ASSERT_TRUE(player);
    EXPECT_EQ(player->gender(), Gender::Female);
    EXPECT_TRUE(player->Data().LooksLike(RoleData::New(Gender::Female)));
    Ask();
    EXPECT_EQ(answers, (std::vector{true, false}));
}

TEST_F(CreateRoleTest, APlayerWhoHasWonLevelsIsNotNew) {
    PlayerSave().MaxLevel = 1012;
    Ask();
    Frames(20);
    Tap("CreateRoleUI/Root/__SelectSex/NextButton");
    Frames();
    EXPECT_EQ(answers, std::vector{false});
    EXPECT_EQ(PlayerSave().MaxLevel, 1012);
}

// The server may answer while the player is still choosing.
TEST_F(CreateRoleTest, ACharacterFromTheServerIsNotReplaced) {
    Ask();
    Frames(20);
    RoleData known = RoleData::New(Gender::Male);
    known.SetSuit(1902);
    Record().Gender = 1;
    Record().RoleName = "Łukasz";
    Record().CreatedTime = 5;
    RoleManager::Instance().mainRole()->Wear(known);
    Frames();
    EXPECT_EQ(answers, std::vector{false});
    EXPECT_EQ(Record().RoleName, "Łukasz");
    EXPECT_TRUE(RoleManager::Instance().mainRole()->Data().WearsSuit(1902));
}

TEST_F(CreateRoleTest, ClosingTheWindowStillCreatesACharacter) {
    Ask();
    Frames(20);
    UIManager::Instance().CloseAllWindows();
    Frames();
    EXPECT_EQ(answers, std::vector{true});
    EXPECT_TRUE(RoleManager::Instance().mainRole());
}

TEST_F(CreateRoleTest, ANameHasUpToSixteenLetters) {
    Record().Gender = 2;
    Record().CreatedTime = 1;
    const std::string panel = "CreateNameUI/__Panel/__SelectName/";
    struct { const char* typed; const char* kept;
    } cases[] = {{"<b>Zoë</b> 🍜", "<b>Zoë</b> 🍜"},
                 {"שֶׁף דָּנָה", "שֶׁף דָּנָה"},
                 {"Sixteen letters!", "Sixteen letters!"},
                 {"Seventeen letters", ""}};
    for (auto& [typed, kept] : cases) {
        Record().RoleName = "";
        CreateNameUIController::Open();
        Play(0.5f);
        EXPECT_FALSE(At(panel + "InputField").Get<InputField>()->Text().empty()) << "a name should be proposed";
        Tap(panel + "InputField");
        Push(Key::SelectAll);
        Type(typed);
        Picture("name.png");
        Tap(panel + "FinishButton");
        Play(0.5f);
        EXPECT_EQ(Record().RoleName, kept);
        EXPECT_EQ(UIManager::Instance().CloseWindow("CreateRole/CreateNameUI"), !*kept) << typed;
    }
    auto& linked = StorageManager::Instance().GetStorage<StorageCommon>();
    linked.FacebookId = "1001";
    linked.FacebookName = "Alexander Hamilton";
    Record().RoleName = "";
    CreateNameUIController::Open();
    Play(0.5f);
    Tap(panel + "FinishButton");
    Play(0.5f);
    Picture("name-linked.png");
    Tap(panel + "ReturnButton");
    Play(0.5f);
    EXPECT_EQ(Record().RoleName, "");
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("CreateRole/CreateNameUI"));
    linked.FacebookName = "Anna\nBerg";
    CreateNameUIController::Open();
    Play(0.5f);
    Tap(panel + "FinishButton");
    Play(0.5f);
    EXPECT_EQ(Record().RoleName, "Anna Berg") << "the name should be what the field shows";
}

TEST_F(CreateRoleTest, RandomNamesMatchTheLanguage) {
    std::set<std::string> names[2];
    for (const char* language : {"en", "de"}) {
        LocalizationManager::Instance().SetCurrentLocale(language);
        for (int i = 0; i < 5000; ++i) names[*language == 'd'].insert(SurnameConfigManager::Instance().RandomName(Gender::Female));
    }
    auto& [english, german] = names;
    EXPECT_TRUE(english.contains("Lily Crumb") && !english.contains("Lilli Krümel"));
    EXPECT_TRUE(german.contains("Lilli Krümel") && german.contains("Emma Butter") && !german.contains("Lily Crumb"));
    EXPECT_EQ(german.size(), english.size()) << "every name should be short enough in both languages";
}
