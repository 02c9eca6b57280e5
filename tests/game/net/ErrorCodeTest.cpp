/*
 * Checks that ToString gives a known error code its enumerator's name and an unnamed value its
 * decimal number.
 */
#include "game/net/ErrorCode.h"

#include <gtest/gtest.h>

TEST(ErrorCodeTest, IsNamedAsTheServerNamesIt) {
    EXPECT_EQ(ToString(ErrorCode::ProfileNotExistsError), "ProfileNotExistsError");
    EXPECT_EQ(ToString(ErrorCode::GuildManagerCountReachMaxError), "GuildManagerCountReachMaxError");
    EXPECT_EQ(ToString(static_cast<ErrorCode>(150)), "150");
}
