#include "game/level/events/ActivityUtils.h"

#include "game/config/MapTables.h"
#include "game/config/NPCConfigManager.h"
#include "game/config/activity/ActivityConfigManager.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/session/LevelCollection.h"
#include "tests/game/level/LevelFixture.h"

namespace {

template <EActivityType type>
class Feast : public ActivityEntityBaseModel<Feast<type>>, public ActivityModelInterface {
public:
    bool open = false;   // closed, so that it doesn't affect the levels of other tests
    int saved = 0;
    ActivityConfigManager tables;

    Feast() { this->data.ActivityType = type; }
    bool IsActivityOpened() const override { return open; }
    void Prepare2PlayLevel(LevelCollection&, bool isActivityOpened) override {
        AvatarConfig& figures = AvatarConfig::Instance();
        if (isActivityOpened) figures.InitActivity(ToString(type), std::string("aunt") + ToString(type));
        else figures.ClearCollectionAvatarNames(ToString(type));
    }
    void SaveResult(LevelCollection&) override { ++saved; }
    const ActivityConfigManagerInterface& Config() const override { return tables; }
    std::string AvatarSkin() const override { return "Spring"; }
    std::vector<std::string> AvatarNames() const override { return {std::string("aunt") + ToString(type)}; }
};
using Install = Feast<EActivityType::OPS_EVENT_TYPE_INSTAL>;
using Retention = Feast<EActivityType::OPS_EVENT_TYPE_RETENTION>;
COLLECTION(Install, 101)
COLLECTION(Retention, 102)

struct ActivityUtilsTest : WindowFixture {
    ActivityUtilsTest() { NPCConfigManager::InitConfigs(); }   // what figures can do
};

TEST_F(ActivityUtilsTest, OnlyOneEventCollectsInALevel) {
    Install& first = Install::Instance();
    Retention& second = Retention::Instance();
    ASSERT_TRUE(first.tables.InitConfigs(R"({"activityconfig":[{"Id":1}],"cardconfig":[],"stage":[],"npclist":[],
        "levelprobability":[{"Id":1,"LevelRange":[1001,-1],"Probability":0.1,"TimeCoefficient":10,"LeafExpectation":[2,5]}]})"));
    struct Case {
        const char* what;
        bool first, second;
        EActivityType level;
        const char* collects;
    };
    const char *install = "OPS_EVENT_TYPE_INSTAL", *retention = "OPS_EVENT_TYPE_RETENTION";
    for (const Case& each : {Case{"both", true, true, EActivityType::NONE, install}, Case{"the second", false, true, EActivityType::NONE, retention},
                             Case{"none", false, false, EActivityType::NONE, ""},
                             Case{"its own level", true, true, EActivityType::OPS_EVENT_TYPE_RETENTION, retention}}) {
        SCOPED_TRACE(each.what);
        first.open = each.first;
        second.open = each.second;
        LevelCollection level;
        level.LevelId = 1005;
        level.ActivityType = each.level;
        auto rules = std::make_shared<CopyConfig>();
        rules->TimeOut = 120;
        level.CopyConfig = rules;
        ActivityUtils::PrepareActivity(level);
        EXPECT_EQ(ActivityUtils::GetAvailableActivityType(), each.collects);
        if (each.collects == install) {
            size_t guests = level.ShapeShiftingCustomers[install].size();
            EXPECT_TRUE(guests >= 1 && guests <= 3) << guests;
        }
        std::string guest = std::string("aunt") + each.collects;
        EXPECT_EQ(ActivityUtils::GetOriginalAvatarName(guest), "aunt");
        EXPECT_EQ(ActivityUtils::GetAvatarSkin(guest), *each.collects ? "aunt_Spring" : "");
        EXPECT_EQ(ActivityUtils::GetAvatarSkin("aunt"), "");
        first.saved = second.saved = 0;
        ActivityUtils::SaveResult(level);
        EXPECT_EQ(first.saved, each.collects == install);
        EXPECT_EQ(second.saved, each.collects == retention);
    }
}

// Otherwise the first of them would hold up the level while the hat is read.
struct SeasonGuestsTest : LevelFixture {};
TEST_F(SeasonGuestsTest, AreReadyInTheirClothesBeforeALevel) {
    Install::Instance().open = true;
    EnterRestaurant(1010);
    GameItemPool::Instance().PreloadGame(*level);
    int nodes = Scene::Instance().NodeCount();
    EXPECT_TRUE(GameItemPool::Instance().GetAvatarClone(Install::Instance().AvatarNames().front()));
    EXPECT_EQ(Scene::Instance().NodeCount(), nodes);
}

}  // namespace
