// Things that come and go all the time in a level, kept ready. Whoever hides one gives it back.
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
    void TryInit();                                  // before a level: what all levels need
    void PreloadGame(LevelCollection& level);        // and this one

    Node* GetClone(GamePrefabEnum kind);             // hidden; null when its template is missing, here and below
    Node* GetAvatarClone(const std::string& avatar);
    Node* GetFlyFoodClone(const std::string& name);
    void HideAll();
    void ShowFlights(bool shown);                    // what lies above all windows, and so above one that pauses the level

    // The pictures of an order, below its bubble. What flies to the guests looks the same.
    void PreloadOrderFood(LevelCollection& level, Node& root);
    Node* GetOrderFoodClone(LevelCollection& level, Node& root, const FoodConfig& food);

    void SetLevel(LevelCollection& level);           // whose kitchen holds what is taken from now on

private:
    Node* Take(const std::string& path, Node* parent, bool flies, const std::string& skin = {});
    void Prepare(const std::string& path, Node* parent, int count, bool flies);

    std::string FigureOf(const std::string& avatar) const;

    bool IsInitDone = false;
    LevelCollection* level = nullptr;
    Ref<Node> guests, money, coins, foods;           // below which they lie; `money` is on the tables, behind the chef
    std::map<std::pair<std::string, Node*>, std::vector<Ref<Node>>> copies;   // by template, with its skin, and parent
    std::map<std::string, std::string> guestFolders;                          // of figures that only events have
};
