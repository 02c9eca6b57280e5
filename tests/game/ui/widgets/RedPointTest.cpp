#include "game/ui/widgets/RedPointCenter.h"
#include "tests/Fixture.h"

struct RedPointTest : Fixture {};

TEST_F(RedPointTest, ABranchShowsTheDotsOfItsLeaves) {
    RedPointCenter& dots = RedPointCenter::Instance();
    Node& badge = FromXml("<canvas name='Root'><node name='Badge'><RedPointController key='mailbox'/></node></canvas>").Child(0)[0];
    struct {
        const char* key;
        int value;
        bool shown;
    } cases[] = {{"mailbox.system", 1, true}, {"mailbox.friend", 1, true}, {"mailbox.system", 0, true}, {"mailbox.friend", 0, false}, {"store", 1, false}};
    for (auto [key, value, shown] : cases) {
        dots.Set(key, value);
        Frames(2);
        EXPECT_EQ(badge.Active(), shown) << key;
    }
    ExpectLog(testing::HasSubstr("Cannot set the red dot"));
    dots.Set("mailbox", 1);
}
