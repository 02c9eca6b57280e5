/*
 * Saves a text through Utils and reads it back, while the preferences hold it in unreadable form.
 * A missing or damaged entry reads as an empty text.
 */
#include "game/core/SecretUtils.h"

#include "engine/data/Preferences.h"
#include "tests/Fixture.h"

struct SecretUtilsTest : Fixture {};

TEST_F(SecretUtilsTest, OnlyThisInstallationReadsIt) {
    EXPECT_EQ(Utils::ReadFromLocal("key"), "");
    Utils::SaveToLocal("key", "a table");
    EXPECT_EQ(Utils::ReadFromLocal("key"), "a table");
    EXPECT_THAT(Preferences::Instance().GetText("key"), testing::Not(testing::HasSubstr("table")));
    // One text fails as base64, the other has its form but was not written by SaveToLocal.
    for (const char* damaged : {"no base64!", "bm90IGVuY2lwaGVyZWQ="}) {
        Preferences::Instance().SetText("key", damaged);
        EXPECT_EQ(Utils::ReadFromLocal("key"), "");
    }
}
