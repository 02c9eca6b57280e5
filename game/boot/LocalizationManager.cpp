#include "game/boot/LocalizationManager.h"

#include "engine/core/Log.h"
#include "engine/data/Assets.h"
#include "engine/data/Json.h"
#include "engine/ui/Label.h"
#include "game/core/TextUtils.h"

void LocalizationManager::Created() {
    Label::SetTranslator([](const std::string& term) { return Instance().GetLocalizedString(term); });
    AssetRef table = Assets::Instance().Find("Configs/LocaleConfig/locale_en", AssetKind::Text);
    if (!table) return;
    std::string problem;
    std::optional<JsonDocument> rows = JsonDocument::Parse(table->First(), &problem);
    if (!rows) Log::Error("{}: {}", table->name, problem);
    else
        for (Json row : rows->Root()) texts.emplace(row.FindAnyCase("key").Text(), row.FindAnyCase("value").Text());
}

std::string LocalizationManager::GetLocalizedString(std::string_view key) {
    key = Trimmed(key);
    if (key.starts_with("&key")) key.remove_prefix(std::min<size_t>(5, key.size()));
    auto found = texts.find(std::string(key));
    return found == texts.end() ? std::string(key) : found->second;
}
