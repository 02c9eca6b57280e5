// Which scene the player is in, and the way from one to the next.
#pragma once

#include "engine/core/Manager.h"

struct EnterActivityParm;
struct EnterGameParm;
struct EnterUpgradeShopParm;
struct EnterWorldParm;

enum class SceneType { None, Loading, World, UpgradeShop, Game, Login, Activity };

class SceneFsm : public Manager<SceneFsm> {
public:
    SceneType GetCurrSceneType() const;

    // Each goes through the loading screen.
    void ChangeScene(const EnterGameParm& parm);
    void ChangeScene(const EnterWorldParm& parm);
    void ChangeScene(const EnterUpgradeShopParm& parm);
    void ChangeScene(const EnterActivityParm& parm);
    void BackToLogin();
};
