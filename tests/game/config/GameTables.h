// Small tables of the game in place of the packed ones.
#pragma once

#include "engine/data/Assets.h"
#include "game/config/GameConfigManager.h"

#include <map>

// What each table has, by name; the others are as empty as they may be. GameText({{"shop", R"([{"Id":1}])"}})
inline std::string GameText(const std::map<std::string, std::string>& tables) {
    std::map<std::string, std::string> all{{"global", R"([{"EnergyRefillTime":600}])"}, {"countryrfmconfig", R"([{"CountryCode":"ALL"}])"}};
    for (const char* empty :
         {"rewards", "shop", "bundle", "utilityitemstore", "utilityexchange", "clientmail", "specialofferconfig", "boostspecialoffer",
          "newchef", "country", "mapconfig", "rounds", "boosts", "customer", "comboconfig", "goaldata", "npcattrconfig",
          "protagonisttalkconfig", "task", "frenzypoint", "taskbonus", "achievement", "dailybonus", "hourlybonus", "returnbonus",
          "fortunewheel", "fortunewheelweight", "winningstreak", "tutorial"})
        all[empty] = "[]";
    for (const auto& [name, rows] : tables) all[name] = rows;
    std::string text;
    for (const auto& [name, rows] : all) text += fmt::format("{}\"{}\":{}", text.empty() ? "{" : ",\n", name, rows);
    return text + "}";
}

// Reads them. All other things are loaded as ever.
inline void LoadGameTables(const std::map<std::string, std::string>& tables) {
    auto game = std::make_shared<Asset>(Asset{"game", AssetKind::Text, {{"json", GameText(tables)}}});
    Assets::Instance().SetSource([game](const std::string& path, AssetKind kind) {
        if (path == "Configs/CommonConfig/game") return AssetRef(game);
        AssetRef packed = Assets::Instance().FindBuiltIn(path, kind);
        return packed ? packed : Assets::Instance().FindInstalled(path, kind);
    });
    GameConfigManager::InitConfigs();
}
