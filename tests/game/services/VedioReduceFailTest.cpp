/*
 * Checks that the offer to win back time and guests passes on its numbers only after the video was
 * watched, and zeros otherwise.
 */
#include "game/services/ads/VedioReduceFailUIController.h"

#include "game/ui/windows/UIManager.h"
#include "tests/game/meta/MetaFixture.h"
#include "tests/game/services/FakeAdverts.h"

struct VedioReduceFailTest : MetaFixture {
    VedioReduceFailTest() { FakeAdverts::Use(); }
    void Offer(int seconds, int guests) {
        VedioReduceFailUIController::Open(seconds, guests, [this](int time, int customers) { got.push_back(fmt::format("{} {}", time, customers)); });
    }
    std::vector<std::string> got;
};

TEST_F(VedioReduceFailTest, OnlyTheVideoBringsSomething) {
    Offer(0, 0);
    // No frame has run since the call, so an empty offer is answered at once.
    EXPECT_THAT(got, testing::ElementsAre("0 0")) << "nothing to offer";
    Offer(10, 2);
    Play(0.5f);
    Pictures("headstart");
    Tap("VedioReduceFailUI/__Panel/CloseButton");
    Play(0.5f);
    Offer(10, 2);
    Play(0.5f);
    Tap("VedioReduceFailUI/__Panel/WatchButton");
    Play(1);
    // Closing the window answers as well, with zeros, so the caller can always go on.
    EXPECT_THAT(got, testing::ElementsAre("0 0", "0 0", "10 2"));
}
