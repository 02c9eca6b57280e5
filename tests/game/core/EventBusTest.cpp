#include "game/core/EventBus.h"

#include "game/services/SDKEvents.h"

#include <gtest/gtest.h>

TEST(EventBusTest, AnEventReachesOnlyItsListeners) {
    EventBus bus;
    std::string heard;
    EXPECT_FALSE(bus.Raise(ProfileResolvedEvent{true}));
    Subscription second;
    Subscription first = bus.Listen<ProfileResolvedEvent>([&](const ProfileResolvedEvent& event) {
        heard += event.server ? "a" : "b";
        second.End();   // the event being raised still reaches it
    });
    second = bus.Listen<ProfileResolvedEvent>([&](const ProfileResolvedEvent&) { heard += "2"; });
    Subscription other = bus.Listen<LoginEvent>([&](const LoginEvent&) { heard += "login"; });
    EXPECT_TRUE(bus.Raise(ProfileResolvedEvent{true}));
    EXPECT_TRUE(bus.Raise(ProfileResolvedEvent{false}));
    EXPECT_EQ(heard, "a2b");
    first = {};
    EXPECT_FALSE(bus.Raise(ProfileResolvedEvent{true}));
}

TEST(EventBusTest, DeepLinkNamesItsRoute) {
    DeepLinkEvent event({{"Route", "no"}, {"route", "coupon"}, {"couponId", "x"}, {"title", "T"}});
    EXPECT_EQ(event.route + "/" + event.title + "/" + event.content, "coupon/T/");
    EXPECT_EQ(event.rawData.size(), 4u);
}
