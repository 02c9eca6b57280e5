/*
 * Checks that the answer of RequestFBData follows what the player grants. A fake SocialAccess
 * takes the place of the platform's: its data access counts as expired until Reauthorize grants
 * it, and it calls back at once.
 */
#include "game/net/FacebookManager.h"

#include "platform/SocialAccess.h"
#include "tests/Fixture.h"

namespace {

// A player who agrees to be asked for data, or does not.
struct FakeAccess : SocialAccess {
    explicit FakeAccess(bool agrees) : agrees(agrees) {}
    bool TokenActive() override { return true; }
    bool DataAccessExpired() override { return !granted; }
    void Reauthorize(std::function<void()> done) override {
        granted = agrees;
        done();
    }
    bool agrees, granted = false;
};

struct FacebookManagerTest : Fixture {
    std::optional<bool> AskForData() {
        // Stays empty if no answer comes within the two frames, so silence cannot pass for a
        // refusal.
        std::optional<bool> answer;
        FacebookManager::Instance().RequestFBData([&](bool granted) { answer = granted; });
        Frames(2);
        return answer;
    }
};

}  // namespace

TEST_F(FacebookManagerTest, DataAccessIsWhatThePlayerGrants) {
    EXPECT_EQ(AskForData(), false);   // the desktop answers too
    SocialAccess::Use(std::make_unique<FakeAccess>(true));
    EXPECT_EQ(AskForData(), true);
    SocialAccess::Use(std::make_unique<FakeAccess>(false));
    EXPECT_EQ(AskForData(), false);
}
