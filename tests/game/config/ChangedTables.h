// Changes tables that the game has loaded. They come back as remote ones do: as a text that is checked, and read with all that follows
// from it.
#pragma once

#include "game/character/doll/DollConfigManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/net/ChangeableConfig.h"
#include "tests/platform/RemoteValues.h"

#include <gtest/gtest.h>

// `file` is the key of the remote text: "game", "doll", or "map1configs" for a restaurant.
//     ChangeRows<NewRovaConfig>("game", "newchef", [](auto& packs) { packs = {{.ShopItemId = 1}, {.ShopItemId = 3}}; });
template <Record Row>
void ChangeRows(const std::string& file, std::string_view table, const std::function<void(std::vector<Row>&)>& change) {
    auto loaded = JsonDocument::Parse(ChangeableConfig::Instance().GetRemoteStringValue(file).value_or(""));
    ASSERT_TRUE(loaded) << file << " has not been loaded yet";
    std::vector<Row> rows;
    TableReader(loaded->Root()).TableIfAny(table, rows);
    change(rows);
    JsonWriter text;
    text.Object();
    for (size_t i = 0; i < loaded->Root().Size(); ++i)
        if (auto [name, value] = loaded->Root().At(i); name != table) text.Key(name).Raw(value.Write());
    std::string changed;
    ColumnValue<std::vector<Row>>::Write(rows, changed);
    RemoteValues::Use()[file] = text.Key(table).Raw(changed).End().Take();

    if (file == "game") GameConfigManager::InitConfigs();
    else if (file == "doll") DollConfigManager::InitConfig();
    else MapConfigManager::Instance().InitConfigs();
}

// A constant of the game: SetGlobal(&GlobalConfig::WinningStreakStartLevel, 1014);
template <class T>
void SetGlobal(T GlobalConfig::*column, std::type_identity_t<T> value) {
    ChangeRows<GlobalConfig>("game", "global", [=](auto& rows) { rows[0].*column = value; });
}
