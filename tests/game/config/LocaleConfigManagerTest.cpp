/*
 * Checks where a text comes from and how it is put together. LocaleConfigManager looks among an
 * activity's added texts, then the loaded ones of the language, then the built-in ones of the
 * loading screen; English stands in for a language without the key, and the key itself for a text
 * nobody has. References of the form %{key} are replaced by other texts, and circular ones are
 * stopped.
 */
#include "game/config/LocaleConfigManager.h"

#include "game/config/ReplaceLocalConfigManager.h"
#include "tests/game/config/ConfigFixture.h"

namespace {

struct LocaleConfigManagerTest : ConfigFixture {
    LocaleConfigManager& texts = LocaleConfigManager::Instance();

    std::string Text(const char* key) { return texts.GetLocalString(key, "en"); }
};

TEST_F(LocaleConfigManagerTest, ActivityTextsComeFirstThenTheGamesThenTheBuiltInOnes) {
    texts.LoadBakLocale();
    EXPECT_EQ(Text("UI_tips_text1"), "Wait");

    packed["Configs/LocaleConfig/locale_en"] = R"([{"Key":"UI_tips_text1","Value":""},{"Key":"UI_ok","Value":"Fine"}])";
    // The remote list replaces the packed one, and the later of two equal keys wins, so UI_ok is
    // "OK". UI_tips_text2 is in neither list and comes from the built-in file.
    remote["locale_en"] = R"([{"Key":"UI_tips_text1","Value":"Tip"},{"Key":"UI_ok","Value":"Yes"},{"Key":"UI_ok","Value":"OK"}])";
    texts.InitConfigs();
    EXPECT_EQ(Text("UI_tips_text1"), "Tip");
    EXPECT_EQ(Text("UI_ok"), "OK");
    EXPECT_EQ(Text("UI_tips_text2"), "Wait more");
    EXPECT_EQ(texts.GetLocalString("UI_ok", "de"), "OK") << "English is better than nothing";

    ExpectLog("An activity's text \"UI_no\" is missing in \"en\"");
    AllowLog(testing::StartsWith("An activity's text \"UI_no\""));      // in all languages but German
    // The later UI_ok wins again. UI_no has German alone, so English logs it and shows the key.
    AddedI18nConfig rows[] = {{"UI_ok", "One"}, {"UI_ok", "Boo", "Buh"}, {.Key = "UI_no", .De = "Nein"}};
    ReplaceLocalConfigManager::Instance().AddedI18nConfigs(rows);
    EXPECT_EQ(Text("UI_ok"), "Boo");
    EXPECT_EQ(Text("UI_no"), "UI_no");
    EXPECT_EQ(rows[1].GetI18nString("de"), "Buh");
    // Language codes must match in case; "DE" is unknown and gets the English text.
    EXPECT_EQ(rows[1].GetI18nString("DE"), "Boo");
}

TEST_F(LocaleConfigManagerTest, TextsCanReferToOthers) {
    // References are followed in depth: twice leads to hello and that to name. An unknown key
    // appears as its name, and a %{ without an end stays as it is.
    packed["Configs/LocaleConfig/locale_en"] = R"([{"Key":"name","Value":"Ann"},{"Key":"hello","Value":"Hello %{name}!"},
        {"Key":"twice","Value":"%{hello} %{hello} %{nobody} 5%{"},{"Key":"none","Value":""},{"Key":"a","Value":"A%{b}"}])";
    texts.InitConfigs();
    EXPECT_EQ(Text("hello"), "Hello Ann!");
    EXPECT_EQ(Text("twice"), "Hello Ann! Hello Ann! nobody 5%{");
    EXPECT_EQ(Text("none"), "");

    ExpectLog("The text of a refers to itself");
    AddedI18nConfig rows[] = {{"b", "B%{a}"}};
    ReplaceLocalConfigManager::Instance().AddedI18nConfigs(rows);
    // a leads to b and b back to a. The second visit to a is not followed, and its reference stays
    // in the text.
    EXPECT_EQ(Text("a"), "AB%{a}");
}

TEST_F(LocaleConfigManagerTest, InvalidRemoteTextsChangeNothing) {
    packed["Configs/LocaleConfig/locale_en"] = R"([{"Key":"name","Value":"Ann"}])";
    struct { const char* text; const char* fault; } cases[] = {
        {R"([])", "it has no texts"}, {R"({"Key":"name"})", "is not a list"},
        {R"([{"Key":"name","Value":"%{surname}"},{"Key":"surname","Value":"%{name}"}])", "refers to itself"}};
    // A refused remote list is dropped as a whole. A circular reference is enough for that, though
    // in an activity's texts it is merely logged.
    for (auto& each : cases) {
        ExpectLog(testing::AllOf(testing::StartsWith("The remote config \"locale_en\" is not used: "), testing::HasSubstr(each.fault)));
        remote["locale_en"] = each.text;
        LocaleConfigManager::Instance().InitConfigs();
        EXPECT_EQ(LocaleConfigManager::Instance().GetLocalString("name", "en"), "Ann") << each.text;
    }
}

}  // namespace
