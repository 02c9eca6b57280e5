// Reads and checks the tables of one text: {"shop": [{"Id": 1, ...}, ...], "global": [...]}.
#pragma once

#include "engine/data/Columns.h"

// Goes on after a fault, so a reading needs no tests between its steps; but then nothing of it is used.
class TableReader {
public:
    explicit TableReader(Json root) : root(root) {}

    // The rows of a table that must be there, in their order.
    template <class T>
    void Table(std::string_view name, std::vector<T>& rows) { Value(name, root[name], rows); }
    template <class T>
    void TableIfAny(std::string_view name, std::vector<T>& rows) {
        if (Json table = root[name]; table && !table.IsNull()) Value(name, table, rows);
    }
    // The only row of a table; further ones are ignored.
    template <class T>
    void FirstRow(std::string_view name, T& row) { Value(name, root[name][0], row); }
    // Anything that Columns.h can read. A whole text is `Value("", file.Root(), rows)`.
    template <class T>
    void Value(std::string_view name, Json value, T& out) {
        ReadContext context;
        if (!value) Fail(std::string(name) + " is missing");
        else if (!ColumnValue<T>::Read(out, value, context)) {
            context.Fail(name);
            Fail(context.problem);
        }
    }
    // Every row under a key of its own; a repeated one is a fault. The map finds the row where `rows` holds it.
    template <class T, class K, class Member>
    void Index(std::string_view name, const std::vector<T>& rows, Member T::*key, OrderedMap<K, const T*>& index) {
        for (const T& row : rows) {
            if (index.Find(row.*key)) Fail(fmt::format("{} has {} twice", name, row.*key));
            index[row.*key] = &row;
        }
    }

    // The text cannot be used; the first reason is kept.
    void Fail(std::string_view why) {
        if (problem.empty()) problem = why;
    }

    Json Root() const { return root; }
    const std::string& Problem() const { return problem; }   // empty: all is well

private:
    Json root;
    std::string problem;
};
