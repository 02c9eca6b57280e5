#include "game/spare/FlyMainController.h"

#include "engine/draw/Canvas.h"
#include "tests/game/ui/WindowFixture.h"

struct FlyMainControllerTest : WindowFixture {
    static int Order(const char* path) {
        return UIManager::Instance().OpenWindow(path, UIWindowType::Normal)->Owner().Get<Canvas>()->Order();
    }
};

TEST_F(FlyMainControllerTest, LiesAboveWindowsThatOpenLater) {
    int above = Order("Common/FlyMain");
    EXPECT_GT(above, Order("Common/CurtainUI"));
}
