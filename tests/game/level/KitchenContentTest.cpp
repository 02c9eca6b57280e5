// Whether the templates of each kitchen hold what its tables name, so that missing parts are found before a level is played.
#include "engine/ui/Template.h"
#include "game/config/ConfigFile.h"
#include "game/config/MapConfigSet.h"
#include "game/core/FindRow.h"
#include "game/core/TextUtils.h"
#include "game/level/roles/MasterComponent.h"
#include "tests/game/level/LevelFixture.h"

class KitchenContentTest : public LevelFixture {
protected:
    // Finds a node, or else adds it to `missing`.
    Node* Need(const Node* root, const std::string& path, const std::string& why) {
        Node* found = root ? root->Find(path) : nullptr;
        if (root && !found) missing.push_back(fmt::format("{}/{} for {}", root->Name(), path, why));
        return found;
    }
    void CheckArea(const Node& kitchen, const std::string& name) {
        Node* area = Need(kitchen.Find("ResponseArea"), name, "taps");
        Node* points = Need(area, "ZonePoint", "the chef");
        if (!points) return;
        if (points->Children().empty()) missing.push_back("any point at " + name);
        for (Node* point : points->Children()) Need(kitchen.Find("MoveZone"), point->Name(), name);
    }
    void CheckKitchen(const Node& kitchen, const MapConfigSet& tables, int mapId);

    std::vector<std::string> missing;
};

void KitchenContentTest::CheckKitchen(const Node& kitchen, const MapConfigSet& tables, int mapId) {
    for (auto& row : tables.CookRegionConfigs) {
        Node* stove = Need(&kitchen, row.HungNode, "the stoves");
        CheckArea(kitchen, row.HungNode);
        Node* look = Need(stove, "Normal/Level0", "its look");
        for (const char* part : {"Idle", "Work/Phase0", "Work/Phase1", "Overcooked", "CookProgress"}) Need(look, part, row.HungNode);
        if (row.ProgressBarStyle == 1)
            for (const char* bar : {"GreenBar/bar", "YellowBar/bar", "RedBar/bar"}) Need(look, std::string("CookProgress/") + bar, row.HungNode);
        bool burns = std::ranges::any_of(row.PhaseFormulaId2_List, [](int formula) { return formula > 0; });
        for (auto* decorations : {&tables.DecorationConfigs, &tables.Map99DecorationConfigs})    // the second is empty if it is never lent
            if (burns && !decorations->empty() && !FindRow(*decorations, row.HungNode + "/Cool", &DecorationConfig::HungNode))
                missing.push_back(row.HungNode + "/Cool among the decorations");
    }
    for (auto& row : tables.FoodRegionConfigs) {
        Need(Need(&kitchen, row.HungNode, "the food"), "Level0", "its look");
        CheckArea(kitchen, row.HungNode);
    }
    for (auto& row : tables.PlateRegionConfigs) {
        Node* dish = Need(Need(&kitchen, row.HungNode, "the plates"), "Level0/Scale", "what lies on it");
        if (!row.HungNode.starts_with("Handtray")) CheckArea(kitchen, row.HungNode);
        for (const FoodConfig* food : tables.GetChildrenFoodConfigs())
            for (std::string_view part : Split(food->FoodHungPoint, ',')) Need(dish, std::string(part), food->Name);
    }
    for (auto& row : tables.DecorationConfigs) Need(&kitchen, row.HungNode.substr(0, row.HungNode.find(',')), "the decoration");
    for (auto& food : tables.FoodConfigs) {
        if (food.OrderPrefab.empty()) continue;
        Node* order = Templates::Instance().Make(fmt::format("UI/Map{}/{}", mapId, food.OrderPrefab));
        Node* dish = Need(order, "Scale", food.Name);
        if (!food.OrderHungPoint.empty())
            for (std::string_view part : Split(food.OrderHungPoint, ',')) Need(dish, std::string(part), food.Name);
        if (order) order->Destroy();
    }
    auto find = [](const std::string& picture) { Atlases::Instance().Find(picture, [](const SpriteRef&) {}); };   // logs a missing one
    for (const UpgradeConfig& upgrade : tables.UpgradeConfigs) {
        find(fmt::format("Map{0}Atlas/Map{0}Atlas:{1}", mapId, upgrade.Image));
        for (const std::string& icon : {upgrade.Property1Icon, upgrade.Property2Icon})
            if (!icon.empty()) find("UICommon:" + icon);
    }
    for (const FurnitureConfig& piece : tables.furniture)
        if (!piece.iconName.empty()) find(piece.iconImage + ":" + piece.iconName);   // an upgrade's look has none
    int seats = 0;
    for (; kitchen.Find(fmt::format("NPC/Seat{}", seats + 1)); ++seats) {
        Need(&kitchen, fmt::format("Table{}/Gold/Dishgold", seats + 1), "what the guest pays");
        CheckArea(kitchen, fmt::format("Table{}", seats + 1));
    }
    EXPECT_GE(seats, 3);
    CheckArea(kitchen, "Dustbin");
    for (const char* name : {"NPC/Entrance1", "NPC/Entrance2", "Master/Model", "Helper1/Model", "Helper2/Model",
                             "HelperHand/Model", "HelperStart", "HelperEnd", "PayRoot", "FlyFoodRoot", "FlyCoinRoot", "Finger",
                             "Handtray1", "Handtray2", "MoveZone/1", "HelperMoveZone/1"})
        Need(&kitchen, name, "every kitchen");
    EXPECT_FALSE(kitchen.Find("HelperMoveZone/0")) << "a helper would go to the far stoves through the doorway";
}

TEST_F(KitchenContentTest, EachKitchenHasTheNodesItsTablesName) {
    Assets::Instance().SetSource(FindAlsoOnServer);
    std::vector<int> kitchens{98};                   // Easter's
    for (const MapConfig& restaurant : GameConfigManager::Instance().MapConfigs)
        if (restaurant.OpenOrClosed) kitchens.push_back(restaurant.Id);
    for (int mapId : kitchens) {
        Node* map = Templates::Instance().Make(fmt::format("UI/Map{0}/map{0}", mapId));
        ASSERT_TRUE(map);
        CheckKitchen(*map->Find("GameIn"), *MapConfigSet::FileOf(mapId).Read<MapConfigSet>(), mapId);
        EXPECT_THAT(missing, testing::IsEmpty());
        map->Destroy();
    }
}

TEST_F(KitchenContentTest, TheSecondKitchenIsPlayable) {
    EnterRestaurant(2008);
    level->Switch(2008);
    StartLevel();
    AutoPlay(12);
    Picture("kitchen2-early.png");
    AutoPlay(28);
    EXPECT_GT(Result().CurrentScore, 0);
    Pictures("kitchen2");
}
