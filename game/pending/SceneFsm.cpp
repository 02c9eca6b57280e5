/*
 * Stays in the game scene: neither ChangeScene, in its four forms, nor BackToLogin alters the type
 * reported.
 */
#include "game/boot/SceneFsm.h"

SceneType SceneFsm::GetCurrSceneType() const { return SceneType::Game; }

void SceneFsm::ChangeScene(const EnterGameParm&) {}

void SceneFsm::ChangeScene(const EnterWorldParm&) {}

void SceneFsm::ChangeScene(const EnterUpgradeShopParm&) {}

void SceneFsm::ChangeScene(const EnterActivityParm&) {}

void SceneFsm::BackToLogin() {}
