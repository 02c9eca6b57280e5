/*
 * Checks that JSON text comes out of parsing and writing unchanged, and that records are filled
 * from it by their columns. ReadRecord fills an Outer from the root of a document; the ReadContext
 * carries the mode in and brings the problem or the lost parts out. Each case gets a fresh record
 * and context, so that nothing carries over.
 */
#include "engine/core/Columns.h"

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"

#include <gtest/gtest.h>

namespace {

TEST(JsonTest, KeepsOrderAndExactNumbers) {
    for (const char* text : {R"({"z":1,"a":[true,null,"x\n\"\\"],"m":{"b":-9223372036854775808,"c":18446744073709551615}})",
                             R"([0.1,1.5e+300,-2,0.30000000000000004])", R"("é😀")"}) {
        auto document = JsonDocument::Parse(text);
        ASSERT_TRUE(document) << text;
        EXPECT_EQ(document->Root().Write(), text);
    }
    auto lone = JsonDocument::Parse(R"("a\ud800b\ud83d\ude00")");
    ASSERT_TRUE(lone);
    EXPECT_EQ(lone->Root().Text(), "a\uFFFDb😀");
}

TEST(JsonTest, ErrorsNameLineAndColumn) {
    std::string deep(200, '[');
    for (auto [text, where] : std::vector<std::pair<std::string, std::string>>{
             {"{\"a\":1,\n \"b\":}", "line 2, column 6"}, {"", "line 1, column 1"}, {"{} x", "line 1, column 4"}, {deep, "line 1, column 6"}}) {
        std::string problem;
        EXPECT_FALSE(JsonDocument::Parse(text, &problem)) << text;
        // Only the start is compared, so for the 200 brackets "column 6" also fits columns 60 to
        // 69.
        EXPECT_EQ(problem.substr(0, where.size()), where) << problem;
    }
}

struct Inner {
    int Count = 3;
    ColumnList Columns() const;
};
COLUMNS(Inner, Count)

struct Outer {
    int64_t Id = 7;
    bool Open = false;
    std::optional<std::string> Note;
    std::vector<Inner> Rows;
    OrderedMap<int, std::string> Names;
    Vec2 Place;
    Color Tint;
    ColumnList Columns() const;

private:
    float Speed = 1.5f;
};
COLUMNS(Outer, Id, Open, Note, Rows, Names, Place, Tint, Speed)

TEST(ColumnsTest, TablesAreReadLeniently) {
    Outer outer;
    ReadContext context;
    // Names match regardless of case and values are converted: "5" becomes 5, 1 becomes true, 4
    // becomes "4". The empty second row keeps Count at 3, and the missing Note stays null.
    auto text = JsonDocument::Parse(R"({"id":"5","OPEN":1,"rows":[{"count":2},{}],"names":{"9":"b","2":4},"place":"1 -2","speed":"2","other":0})");
    ASSERT_TRUE(ReadRecord(outer, text->Root(), context)) << context.problem;
    std::string out;
    WriteRecord(outer, out);
    EXPECT_EQ(out, R"({"Id":5,"Open":true,"Note":null,"Rows":[{"Count":2},{"Count":3}],"Names":{"9":"b","2":"4"},"Place":[1,-2],"Tint":"#ffffffff","Speed":2})");
}

TEST(ColumnsTest, WhatIsLostIsNoted) {
    for (auto [text, lost] : {std::pair{R"({"id":2,"speed":1.5,"sped":1})", "sped"}, {R"({"id":2.5})", "for the fraction of 2.5"},
                              {R"({"id":"2.5"})", "for the fraction of \"2.5\""}, {R"({"id":2.0,"speed":1.5})", ""}}) {
        Outer outer;
        ReadContext context;
        EXPECT_TRUE(ReadRecord(outer, JsonDocument::Parse(text)->Root(), context));
        EXPECT_EQ(outer.Id, 2);
        EXPECT_EQ(context.unknown, lost);
    }
}

TEST(ColumnsTest, SavesAreReadExactly) {
    Outer outer;
    outer.Rows.resize(1);
    ReadContext context{.lenient = false};
    // Exact reading does not take "id" for Id, and null leaves the 7 alone. Rows is added to, not
    // replaced: one before, two after.
    auto text = JsonDocument::Parse(R"({"id":5,"Id":null,"Rows":[{"Count":2}]})");
    ASSERT_TRUE(ReadRecord(outer, text->Root(), context));
    EXPECT_EQ(outer.Id, 7);
    EXPECT_EQ(outer.Rows.size(), 2u);
}

TEST(ColumnsTest, ErrorsNameTheMember) {
    // 4294967297 is 2^32 + 1 and would wrap to the key 1 in 32 bits; 1e39 is beyond the largest
    // float, about 3.4e38.
    for (auto [text, problem] : std::vector<std::pair<std::string, std::string>>{
             {R"({"rows":[{},{"count":"x"}]})", "Rows[1] Count is not a number"},
             {R"({"id":1e30})", "Id is out of range"},
             {R"({"speed":1e39})", "Speed is out of range"},
             {R"({"names":{"4294967297":"b"}})", "Names has an invalid key"},
             {R"({"place":"1 1e39"})", "Place is not a pair of numbers"},
             {R"({"tint":"green"})", "Tint is not a colour like #ff8800"},
             {R"([])", "is not an object"}}) {
        Outer outer;
        ReadContext context;
        EXPECT_FALSE(ReadRecord(outer, JsonDocument::Parse(text)->Root(), context));
        EXPECT_EQ(context.problem, problem);
    }
}

}  // namespace
