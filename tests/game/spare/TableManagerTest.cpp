/*
 * Checks how a table is read from a JSON text and searched by ID, and what the log says when that
 * fails. SoupTable is a minimal row type whose columns are matched to the JSON fields. PriceIn()
 * replaces the text and looks up soup 2, so one number tells whether the table was readable.
 */
#include "game/spare/TableManager.h"

#include "tests/Fixture.h"
#include "tests/game/config/GameTables.h"

struct SoupTable : TableBase {
    int Id = 0, Price = 0;
    int GetID() const override { return Id; }
    ColumnList Columns() const;
};
COLUMNS(SoupTable, Id, Price)

namespace {

struct TableManagerTest : Fixture {
    // The price of soup 2 in a table with this text; -1 if there is none.
    int PriceIn(const char* text) {
        PutTexts({{"Configs/soup", text}});
        auto row = TableManager::Instance().GetTableByID<SoupTable>(2);
        return row ? row->Price : -1;
    }
};

TEST_F(TableManagerTest, AnUnreadableTableIsNamedInTheLog) {
    // The text lies under "Configs", but the manager is told to look elsewhere.
    ExpectLog("There is no table \"Confgs/soup\"");
    TableManager::Instance().InitLocation("Confgs");
    EXPECT_EQ(PriceIn("[]"), -1);

    TableManager::Instance().InitLocation("Configs");
    // A number written as a text is accepted.
    EXPECT_EQ(PriceIn(R"([{"id":1,"price":5},{"id":2,"price":"7"}])"), 7);
    // The rows may also be wrapped in an object, under "v".
    EXPECT_EQ(PriceIn(R"({"v":[{"id":2,"price":8}]})"), 8);
    // Rows are counted from 0 in the log, so [1] is the second row.
    ExpectLog("The rows of SoupTable cannot be read: [1] Price is not a number");
    EXPECT_EQ(PriceIn(R"([{"id":1,"price":5},{"id":2,"price":"seven"}])"), -1);
    ExpectLog("The rows of SoupTable cannot be read: line 2, column 1: syntax error");
    EXPECT_EQ(PriceIn("[{\"id\":2}\n{}]"), -1);
}

}  // namespace
