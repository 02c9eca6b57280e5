/*
 * Asks for renewed access to the player's data through the bridge, first with what the desktop
 * offers and then with a player who agrees or refuses. The answer has to match what was granted.
 */
#include "game/core/VelkarNativeBridge.h"

#include "platform/SocialAccess.h"
#include "tests/Fixture.h"

namespace {

// A player who agrees, or not.
struct Player : SocialAccess {
    explicit Player(bool agrees) : agrees(agrees) {}
    bool TokenActive() override { return true; }
    // Access counts as expired until the player has agreed, so a refusal leaves it expired.
    bool DataAccessExpired() override { return !granted; }
    void Reauthorize(std::function<void()> done) override {
        granted = agrees;
        done();
    }
    bool agrees, granted = false;
};

struct VelkarNativeBridgeTest : Fixture {
    std::optional<bool> Reauthorize() {
        // Stays empty when no answer comes within the two frames, and then equals neither true nor
        // false.
        std::optional<bool> answer;
        VelkarNativeBridge::ReauthorizeFacebookDataAccess([&](bool granted) { answer = granted; });
        Frames(2);
        return answer;
    }
};

}  // namespace

TEST_F(VelkarNativeBridgeTest, DataAccessIsWhatThePlayerGrants) {
    EXPECT_EQ(Reauthorize(), false);   // the desktop answers too
    SocialAccess::Use(std::make_unique<Player>(true));
    EXPECT_EQ(Reauthorize(), true);
    SocialAccess::Use(std::make_unique<Player>(false));
    EXPECT_EQ(Reauthorize(), false);
}
