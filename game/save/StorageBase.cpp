/*
 * Turns records into JSON and back by walking the columns that each record lists. Nested records
 * come through the same functions by way of ColumnValue, so one call handles a whole tree. Members
 * that no column takes are kept as raw text on reading and appended again on writing.
 */
#include "game/save/StorageBase.h"

#include "engine/core/Ascii.h"
#include "engine/core/PerRun.h"

// How the save that is being written shows absent texts. They are rare: not worth a parameter in all writers of columns.
static PerRun<AbsentTexts> absentTexts;

void StorageBase::Clear() {
    for (const Column& column : Columns()) column.type->clear(column.In(this));
    // Not a column, so the loop misses it; left in place, it would be written into the next save.
    UnknownMembers.clear();
}

static std::string UnknownMembersIn(Json value, ColumnList columns) {
    std::string others;
    for (size_t i = 0; i < value.Size(); ++i) {
        Json::Member member = value.At(i);
        auto takes = [&member](const Column& column) {
            std::string name(column.name);
            name[0] = LowerCase(name[0]);
            return name == member.name;
        };
        // The first letter is lowered just as AppendSave does it, so a column Id takes the member
        // "id".
        if (std::ranges::any_of(columns, takes)) continue;
        if (!others.empty()) others += ',';
        AppendJson(others, member.name);
        others += ':' + member.value.Write();
    }
    return others;
}

bool ReadSave(StorageBase& record, Json value, ReadContext& context) {
    if (!value.IsObject()) return context.Fail("is not an object");
    bool good = true;
    size_t known = 0;
    std::string name;
    for (const Column& column : record.Columns()) {
        name = column.name;
        name[0] = LowerCase(name[0]);
        Json member = value[name];
        // A null member counts as known although its value is skipped. Otherwise it would also
        // land in UnknownMembers and be written twice.
        if (member) ++known;
        if (!member || member.IsNull()) continue;
        // With &= the remaining columns are still read after one has failed.
        good &= ReadPart(context, name, [&] { return column.type->read(column.In(&record), member, context); });
    }
    if (known < value.Size()) record.UnknownMembers = UnknownMembersIn(value, record.Columns());
    return good;
}

void AppendSave(const StorageBase& record, std::string& out) {
    out += '{';
    char comma = 0;
    for (const Column& column : record.Columns()) {
        // Comma and name go out before it is known whether a value follows. If the writer adds
        // nothing, the text is cut back to this length, and comma stays unset until a first member
        // has really been written.
        size_t before = out.size();
        if (comma) out += comma;
        out += '"';
        out += LowerCase(column.name[0]);
        out += column.name.substr(1);
        out += "\":";
        size_t value = out.size();
        column.type->write(column.In(&record), out);
        if (out.size() == value) out.resize(before);   // an absent text, left out
        else comma = ',';
    }
    if (!record.UnknownMembers.empty()) {
        if (comma) out += comma;
        out += record.UnknownMembers;
    }
    out += '}';
}

// The choice holds for all nested records and remains set afterwards, so a direct call of
// AppendSave uses the one made last.
void WriteSave(const StorageBase& record, AbsentTexts absent, std::string& out) {
    *absentTexts = absent;
    AppendSave(record, out);
}

// Both forms read back alike, because ReadSave skips a null member just as it skips a missing one.
void AppendSave(const std::optional<std::string>& text, std::string& out) {
    if (text) AppendJson(out, *text);
    else if (*absentTexts == AbsentTexts::Null) out += "null";
}
