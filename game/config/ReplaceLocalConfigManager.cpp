#include "game/config/ReplaceLocalConfigManager.h"

#include "engine/core/Ascii.h"
#include "engine/core/Log.h"
#include "game/config/LocalizationManager.h"

COLUMNS(AddedI18nConfig, Key, En, De, Fr, Kr, Jp, Pt, Es, It, Id, Ru, Vi, Tr, Th, Nl, Zh, Zht)

const std::string& AddedI18nConfig::GetI18nString(std::string_view language) const {
    for (const Column& column : Columns().subspan(1))   // each column is named after its language
        if (LowerCase(column.name) == language) return *static_cast<const std::string*>(column.In(this));
    return En;
}

void ReplaceLocalConfigManager::AddedI18nConfigs(std::span<const AddedI18nConfig> rows) {
    for (const AddedI18nConfig& row : rows) {
        for (const std::string& locale : LocalizationManager::Instance().supportedLocale) {
            const std::string& text = row.GetI18nString(locale);
            if (!text.empty()) localeConfigs[locale][row.Key] = text;
            else if (row.En.empty()) Log::Warning("An activity's text \"{}\" is missing in \"{}\"", row.Key, locale);
        }
    }
}
