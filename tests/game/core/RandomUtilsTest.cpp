#include "game/core/RandomUtils.h"

#include "tests/Fixture.h"

struct RandomUtilsTest : Fixture {};

TEST_F(RandomUtilsTest, DrawsDifferentNumbers) {
    std::vector<int> all = CommonUtils::GenerateRandom(5, -2, 3);
    EXPECT_THAT(all, testing::UnorderedElementsAre(-2, -1, 0, 1, 2));
    EXPECT_TRUE(CommonUtils::GenerateRandom(0, 1, 2).empty());
    ExpectLog(testing::HasSubstr("cannot draw 3 different numbers from 1 to 3"));
    EXPECT_TRUE(CommonUtils::GenerateRandom(3, 1, 3).empty());
    EXPECT_THAT(Utils::GetRandomList(3, 5), testing::UnorderedElementsAre(3, 4, 5));
    EXPECT_THAT(CommonUtils::RandomSortList(std::vector{1, 2, 3}), testing::UnorderedElementsAre(1, 2, 3));
}

TEST_F(RandomUtilsTest, WeightsDecide) {
    OrderedMap<int, int> weights;
    EXPECT_EQ(Utils::RandomByWeight(weights), 0);
    weights[7] = 0;
    weights[5] = 0;
    EXPECT_EQ(Utils::RandomByWeight(weights), 5);
    weights[7] = 3;
    for (int i = 0; i < 20; ++i) EXPECT_EQ(Utils::RandomByWeight(weights), 7);
}
