#include "tests/game/content/ContentFixture.h"

#include <set>

namespace {

bool Is(const FoodConfig& food, char kind) { return food.Type.find(kind) != std::string::npos; }

// What can be cooked in a level, with the areas and foods that are open there, and only free upgrades.
class Kitchen {
public:
    Kitchen(const MapConfigSet& map, int level) : map(map), level(level) {
        for (const CookRegionConfig& stove : map.CookRegionConfigs)
            if (IsOpen(stove.AreaId)) stoves.push_back(&stove);
        for (const FoodRegionConfig& tray : map.FoodRegionConfigs)
            if (IsOpen(tray.AreaId) && HasFood(tray.SupplyMaterial)) offered.insert(tray.SupplyMaterial);
        for (size_t before = ~size_t{}; before != offered.size();) {
            before = offered.size();
            for (const CookRegionConfig* stove : stoves)
                for (int id : stove->PhaseFormulaId1_List)
                    if (const FormulaConfig* formula = map.GetFormulaConfigById(id); formula && CanCook(*formula))
                        offered.insert(formula->OutPut);
        }
    }

    // What a hand holds after `id` is added to `held`; 0 if it can't be.
    int Put(int held, int id) const {
        const FoodConfig* food = map.GetFoodConfigByFoodId(id);
        if (!food || food->FoodHungPoint.empty()) return 0;
        auto dishes = map.GetParentFoodConfigsByChildId(id);
        if (!held) {
            auto start = std::ranges::find_if(dishes, [](const FoodConfig* dish) { return dish->Ingredients->size() == 1; });
            if (start != dishes.end()) food = *start;
            else if (!food->Servable && Is(*food, 'c')) return 0;
            for (const PlateRegionConfig& plate : map.PlateRegionConfigs)
                if (plate.HungNode.starts_with("Handtray") && !Contains(plate.SupplyMaterials, food->Id)) return 0;
            return food->Id;
        }
        const FoodConfig* started = map.GetFoodConfigByFoodId(held);
        if (!Is(*started, 'c') || !started->Ingredients || Contains(*started->Ingredients, id)) return 0;
        for (const FoodConfig* dish : dishes)
            if (std::ranges::all_of(*started->Ingredients, [&](int part) { return Contains(*dish->Ingredients, part); }) &&
                ComesNext(*dish, *started->Ingredients, id))
                return dish->Id;
        return 0;
    }

    bool CanServe(const FoodConfig& dish) const {
        std::set<int> reached{0};
        for (size_t before = 0; before != reached.size();) {
            before = reached.size();
            for (int held : std::set(reached))
                for (int food : offered) reached.insert(Put(held, food));
        }
        return HasFood(dish.Id) && reached.contains(dish.Id);
    }

    struct Cooking {
        float seconds = 0;
        float stoves = 0;   // 0: no cooking needed
    };
    Cooking CookingOf(int food) const {
        Cooking cooking;
        for (const CookRegionConfig* stove : stoves)
            for (int id : stove->PhaseFormulaId1_List)
                if (const FormulaConfig* formula = map.GetFormulaConfigById(id); formula && formula->OutPut == food) {
                    cooking.seconds = static_cast<float>(stove->PhaseTime1.at(0));
                    cooking.stoves += static_cast<float>(stove->AutoGatherCount);   // some make several portions at once
                }
        return cooking;
    }

private:
    // What has upgrades is hidden until its first one is bought; a free one is bought by itself.
    bool IsOwned(std::vector<int> UpgradeConfig::*raised, int id) const {
        bool sold = false;
        for (const UpgradeConfig& row : map.UpgradeConfigs) {
            if (!Contains(row.*raised, id)) continue;
            if (!row.Level && !row.Cash && !row.Diamond && row.UnlockLevelId <= level) return true;
            sold = true;
        }
        return !sold;
    }
    bool IsOpen(int area) const {
        const UnlockRegionConfig* gift = map.GetUnlockRegionConfigByAreaId(area);
        if (gift && (gift->Level > 0 || gift->LevelId > level)) return false;
        if (gift && gift->LevelRange && (level < gift->LevelRange->at(0) || level > gift->LevelRange->at(1))) return false;
        return IsOwned(&UpgradeConfig::AreaIds, area);
    }
    bool HasFood(int id) const {
        const FoodConfig* food = map.GetFoodConfigByFoodId(id);
        return food && food->UnlockLevel <= level && IsOwned(&UpgradeConfig::FoodIds, id);
    }
    bool CanCook(const FormulaConfig& formula) const {
        return HasFood(formula.OutPut) &&
               std::ranges::all_of(formula.Ingredients, [&](int raw) { return offered.contains(raw) && Put(0, raw); });
    }
    bool ComesNext(const FoodConfig& dish, const std::vector<int>& started, int part) const {
        const FormulaConfig* formula = map.GetFormulaConfigById(dish.FormulaId);
        if (!formula || !Contains(formula->Ingredients, part)) return false;
        int own = 0;
        for (size_t i = 0; i < formula->Ingredients.size(); ++i)
            if (formula->Ingredients[i] == part) own = formula->Priority.at(i);
        for (size_t i = 0; i < formula->Ingredients.size(); ++i)
            if (formula->Priority.at(i) > own && !Contains(started, formula->Ingredients[i])) return false;
        return true;
    }

