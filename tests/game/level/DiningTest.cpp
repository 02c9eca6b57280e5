#include "game/level/dining/Dining.h"

#include "game/level/dining/DiningNPC.h"
#include "tests/game/level/LevelFixture.h"

class DiningTest : public LevelFixture {
protected:
    void Pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += 1 / 60.0f) Frames();
    }
};

TEST_F(DiningTest, BothHallsLive) {
    for (int levelId : {1001, 2001}) {
        EnterRestaurant(levelId);
        Pass(1);
        for (int moment = 1; moment <= 4; ++moment) {
            Pass(6);
            Pictures(fmt::format("hall{}-{}", levelId / 1000, moment));
        }
        level->MapRoot->ScrollTo(0, false);
        Frames(3);
        Picture(fmt::format("hall{}-far.png", levelId / 1000));
    }
}
