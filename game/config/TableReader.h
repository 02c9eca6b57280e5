// Reads and checks the tables of one text: {"shop": [{"Id": 1, ...}, ...], "global": [...]}.
#pragma once

#include "engine/core/Columns.h"

// Goes on after a fault, so callers needn't check each step; but then the whole text is not used.
class TableReader {
public:
    explicit TableReader(Json root) : root(root) {}

    // Reads all rows of a table. A missing table is a fault.
    template <class T>
    void Table(std::string_view name, std::vector<T>& rows) { Value(name, root[name], rows); }
    template <class T>
    void TableIfAny(std::string_view name, std::vector<T>& rows) {
        if (Json table = root[name]; table && !table.IsNull()) Value(name, table, rows);
    }
    // The first row of a table; further ones are ignored.
    template <class T>
    void FirstRow(std::string_view name, T& row) { Value(name, root[name][0], row); }
    // Anything that Columns.h can read. A whole text is file.Value("the guilds' file", file.Root(), guilds).
    template <class T>
    void Value(std::string_view name, Json value, T& out) {
        ReadContext context;
        std::string fault = Fault(value, out, context);
        if (!fault.empty()) Fail(fmt::format("{}{}{}", name, fault.starts_with('[') ? "" : " ", fault));
        if (!context.unknown.empty()) Ignore(fmt::format("{} has no column {}", name, context.unknown));
    }
    // For values that may be faulty without spoiling the rest: returns what is wrong, or an empty text.
    template <class T>
    static std::string Fault(Json value, T& out) {
        ReadContext context;
        return Fault(value, out, context);
    }

    // Two rows with the same key are a fault.
    template <class T, class Member>
    void Unique(std::string_view name, const std::vector<T>& rows, Member T::*key) {
        OrderedMap<Member, const T*> index;
        Index(name, rows, key, index);
    }
    // The same, and fills `index` with pointers into `rows`.
    template <class T, class Member>
    void Index(std::string_view name, const std::vector<T>& rows, Member T::*key, OrderedMap<Member, const T*>& index) {
        for (const T& row : rows) {
            if (index.Find(row.*key)) Fail(fmt::format("{} has {} twice", name, row.*key));
            index[row.*key] = &row;
        }
    }

    // Marks the text as unusable. Only the first reason is kept.
    void Fail(std::string_view why) {
        if (problem.empty()) problem = why;
    }

    // Notes a value without effect, such as a reward without its amount. The text is used all the same, and the first such value is
    // logged: as a warning if the text is the game's own, so that tests fail.
    void Ignore(std::string_view what) {
        if (ignored.empty()) ignored = what;
    }

    Json Root() const { return root; }
    const std::string& Problem() const { return problem; }   // empty if there was no fault
    const std::string& Ignored() const { return ignored; }   // often an unknown column: misspelt, or newer than the game

private:
    template <class T>
    static std::string Fault(Json value, T& out, ReadContext& context) {
        if (!value) return "is missing";
        ColumnValue<T>::Read(out, value, context);
        return context.problem;
    }

    Json root;
    std::string problem, ignored;
};
