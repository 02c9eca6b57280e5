#include "game/level/voziver/TableComponent.h"

void TableComponent::CollectGold() {}
