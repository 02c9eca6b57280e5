// Who another player is: his chef, his restaurants, what he has reached.
#pragma once

#include "game/social/PlayerInfoModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PlayerInformationUIView.h"

struct AchievementConfig;

class PlayerInformationUIController : public WindowOf<PlayerInformationUIView> {
public:
    static void Open(uint64_t uid, Object& asker);           // as soon as the server has told of him, if `asker` is still there
    static PlayerInformationUIController* Open(PlayerInfoModel::Info info);

private:
    struct Goal {
        const AchievementConfig* row;
        int stars, all;
    };
    void PrivateAwake() override;
    void Show();

    PlayerInfoModel::Info mInfo;
    std::vector<Goal> goals;
};
