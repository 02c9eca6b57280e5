/*
 * Checks the offer of extra time and guests for a video, using fake adverts. Each Offer() adds one
 * entry to the list of results, so the list shows both what was given and that the callback came
 * once.
 */
#include "game/spare/VideoReduceFailUIController.h"

#include "game/ui/windows/UIManager.h"
#include "tests/game/ads/FakeAdverts.h"
#include "tests/game/meta/MetaFixture.h"

struct VideoReduceFailTest : MetaFixture {
    VideoReduceFailTest() { FakeAdverts::Use(); }
    void Offer(int seconds, int guests) {
        VideoReduceFailUIController::Open(seconds, guests, [this](int time, int customers) { got.push_back(fmt::format("{} {}", time, customers)); });
    }
    std::vector<std::string> got;
};

TEST_F(VideoReduceFailTest, OnlyTheVideoGivesTimeAndGuests) {
    Offer(0, 0);
    // With nothing to offer the callback comes at once and no window needs closing.
    EXPECT_THAT(got, testing::ElementsAre("0 0")) << "nothing to offer";
    Offer(10, 2);
    Play(0.5f);
    Pictures("headstart");
    Tap("VideoReduceFailUI/__Panel/CloseButton");
    Play(0.5f);
    Offer(10, 2);
    Play(0.5f);
    Tap("VideoReduceFailUI/__Panel/WatchButton");
    Play(1);
    EXPECT_THAT(got, testing::ElementsAre("0 0", "0 0", "10 2"));
}
