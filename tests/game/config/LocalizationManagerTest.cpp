/*
 * Checks the way from a key in code or layout to the text on a label, and the choice of language.
 * Keys may carry the prefix "&key" and one separating character; LocalizationManager cuts them
 * off, looks the text up and fills in names and arguments.
 */
#include "game/config/LocalizationManager.h"

#include "engine/core/Device.h"
#include "game/config/LocaleConfigManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/spare/LabelUtils.h"
#include "tests/game/config/ConfigFixture.h"

namespace {

struct LocalizationManagerTest : ConfigFixture {
    LocalizationManager& texts = LocalizationManager::Instance();
};

TEST_F(LocalizationManagerTest, KeysBecomeTexts) {
    packed["Configs/LocaleConfig/locale_en"] = R"([{"Key":"UI_ok","Value":"OK"}, {"Key":"UI_coins","Value":"%s coins in {1}"},
        {"Key":"album","Value":"{GalleryActivityName}: {GalleryActivityName}"}, {"Key":"GalleryActivityName_Easter_2020","Value":"Eggs"}])";
    // Before any texts are loaded a tip is empty, not a key.
    EXPECT_EQ(GameTextUtils::GetRandomTip(), "");
    LocaleConfigManager::Instance().InitConfigs();
    // The separator is cut as a character, not a byte: é takes two bytes in UTF-8. Spaces around a
    // key are dropped, and an unknown key is returned as the text.
    struct { const char* key; const char* text; } cases[] = {
        {"&key.UI_ok", "OK"}, {" UI_ok ", "OK"}, {"&key.UI_no", "UI_no"}, {"100% {0}", "100% {0}"}, {"&key", ""}, {"&keyéUI_ok", "OK"},
        {" ", ""}, {"album", "Eggs: Eggs"}};
    for (auto& each : cases) EXPECT_EQ(texts.GetLocalizedString(each.key), each.text) << each.key;
    // Both kinds of placeholder work in one text: %s takes the first argument, and {1}, counted
    // from 0, the second.
    EXPECT_EQ(texts.GetLocalizedStringWithFormats("&key.UI_coins", 5, "Rome"), "5 coins in Rome");
    // This is no key, so its placeholder is not filled in.
    EXPECT_EQ(texts.GetLocalizedStringWithFormats("{0} left", 5), "{0} left");

    Label* label = FromXml(R"(<label term="UI_ok"/>)").Get<Label>();
    EXPECT_EQ(label->Text(), "OK");
    ExtendMethods::SetString(label, "&key.UI_coins", 7, "Paris");
    EXPECT_EQ(label->Text(), "7 coins in Paris");
    texts.ForceShowKey();
    EXPECT_EQ(texts.GetLocalizedString("&key.UI_ok"), "UI_ok");
}

TEST_F(LocalizationManagerTest, AnUnsupportedLanguageBecomesEnglish) {
    auto& common = StorageManager::Instance().GetStorage<StorageCommon>();
    Device::Instance().language = "it-IT";
    texts.MatchLanguage();
    // Both stored values become "en" for it-IT, and a refused locale then leaves the current one
    // alone.
    EXPECT_EQ(common.Locale.Get() + common.OrigLocale.Get(), "enen");
    EXPECT_FALSE(texts.SetCurrentLocale("xx"));
    EXPECT_EQ(texts.GetCurrentLocale(), "en");
}

}  // namespace
