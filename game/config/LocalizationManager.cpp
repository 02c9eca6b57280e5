#include "game/config/LocalizationManager.h"

#include "engine/core/Ascii.h"
#include "engine/core/Device.h"
#include "engine/core/Random.h"
#include "engine/data/Utf8.h"
#include "engine/ui/Label.h"
#include "game/config/LocaleConfigManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"

static void FillSlot(std::string& text, std::string_view what, const std::string& key, const std::string& locale) {
    std::string slot = fmt::format("{{{}}}", what);
    size_t at = text.find(slot);
    if (at == std::string::npos) return;
    std::string name = LocaleConfigManager::Instance().GetLocalString(key, locale);
    for (; at != std::string::npos; at = text.find(slot, at + name.size())) text.replace(at, slot.size(), name);
}

// Fills in the names of the season's album, its currency and its items.
static void ReplaceGalleryActivityString(std::string& text, const std::string& locale) {
    for (std::string_view what : {"GalleryActivityName", "GalleryActivityCurrencyName", "GalleryActivityItem"})
        FillSlot(text, what, fmt::format("{}_Easter_2020", what), locale);
}

// Each world has its own money: "Earn %s {coins}", and "{item_coin}" with a capital letter.
static void ReplaceCoins(std::string& text, const std::string& locale) {
    if (text.find("coin") == std::string::npos) return;
    int world = *LocalizationManager::World;
    for (std::string_view what : {"coins", "item_coin"})
        FillSlot(text, what, world > 1 ? fmt::format("{}_{}", what, world) : std::string(what), locale);
}

// The game's own codes differ from the device's for a few languages. Italian counts as English.
static std::string LocaleOf(std::string_view language) {
    std::string_view code = language.substr(0, language.find('-'));
    std::string_view country = language.substr(std::min(code.size() + 1, language.size()));
    if (code == "ja") return "jp";
    if (code == "ko") return "kr";
    if (code == "it") return "en";
    if (code == "zh" && (country == "TW" || country == "HK" || country == "MO")) return "zht";
    return std::string(code);
}

void LocalizationManager::Created() {
    Label::SetTranslator([](const std::string& term) { return Instance().GetLocalizedString(term); });
}

std::string LocalizationManager::GetLocalizedString(std::string_view key, const std::string& givenLocale) const {
    key = Trimmed(key);
    if (key.starts_with("&key")) {
        size_t end = 4;
        if (end < key.size()) NextCharacter(key, end);   // the dot
        key.remove_prefix(end);
    }
    if (key.empty() || isForceShowKey) return std::string(key);
    std::string text = LocaleConfigManager::Instance().GetLocalString(std::string(key), givenLocale);
    ReplaceGalleryActivityString(text, givenLocale);
    ReplaceCoins(text, givenLocale);
    return text;
}

bool LocalizationManager::Supports(std::string_view locale) const {
    return std::ranges::find(supportedLocale, locale) != supportedLocale.end();
}

void LocalizationManager::MatchLanguage() {
    auto& common = StorageManager::Instance().GetStorage<StorageCommon>();
    if (!Supports(common.Locale.Get())) common.Locale = common.OrigLocale = GetSystemLanguage();
    SetCurrentLocale(common.Locale);
}

std::string LocalizationManager::GetSystemLanguage() const {
    std::string locale = LocaleOf(Device::Instance().language);
    return Supports(locale) ? locale : "en";
}

bool LocalizationManager::SetCurrentLocale(const std::string& locale) {
    if (locale == currentLocale || !Supports(locale)) return false;
    currentLocale = locale;
    Label::LanguageChanged();
    return true;
}

std::string LocalizationManager::LocalizedPage(const std::string& page) {
    bool hasQuery = page.find('?') != std::string::npos;
    return page + (hasQuery ? "&locale=" : "?locale=") + Instance().GetCurrentLocale();
}

std::string GameTextUtils::GetRandomTip() {
    if (!LocaleConfigManager::Instance().HasTexts()) return {};
    return LocalizationManager::Instance().GetLocalizedString(fmt::format("UI_tips_text{}", Random::Instance().Between(1, 12)));
}
