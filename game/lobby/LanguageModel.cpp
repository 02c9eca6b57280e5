#include "game/lobby/LanguageModel.h"

#include "game/config/LocalizationManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"

static StorageCommon& Common() { return StorageManager::Instance().GetStorage<StorageCommon>(); }

std::vector<Language> LanguageModel::GetCfg() const {
    std::vector<Language> all = {{"en", "English"}, {"fr", "Français"}, {"de", "Deutsch"}, {"pt", "Português"}, {"es", "Español"}, {"ru", "Русский"},
                                 {"it", "Italiano"}, {"nl", "Nederlands"}, {"id", "Bahasa Indonesia"}, {"vi", "Tiếng Việt"}, {"tr", "Türkçe"},
                                 {"th", "ภาษาไทย"}, {"jp", "日本語"}, {"kr", "한국어"}, {"zh", "简体中文"}, {"zht", "繁體中文"}, {"hi", "हिन्दी"}};
    const std::vector<std::string>& supported = LocalizationManager::Instance().supportedLocale;
    for (Language& language : all) language.IsEnabled = std::ranges::count(supported, language.LKey) > 0;
    return all;
}

std::string LanguageModel::GetLocale() const {
    if (Common().Locale.Get().empty()) Common().Locale = Common().OrigLocale = "en";
    return Common().Locale;
}

void LanguageModel::SetLocale(const std::string& code) { Common().Locale = code; }
