#include "game/config/MapConfigSet.h"
#include "game/level/customers/RobotController.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/voziver/CookComponent.h"
#include "game/level/voziver/FoodComponent.h"
#include "game/level/voziver/PlateComponent.h"
#include "game/level/voziver/TableComponent.h"
#include "tests/game/level/LevelFixture.h"

struct KitchenTest : LevelFixture {
    KitchenTest() { EnterRestaurant(1010); }
};

TEST_F(KitchenTest, Looks) {
    level->Switch(1010);
    StartLevel();
    Play(12);
    Pictures("kitchen1");
}
