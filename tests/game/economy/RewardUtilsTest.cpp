#include "game/economy/RewardUtils.h"

#include "tests/Fixture.h"

struct RewardUtilsTest : Fixture {};

TEST_F(RewardUtilsTest, ReadsListsOfRewards) {
    auto read = [](std::string_view text) {
        std::string all;
        for (auto& [reward, count] : CommonUtils::RewardStringToData(text)) all += fmt::format("{}x{} ", count, reward);
        return all;
    };
    EXPECT_EQ(read("201,50#5,3"), "50x201 3x5 ");
    EXPECT_EQ(read("7,4,2"), "2x7 ");
    EXPECT_EQ(read(""), "");
    ExpectLog("Not a reward: x,1");
    EXPECT_EQ(read("x,1#5,3"), "3x5 ");
}
