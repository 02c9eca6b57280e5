#include "engine/motion/Figure.h"
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/NPCConfigManager.h"
#include "tests/Fixture.h"

namespace {

struct GuestLooksTest : Fixture {};

TEST_F(GuestLooksTest, EveryGuestCanDoWhatHisTableSays) {
    GameConfigManager::InitConfigs();
    NPCConfigManager::InitConfigs();
    AvatarConfig::Instance().Init();
    Node& room = FromXml("<canvas name='Room'><image name='Wall' anchor='fill' color='#ffe6bf'/></canvas>");
    const std::vector<std::string>& names = AvatarConfig::Instance().Names;
    ASSERT_EQ(names.size(), 15u);
    for (size_t i = 0; i < names.size(); ++i) {
        Node* guest = Templates::Instance().Make("Character/" + names[i] + "_shadow", &room);
        ASSERT_TRUE(guest) << names[i];
        guest->SetScale(0.72f);
        guest->SetLocal({-575 + 165.0f * static_cast<float>(i % 8), i < 8 ? 60 : -330.0f});
        Figure& figure = *guest->GetBelow<Figure>();
        const auto& actions = *NPCConfigManager::Instance().NPCActionConfigsMap.Find(names[i]);
        for (const ActionConfig& action : actions) EXPECT_NE(figure.Play(action.AnimationId, 1, true, 0), 0) << names[i] << " " << action.AnimationId;
        figure.Play(actions[i % actions.size()].AnimationId, 1, true, 0);
    }
    Play(0.3f);
    Picture("guests.png");
}

}  // namespace
