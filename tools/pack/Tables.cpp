#include "tools/pack/Tables.h"

#include <map>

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

std::string WriteTables(const Members& tables, Faults& faults) {
    JsonWriter writer;
    writer.Object();
    for (const Member& table : tables) {
        const Member* source = &table;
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
