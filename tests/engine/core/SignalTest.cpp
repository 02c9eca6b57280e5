#include "engine/core/Signal.h"

#include <gtest/gtest.h>

// Handlers of closed windows must not pile up in signals that are never raised.
TEST(SignalTest, EndedHandlersAreReleasedWithoutADelivery) {
    Signal<> signal;
    auto held = std::make_shared<int>();
    Subscription stays = signal.Add([held] {});
    for (int i = 0; i < 100; ++i) Subscription ended = signal.Add([held] {});
    EXPECT_LT(held.use_count(), 10);
    EXPECT_FALSE(signal.Empty());
}
