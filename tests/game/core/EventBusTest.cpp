#include "game/core/EventBus.h"

#include <gtest/gtest.h>

namespace {

struct Answer {
    bool yes = false;
};
struct Question {};

}  // namespace

TEST(EventBusTest, AnEventReachesOnlyItsListeners) {
    EventBus bus;
    std::string heard;
    EXPECT_FALSE(bus.Raise(Answer{true}));
    Subscription second;
    Subscription first = bus.Listen<Answer>([&](const Answer& event) {
        heard += event.yes ? "a" : "b";
        second.End();   // the event being raised still reaches it
    });
    second = bus.Listen<Answer>([&](const Answer&) { heard += "2"; });
    Subscription other = bus.Listen<Question>([&](const Question&) { heard += "?"; });
    EXPECT_TRUE(bus.Raise(Answer{true}));
    EXPECT_TRUE(bus.Raise(Answer{false}));
    EXPECT_EQ(heard, "a2b");
    first = {};
    EXPECT_FALSE(bus.Raise(Answer{true}));
}
