// A pool of nodes that levels keep showing and hiding: guests, effects, dishes. Hiding a node returns it to the pool.
#pragma once

#include "engine/core/Manager.h"

#include <map>

class LevelCollection;
struct FoodConfig;

enum class GamePrefabEnum {
    SmallFood = 1, BigFood, Combo3, Combo4, Combo5, Pay, Happy, FlyCoin, InstantCook, FlyDish, FlyPraise, FlySmile = 13, Leaves,
};

class GameItemPool : public Manager<GameItemPool> {
public:
    void TryInit();                                  // prepares what all levels need; call before a level
    void PreloadGame(LevelCollection& level);        // prepares what this level needs

    Node* GetClone(GamePrefabEnum kind);             // hidden; null if its template is missing, as for all clones
    Node* GetAvatarClone(const std::string& avatar);
    Node* GetFlyFoodClone(const std::string& name);
    void HideAll();
    void ShowFlights(bool shown);                    // effects are above all windows, so a window that pauses the level hides them

    // The pictures of an order, as children of its bubble. Dishes that fly to guests use the same pictures.
    void PreloadOrderFood(LevelCollection& level, Node& root);
    Node* GetOrderFoodClone(LevelCollection& level, Node& root, const FoodConfig& food);

    void SetLevel(LevelCollection& level);           // its kitchen holds the guests, money and dishes taken from now on

private:
    Node* Take(const std::string& path, Node* parent, bool flies, const std::string& skin = {});
    void Prepare(const std::string& path, Node* parent, int count, bool flies, const std::string& skin = {});

    std::string FigureOf(const std::string& avatar) const;

    bool isInitDone = false;
    LevelCollection* level = nullptr;
    Ref<Node> guests, money, coins, foods;           // their parents; `money` is on the tables, behind the chef
    std::map<std::pair<std::string, Node*>, std::vector<Ref<Node>>> copies;   // by template plus skin, and by parent
    std::map<std::string, std::string> guestFolders;                          // template folders of figures that only events have
};
