#include "game/world/DecorateUIModel.h"

void DecorateUIModel::InitDecorate(int, const std::string&) {}

bool DecorateUIModel::OpenDecorate(int) { return false; }

void DecorateUIModel::Clear() {}
