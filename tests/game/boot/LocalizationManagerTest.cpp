/*
 * Replaces the asset source with one that returns a two-entry JSON table for whatever is asked,
 * then checks plain lookup, filled placeholders, and labels that get their text from XML or from a
 * formatted string.
 */
#include "game/boot/LocalizationManager.h"

#include "engine/data/Assets.h"
#include "game/core/LabelUtils.h"
#include "tests/Fixture.h"

struct LocalizationManagerTest : Fixture {};

TEST_F(LocalizationManagerTest, KeysBecomeWords) {
    auto table = std::make_shared<Asset>(Asset{"locale_en", AssetKind::Text, {{"json", R"([
        {"Key":"UI_ok","Value":"OK"}, {"Key":"UI_coins","Value":"%s coins in {1}"}])"}}});
    Assets::Instance().SetSource([table](const std::string&, AssetKind) { return table; });
    auto& texts = LocalizationManager::Instance();
    // The prefix and surrounding spaces don't matter for a lookup. An unknown key comes back
    // without its prefix, so &key.UI_no gives UI_no.
    struct { const char* key; const char* text; } cases[] = {
        {"&key.UI_ok", "OK"}, {" UI_ok ", "OK"}, {"&key.UI_no", "UI_no"}, {"100% {0}", "100% {0}"}, {"&key", ""}, {"", ""}};
    for (auto& each : cases) EXPECT_EQ(texts.GetLocalizedString(each.key), each.text) << each.key;
    // Both placeholder styles share one argument list: %s takes 5, and {1}, counted from zero,
    // takes Rome.
    EXPECT_EQ(texts.GetLocalizedStringWithFormats("&key.UI_coins", 5, "Rome"), "5 coins in Rome");

    Label* label = FromXml(R"(<label term="UI_ok"/>)").Get<Label>();
    EXPECT_EQ(label->Text(), "OK");
    ExtendMethods::SetString(label, "&key.UI_coins", 7, "Paris");
    EXPECT_EQ(label->Text(), "7 coins in Paris");
}
