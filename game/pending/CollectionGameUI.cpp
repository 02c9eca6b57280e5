#include "game/activity/CollectionGameUI.h"

std::vector<ActivityGameUIInterface*> CollectionGameUI::Create(LevelCollection&, Node&) { return {}; }

std::vector<Node*> CollectionGameUI::CreateBadges(LevelCollection&, Node&) { return {}; }