    const MapConfigSet& map;
    int level;
    std::vector<const CookRegionConfig*> stoves;
    std::set<int> offered;   // foods that lie ready or come from a stove
};

class RestaurantContentTest : public ContentFixture {
protected:
    void ForEachRestaurant(const std::function<void(const WorldMapConfig&, const MapConfigSet&)>& visit) {
        for (const WorldConfig& world : WorldConfigManager::Instance().WorldConfigs)
            for (const WorldMapConfig& row : world.MapConfigs) {
                SCOPED_TRACE(fmt::format("restaurant {}", row.MapId));
                auto map = MapConfigManager::Instance().GetMapConfigSet(row.MapId);
                ASSERT_TRUE(map);
                visit(row, *map);
            }
    }
};

std::vector<int> PartsOf(const FoodConfig& dish) { return dish.Ingredients.value_or(std::vector{dish.Id}); }

std::string WhyNot(const MapConfigSet& map, int level, const FoodConfig& dish) {
    for (int part : PartsOf(dish)) {
        const FoodConfig* food = map.GetFoodConfigByFoodId(part);
        if (food && food->UnlockLevel > level) return fmt::format("{} opens at level {}", food->Name, food->UnlockLevel);
    }
    return "no stove makes a part, or none can be taken first: that takes a dish of this part alone";
}

TEST_F(RestaurantContentTest, EveryOrderCanBeServed) {
    ForEachRestaurant([](const WorldMapConfig&, const MapConfigSet& map) {
        for (const CopyConfig& level : map.CopyConfigs) {
            const TimelineConfig* guests = map.GetTimeLineConfigByLvId(level.LevelId);
            CheckRule(guests && !guests->Infos.empty(), level, "the level has no guests");
            if (!guests) continue;
            Kitchen kitchen(map, level.LevelId);
            std::set<int> orders;
            for (const TimelineCustomerInfo& guest : guests->Infos) {
                CheckRule(!guest.Foods.empty() && guest.Foods.size() <= 3, guest, "guests order one to three dishes");
                orders.insert(guest.Foods.begin(), guest.Foods.end());
            }
            for (int id : orders) {
                const FoodConfig* dish = map.GetFoodConfigByFoodId(id);
                CheckRule(dish, level, fmt::format("there is no dish {}", id));
                if (dish) CheckRule(kitchen.CanServe(*dish), *dish, fmt::format("cannot be served in level {}: {}", level.LevelId, WhyNot(map, level.LevelId, *dish)));
            }
        }
    });
}

TEST_F(RestaurantContentTest, FoodsCanBeOrderedCarriedAndThrownAway) {
    ForEachRestaurant([](const WorldMapConfig&, const MapConfigSet& map) {
        Kitchen kitchen(map, map.CopyConfigs.empty() ? 0 : map.CopyConfigs.back().LevelId);
        for (const FoodConfig& food : map.FoodConfigs) {
            CheckRule(food.FormulaId || food.Price.size() == 4, food, "a food has a price for each upgrade, or a formula");
            if (!food.Servable || !Is(food, 'f')) continue;
            CheckRule(!food.Ingredients || food.Ingredients->size() > 1, food, "a dish with one ingredient cannot be ordered");
            const FormulaConfig* formula = map.GetFormulaConfigById(food.FormulaId);
            CheckRule(!food.Ingredients || (formula && std::ranges::is_permutation(formula->Ingredients, *food.Ingredients)), food,
                      "a dish needs a formula with all its parts");
            for (int part : PartsOf(food)) {
                const FoodConfig* shown = map.GetFoodConfigByFoodId(part);
                CheckRule(shown && shown->GroupId > 0, food, "each part needs a group, or the next try has no guests");
                CheckRule(shown && shown->OrderPrefab == food.OrderPrefab, food, "a dish and its parts have one order picture");
            }
        }
        for (const CookRegionConfig& stove : map.CookRegionConfigs) {
            CheckRule(stove.PhaseTime1.size() == 4 && std::ranges::min(stove.PhaseTime1) > 0, stove, "a time for each upgrade");
            CheckRule(stove.AutoStart == 1, stove, "a stove that doesn't start by itself never does");
            for (int id : stove.PhaseFormulaId2_List)
                if (id > 0) {
                    const FormulaConfig* formula = map.GetFormulaConfigById(id);
                    CheckRule(formula && kitchen.Put(0, formula->OutPut), stove, "what is burnt cannot be carried to the bin");
                }
        }
    });
}

TEST_F(RestaurantContentTest, EveryUpgradeImprovesSomething) {
    ForEachRestaurant([](const WorldMapConfig&, const MapConfigSet& map) {
        auto brings = [&map](const UpgradeConfig& row) {     // prices, cooking times, or the row's own value
            std::vector<int> all{row.Property1Value};
            for (const FoodConfig& food : map.FoodConfigs)
                if (Contains(row.FoodIds, food.Id) && !food.Price.empty()) all.push_back(food.Price.at(static_cast<size_t>(row.Level)));
            for (const CookRegionConfig& stove : map.CookRegionConfigs)
                if (Contains(row.AreaIds, stove.AreaId)) all.push_back(stove.PhaseTime1.at(static_cast<size_t>(row.Level)));
            return all;
        };
        for (const UpgradeConfig& upgrade : map.UpgradeConfigs) {
            const UpgradeConfig* before = map.GetUpConfigs(upgrade.Id, upgrade.Level - 1);
            CheckRule(!before || brings(*before) != brings(upgrade), upgrade, "it brings nothing");
            for (int id : upgrade.AreaIds) {
                auto has = [id](const auto& places) { return std::ranges::any_of(places, [id](auto& place) { return place.AreaId == id; }); };
                CheckRule(has(map.CookRegionConfigs) || has(map.FoodRegionConfigs) || has(map.PlateRegionConfigs), upgrade,
                          fmt::format("there is no area {}", id));
            }
            for (int id : upgrade.FoodIds) CheckRule(map.GetFoodConfigByFoodId(id), upgrade, fmt::format("there is no food {}", id));
        }
    });
}

// A copied restaurant may still name levels of the one that it was copied from: then everything is open at once, and no box ever opens.
TEST_F(RestaurantContentTest, EverythingOpensAtOneOfItsOwnLevels) {
    ForEachRestaurant([](const WorldMapConfig& restaurant, const MapConfigSet& map) {
        auto check = [&](int level, const auto& row) { CheckRule(level / 1000 == restaurant.MapId, row, "this level is in another restaurant"); };
        for (const FoodConfig& row : map.FoodConfigs) check(row.UnlockLevel, row);
        for (const UpgradeConfig& row : map.UpgradeConfigs) check(row.UnlockLevelId, row);
        for (const StageRewardConfig& row : map.StageRewardConfigs) check(row.LevelId, row);
        for (const UnlockRegionConfig& row : map.UnlockRegionConfigs)
            if (row.LevelRange) check(row.LevelRange->front(), row);
    });
}

// By calculation: the cook needs half a second for each move, no stove ever stands still, and all guests leave happy.
TEST_F(RestaurantContentTest, EveryLevelCanBeWon) {
    constexpr float move = 0.5f;
    ForEachRestaurant([](const WorldMapConfig& restaurant, const MapConfigSet& map) {
        for (const CopyConfig& level : map.CopyConfigs) {
            Kitchen kitchen(map, level.LevelId);
            const auto& guests = map.GetTimeLineConfigByLvId(level.LevelId)->Infos;
            int patience = level.OverlappedDefaultPatience;
            if (!level.PatientTime.empty()) patience = std::ranges::min(level.PatientTime);
            float arrival = 0, cook = 0;   // when the guest comes, and when the cook has done all earlier work
            std::map<int, float> stoves;   // and the same for each food's stoves
            int served = 0, coins = 0;
            size_t dishes = 0;
            for (size_t i = 0; i < guests.size() * (level.LoopFlag ? 10 : 1); ++i) {
                const TimelineCustomerInfo& guest = guests[i % guests.size()];
                arrival += guest.Time;
                float done = arrival, alone = 0;   // alone: how long the order takes if nothing is prepared
                int paid = restaurant.BasicTips;
                for (int dish : guest.Foods) {
                    for (int part : PartsOf(*map.GetFoodConfigByFoodId(dish))) {
                        Kitchen::Cooking cooking = kitchen.CookingOf(part);
                        if (cooking.stoves) done = std::max(done, stoves[part] += cooking.seconds / cooking.stoves);
                        alone = std::max(alone, cooking.seconds);
                        cook += move;
                        paid += map.GetFoodConfigByFoodId(part)->Price.at(0);
                    }
                    cook += move;
                    paid += restaurant.ComboValue.at(dishes++ % restaurant.ComboValue.size());
                }
                done = std::max(done, cook);
                alone += move * static_cast<float>(2 * guest.Foods.size());
                if (level.TimeOut && done > static_cast<float>(level.TimeOut)) break;
                CheckRule(done - arrival + alone < static_cast<float>(patience), level,
                          fmt::format("guest {} leaves before they can be served", i + 1));
                ++served;
                coins += paid;
            }
            const int most[] = {coins, served, served * 5};
            ASSERT_TRUE(level.LevelPassType >= 0 && level.LevelPassType <= 2) << level.LevelId;
            int reachable = most[level.LevelPassType];
            CheckRule(level.LevelPassValue > 0 && level.LevelPassValue <= reachable, level,
                      fmt::format("the goal is out of reach: {} at most", reachable));
            CheckRule(level.FailValue > 0 && (level.LevelFailType != 5 || level.FailValue <= served), level, "lost from the start");
        }
    });
}

// Slow players need patient guests there, not a lower goal, which the others would reach long before the end.
TEST_F(RestaurantContentTest, HardLevelsAreLostIfAThirdOfTheGuestsIsNotServed) {
    ForEachRestaurant([](const WorldMapConfig&, const MapConfigSet& map) {
        for (const CopyConfig& level : map.CopyConfigs) {
            int most = std::array{0, 1, 5}.at(static_cast<size_t>(level.LevelPassType));   // per guest; 0: coins, which vary
            if (!level.Hard || level.LoopFlag || most == 0) continue;
            auto guests = static_cast<int>(map.GetTimeLineConfigByLvId(level.LevelId)->Infos.size());
            CheckRule(level.LevelPassValue * 3 > guests * most * 2, level, "two thirds of the guests are enough for the goal");
        }
    });
}

TEST_F(RestaurantContentTest, GuestsFindTheirWayThroughTheHall) {
    ForEachRestaurant([](const WorldMapConfig&, const MapConfigSet& map) {
        const DiningNavConfig& hall = map.diningNavCfg;
        ASSERT_FALSE(hall.npcmoveconfig.empty());
        std::set<int> passed;
        for (const NPCMoveConfig& path : hall.npcmoveconfig) {
            for (int point : path.moveSet) CheckRule(hall.GetHungCfg(point), path, fmt::format("there is no point {}", point));
            const NPCmoveHungConfig* first = path.moveSet.size() > 1 ? hall.GetHungCfg(path.moveSet[0]) : nullptr;
            CheckRule(path.ID > 0 && first && (first->hungName == "wp_door" || first->hungName == "wp_outside"), path,
                      "each path begins at the door or outside");
            passed.insert(path.moveSet.begin(), path.moveSet.end());
        }
        for (const NPCmoveHungConfig& point : hall.npcmovehungconfig) {
            CheckRule(passed.contains(point.ID), point, "no path leads here");
            CheckRule(hall.GetHungCfgByName(point.hungName) == &point, point, "two points have one name");
            for (int first : point.AnimationId) {
                const NPCplayerConfig* action = hall.GetPlayerCfg(first);
                CheckRule(first < 0 || action, point, fmt::format("there is no action {}", first));
                int at = point.ID;
                for (size_t steps = 0; action; action = hall.GetPlayerCfg(action->nextAnimationId)) {
                    CheckRule(action->startPosition == at, *action, fmt::format("the guest stands at point {}", at));
                    at = action->overPosition;
                    if (++steps > hall.npcplayerconfig.size()) return CheckRule(false, *action, "the actions go round in a circle");
                }
                CheckRule(at == point.ID, point, "who is moved by an action must come back");
            }
        }
    });
}

}  // namespace
