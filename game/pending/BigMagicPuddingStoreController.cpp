#include "game/shop/prompts/BigMagicPuddingStoreController.h"

BigMagicPuddingStoreController* BigMagicPuddingStoreController::Open(LevelCollection&) { return nullptr; }
