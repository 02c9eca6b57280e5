// Parameters for entering a scene.
#pragma once

#include "engine/core/Ref.h"
#include "game/scenes/EnterWorldParm.h"

#include <functional>
#include <memory>
#include <variant>

class LevelCollection;
class Node;
enum class EActivityType;

struct EnterGameParm {
    int LevelID = -1;
    EActivityType ActivityType{};                      // none for an ordinary level
    int ActivityLevelId = 0;
    std::function<void(LevelCollection&)> Callback;    // runs when the restaurant is ready

    // Filled in by the loading screen.
    std::shared_ptr<::LevelCollection> LevelCollection;
    Ref<Node> MapGoEntry;                              // the restaurant, still hidden
};

struct EnterUpgradeShopParm {
    int MapId = -1, LevelId = -1;
};

struct EnterActivityParm {
    EActivityType ActivityType{};
    bool RecommendLevel = false;
};

// Where the player goes; std::monostate is the title.
using SceneParm = std::variant<std::monostate, EnterGameParm, EnterWorldParm, EnterUpgradeShopParm, EnterActivityParm>;
