// Small tables of the game in place of the packed ones.
#pragma once

#include "engine/data/Assets.h"
#include "game/config/ConfigFile.h"
#include "game/config/GameConfigManager.h"

#include <map>

// Rows by table name; the other tables are as empty as allowed. GameText({{"shop", R"([{"Id":1}])"}})
inline std::string GameText(const std::map<std::string, std::string>& tables) {
    std::map<std::string, std::string> all;
    auto packed = JsonDocument::Parse(ConfigFile("Configs/CommonConfig/game").PackedText());
    for (size_t i = 0; i < packed.value().Root().Size(); ++i) all[std::string(packed->Root().At(i).name)] = "[]";
    all["global"] = R"([{"EnergyRefillTime":600}])";
    all["countryrfmconfig"] = R"([{"CountryCode":"ALL"}])";
    all["mapconfig"] = "[{}]";
    for (const auto& [name, rows] : tables) all[name] = rows;
    std::string text;
    for (const auto& [name, rows] : all) text += fmt::format("{}\"{}\":{}", text.empty() ? "{" : ",\n", name, rows);
    return text + "}";
}

// Replaces packed texts, by path. Everything else is loaded as usual.
inline void PutTexts(std::map<std::string, std::string> texts) {
    Assets::Instance().SetSource([texts = std::move(texts)](const std::string& path, AssetKind kind) -> AssetRef {
        if (auto text = texts.find(path); text != texts.end()) return std::make_shared<Asset>(Asset{path, kind, {{"json", text->second}}});
        AssetRef packed = Assets::Instance().FindBuiltIn(path, kind);
        return packed ? packed : Assets::Instance().FindInstalled(path, kind);
    });
}

inline void LoadGameTables(const std::map<std::string, std::string>& tables) {
    PutTexts({{"Configs/CommonConfig/game", GameText(tables)}});
    GameConfigManager::InitConfigs();
}
