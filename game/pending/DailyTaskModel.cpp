#include "game/meta/dailytask/DailyTaskModel.h"

void DailyTaskModel::Init() {}

void DailyTaskModel::RefreshAllEventListene() {}

bool DailyTaskModel::ShouldShowTaskIcon() const { return false; }

DailyTaskBonusState DailyTaskModel::GetDailiTaskBonusState() const { return DailyTaskBonusState::ONTASK; }
