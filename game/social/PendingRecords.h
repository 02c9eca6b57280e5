// Lists of records that wait on this device until the server has received them. They survive a restart.
#pragma once

#include "engine/core/Columns.h"
#include "engine/data/Preferences.h"

namespace PendingRecords {

template <class Record>
std::vector<Record> Read(const std::string& name) {
    std::vector<Record> records;
    ReadContext context;
    auto text = JsonDocument::Parse(Preferences::Instance().GetText(name, "[]"));
    if (text) ColumnValue<std::vector<Record>>::Read(records, text->Root(), context);
    return records;
}

template <class Record>
void Write(const std::string& name, const std::vector<Record>& records) {
    if (records.empty()) return Preferences::Instance().Delete(name);
    std::string text;
    ColumnValue<std::vector<Record>>::Write(records, text);
    Preferences::Instance().SetText(name, text);
}

}  // namespace PendingRecords
