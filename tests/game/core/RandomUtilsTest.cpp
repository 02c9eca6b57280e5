/*
 * Draws keys by weight: an empty map gives 0, a map with nothing but zero weights still gives one
 * of its keys, and otherwise a key of weight 0 is not drawn.
 */
#include "game/core/RandomUtils.h"

#include "tests/Fixture.h"

struct RandomUtilsTest : Fixture {};

TEST_F(RandomUtilsTest, WeightsDecide) {
    OrderedMap<int, int> weights;
    EXPECT_EQ(Utils::RandomByWeight(weights), 0);
    weights[7] = 0;
    weights[5] = 0;
    EXPECT_EQ(Utils::RandomByWeight(weights), 5);
    weights[7] = 3;
    for (int i = 0; i < 20; ++i) EXPECT_EQ(Utils::RandomByWeight(weights), 7);
}
