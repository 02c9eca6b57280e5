/*
 * Checks which entries of a link's data DeepLinkEvent takes as its route, title and content.
 */
#include "game/net/SDKEvents.h"

#include <gtest/gtest.h>

TEST(SDKEventsTest, DeepLinkNamesItsRoute) {
    DeepLinkEvent event({{"Route", "no"}, {"route", "coupon"}, {"couponId", "x"}, {"title", "T"}});
    EXPECT_EQ(event.route + "/" + event.title + "/" + event.content, "coupon/T/");
    EXPECT_EQ(event.rawData.size(), 4u);
}
