#include "game/character/create/CreateRoleUIModel.h"

void CreateRoleUIModel::Open(std::function<void(bool)> done) { if (done) done(false); }

void CreateRoleUIModel::PostClear() {}
