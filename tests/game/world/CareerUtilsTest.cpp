#include "game/world/CareerUtils.h"

#include "game/world/ClientMgr.h"
#include "tests/Fixture.h"

#include <climits>

struct CareerUtilsTest : Fixture {};

TEST_F(CareerUtilsTest, MovingOnLocksNoFeatures) {
    EXPECT_TRUE(CommonUtils::IsOpenFrom(1001));
    EXPECT_FALSE(CommonUtils::IsOpenFrom(1002));
    struct {
        int won, open, next;
    } career[] = {{1010, 1011, 1012}, {2003, 1014, 1015}, {2003, 2004, 2005}, {1015, 1019, 1020}, {3002, 1021, 1022}, {3002, 3003, 3004}};
    for (auto [won, open, next] : career) {
        ClientMgr::Instance().DebugFinishLevel(won);
        EXPECT_TRUE(CommonUtils::IsOpenFrom(open)) << won;
        EXPECT_FALSE(CommonUtils::IsOpenFrom(next)) << won;
        EXPECT_FALSE(CommonUtils::IsOpenAfter(open)) << won;
    }
    for (int never : {98'999, 99'999, INT_MAX}) EXPECT_FALSE(CommonUtils::IsOpenAfter(never)) << never;
}
