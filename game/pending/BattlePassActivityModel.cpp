#include "game/activity/battle_pass/BattlePassActivityModel.h"

bool BattlePassActivityModel::IsActivityOpened() const { return false; }

bool BattlePassActivityModel::IsActivityInReward() const { return false; }

bool BattlePassActivityModel::goldenTicketActived() const { return false; }

std::string BattlePassActivityModel::atlasPath() const { return {}; }

std::string BattlePassActivityModel::GetConst(int) const { return {}; }

void BattlePassActivityModel::AddCoin(int) {}

void BattlePassActivityModel::CreatPoint(Node&) {}
