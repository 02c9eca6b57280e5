#include "game/character/dress/DressUIModel.h"

void DressUIModel::OpenShop() {}

void DressUIModel::SetPart(::Role&, int, int) {}

void DressUIModel::SetSuit(::Role&, int) {}

void DressUIModel::Clear() {}

void DressUIModel::AddPart(int) {}

void DressUIModel::AddSuit(int) {}
