#include "tools/pack/Tables.h"

#include <map>
#include <set>

static std::string NumberedRows(const Member& table, Faults& faults) {
    int64_t last = table.value["to"].Int();
    std::map<int64_t, Json> rows;
    for (Json row : table.value["rows"]) {
        int64_t id = row["Id"].Int(-1);
        if (id < 0 || id > last)
            faults.Add(table.place, fmt::format("\"{}\" has rows 0 to {}, not {}", table.name, last, row.Write()));
        else if (!rows.emplace(id, row).second)
            faults.Add(table.place, fmt::format("\"{}\" has row {} twice", table.name, id));
    }
    JsonWriter writer;
    writer.List();
    for (int64_t id = 0; id <= last; ++id) {
        if (auto row = rows.find(id); row != rows.end()) writer.Raw(row->second.Write());
        else writer.Object().Key("Id").Value(id).End();
    }
    return writer.End().Take();
}

// Two rows with one id, as after copying a row: the game would find only the first. An upgrade has a row for each level.
static void FindDoubledIds(const Member& table, Faults& faults) {
    std::set<std::string> ids;
    for (Json row : table.value) {
        if (!row.IsObject() || !row.Size()) continue;
        auto [name, id] = row.At(0);
        if (name != "Id" && name != "ID" && name != "id" && name != "LevelId") continue;
        std::string key = id.Write();
        for (const char* part : {"Level", "UserGroup"})
            if (row[part]) key += fmt::format(", \"{}\":{}", part, row[part].Write());
        if (!ids.insert(key).second) faults.Add(table.place, fmt::format("\"{}\" has two rows with \"{}\":{}", table.name, name, key));
    }
}

std::string WriteTables(const Members& tables, Faults& faults) {
    JsonWriter writer;
    writer.Object();
    for (const Member& table : tables) {
        const Member* source = &table;
        if (table.value.IsList()) FindDoubledIds(table, faults);
        if (table.value.IsText()) {
            source = tables.Find(std::string(table.value.Text()));
            if (!source || source->value.IsText()) {
                faults.Add(table.place, fmt::format("\"{}\": there is no table \"{}\"", table.name, table.value.Text()));
                continue;
            }
        }
        writer.Key(table.name).Raw(source->value["to"] ? NumberedRows(*source, faults) : source->value.Write());
    }
    return writer.End().Take();
}
