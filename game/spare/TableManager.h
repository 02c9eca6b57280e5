// Reads single tables, each from the text named after its type of row: FoodTable from "food". This is for tables outside the game's
// own configuration, which its managers read as a whole.
//
//     struct FoodTable : TableBase { int Id = 0; int GetID() const override { return Id; } ColumnList Columns() const; };
//     std::optional<FoodTable> soup = TableManager::Instance().GetTableByID<FoodTable>(7);
#pragma once

#include "engine/core/Manager.h"

#include <optional>
#include <string>
#include <vector>

struct TableBase {
    virtual ~TableBase() = default;
    virtual int GetID() const { return 0; }
};

class TableManager : public Manager<TableManager> {
public:
    void InitLocation(const std::string& folder) { tableLocation = folder; }
    // The folder "TestConfig" in the player's data. In a development build its tables are used instead of the packed ones.
    bool CheckDebugConfigDirExists() const;

    // The text of a table, from `folder` or that of InitLocation. Logs an error and returns an empty text if there is none.
    std::string GetTextAsset(const std::type_info& row, const std::string& folder = {}) const;

    template <Record T>
    std::vector<T> GetTable(const std::string& folder = {}) const {
        return DeSerialize<T>(GetTextAsset(typeid(T), folder));
    }
    template <Record T>
    std::optional<T> GetTableByID(int id) const {
        for (T& row : GetTable<T>())
            if (row.GetID() == id) return std::move(row);
        return std::nullopt;
    }

    // The rows of a list, or of an object whose "v" is the list. Logs an error and returns none if one of them is invalid.
    template <Record T>
    static std::vector<T> DeSerialize(std::string_view json) {
        std::vector<T> rows;
        ReadRows(typeid(T), json, [&](Json list, ReadContext& context) { return ColumnValue<std::vector<T>>::Read(rows, list, context); });
        return rows;
    }

private:
    static void ReadRows(const std::type_info& row, std::string_view json, const std::function<bool(Json, ReadContext&)>& read);

    std::string tableLocation;
};
