// Another player's profile: chef, restaurants and achievements.
#pragma once

#include "game/social/PlayerInfoModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PlayerInformationUIView.h"

struct AchievementConfig;

class PlayerInformationUIController : public WindowOf<PlayerInformationUIView> {
public:
    static void Open(uint64_t uid, Object& owner);           // once the server has answered, if `owner` still exists
    static PlayerInformationUIController* Open(PlayerInfoModel::Info info);

private:
    struct Goal {
        const AchievementConfig* row;
        int stars, all;
    };
    void PrivateAwake() override;
    void Show();

    PlayerInfoModel::Info info;
    std::vector<Goal> goals;
};
