#include "engine/draw/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/ActionConfig.h"
#include "game/config/DollTables.h"
#include "game/config/GuildConfigs.h"
#include "game/config/LocalizationManager.h"
#include "game/config/OrderConfig.h"
#include "game/config/StoryTables.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/TextUtils.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "tests/game/content/ContentFixture.h"

#include <ranges>
#include <set>

namespace {

class GameContentTest : public ContentFixture {
protected:
    const GameConfigManager& game = GameConfigManager::Instance();

    // Without those that are only building sites on the world map.
    auto Restaurants() const { return game.MapConfigs | std::views::filter(&MapConfig::OpenOrClosed); }
    static bool HasText(std::string_view key) {
        return LocaleConfigManager::Instance().GetLocalString(std::string(key), "en") != key;
    }
    // Each of these members has a text key, or several separated by "&".
    template <class Rows, class Row = std::ranges::range_value_t<Rows>>
    static void CheckTexts(const Rows& rows, std::initializer_list<std::string Row::*> members) {
        for (const Row& row : rows)
            for (auto member : members)
                for (std::string_view key : Split(row.*member, '&'))
                    CheckRule(key.empty() || HasText(key), row, fmt::format("there is no text \"{}\"", key));
    }

    template <Record Row>
    void CheckReward(const Row& row, int id) const {
        const RewardsConfig* reward = game.GetReward(id);
        CheckRule(reward && reward->Type != RewardType{}, row, fmt::format("there is no reward {}", id));
    }
    template <Record Row>
    void CheckRewards(const Row& row, const std::vector<int>& ids, const std::vector<int>& counts) const {
        CheckRule(ids.size() == counts.size() && std::ranges::all_of(counts, [](int count) { return count > 0; }), row,
                  "each reward needs its number");
        for (int id : ids) CheckReward(row, id);
    }
    // Each of these members has the name of a picture in the atlas. A missing one is logged.
    template <class Rows, class Row = std::ranges::range_value_t<Rows>>
    static void FindPictures(const std::string& atlas, const Rows& rows, std::initializer_list<std::string Row::*> members) {
        for (const Row& row : rows)
            for (auto member : members)
                if (!(row.*member).empty()) Atlases::Instance().Find(atlas + ":" + row.*member, [](const SpriteRef&) {});
    }
};

TEST_F(GameContentTest, EveryTextExists) {
    CheckTexts(game.ShopConfigs, {&ShopConfig::Name});
    CheckTexts(game.RewardsConfigs, {&RewardsConfig::ItemName, &RewardsConfig::ItemDescription});
    CheckTexts(game.BoostConfigs, {&BoostConfig::Name, &BoostConfig::Desc});
    CheckTexts(game.MapConfigs, {&MapConfig::MapName, &MapConfig::NextMapInfo});
    CheckTexts(game.GoaldataConfigs, {&GoaldataConfig::Description, &GoaldataConfig::DescriptionShort});
    CheckTexts(game.MasterRoleTalkConfigs, {&ProtagonistTalkConfig::TalkTxt});
    CheckTexts(game.npcAttrCfgs, {&NPCAttrConfig::NPCTalk});
    CheckTexts(game.TutorialConfigs, {&TutorialConfig::Tips});
    CheckTexts(game.TaskConfigs, {&TaskConfig::Name, &TaskConfig::Desc});
    CheckTexts(game.AchievementConfigs, {&AchievementConfig::Title, &AchievementConfig::Desc});
    CheckTexts(game.BoostSpecialOfferConfigs, {&BoostSpecialOfferConfig::Name});
    CheckTexts(game.CountryConfigs, {&CountryConfig::Country});
    for (const auto& [id, mail] : game.ClientMailConfigs) CheckTexts(std::vector{mail}, {&ClientMailConfig::Desc});
    for (const auto& [id, call] : game.NotificationConfigs) CheckTexts(std::vector{call}, {&NotificationConfig::Text});
    GalleryConfigManager& gallery = GalleryConfigManager::Instance();
    gallery.InitActivityConfigs();
    CheckTexts(gallery.ActivityConfigs, {&GalleryActivityConfig::Title});
    CheckTexts(gallery.ActivityCardConfigs, {&GalleryActivityCardConfig::CardName});
    CheckTexts(WorldConfigManager::Instance().WorldConfigs, {&WorldConfig::WorldName});
    for (const MapConfig& restaurant : Restaurants()) {
        auto map = MapConfigManager::Instance().GetMapConfigSet(restaurant.Id);
        ASSERT_TRUE(map);
        std::string world = fmt::format("UI_world_name{}", restaurant.WorldId);   // for players who choose between two games
        CheckRule(HasText(world), restaurant, "there is no text " + world);
        CheckTexts(map->FoodConfigs, {&FoodConfig::Name, &FoodConfig::Description});
        CheckTexts(map->furniture, {&FurnitureConfig::name});
        CheckTexts(map->UpgradeConfigs,
                   {&UpgradeConfig::Name, &UpgradeConfig::Property1Description, &UpgradeConfig::Property2Description});
    }

    auto help = ConfigFile("Configs/CommonConfig/adbuff").Read<AdvertisingBuffTables>();
    ASSERT_TRUE(help);
    CheckTexts(help->Configs, {&AdvertisingBuffConfig::title});
    auto story = ConfigFile("Configs/CommonConfig/Plot").Read<PlotTables>();
    ASSERT_TRUE(story);
    CheckTexts(story->Configs, {&PlotDataConfig::outputText});
    auto guides = JsonDocument::Parse(ConfigFile("Configs/GuideConfig/gameguide").PackedText());
    ASSERT_TRUE(guides);
    for (Json step : (*guides)["step"]) {
        std::string_view key = step["DialogKey"].Text();
        EXPECT_TRUE(key.empty() || HasText(key)) << step.Write();
    }
}

TEST_F(GameContentTest, EveryPictureExists) {
    FindPictures("UICommon", game.BoostConfigs, {&BoostConfig::Image});
    FindPictures("UICommon", game.GoaldataConfigs, {&GoaldataConfig::Image});
    FindPictures("UICommon", game.TaskConfigs, {&TaskConfig::TaskIcon});
    FindPictures("UICommon", game.FrenzyPointConfigs, {&FrenzyPointConfig::Image});
    FindPictures("UICommon", game.AchievementConfigs, {&AchievementConfig::AchievementIcon});
    FindPictures("UICommon", game.DailyBonusConfigs, {&DailyBonusConfig::Image});
    FindPictures("StoreAtlas/StoreAtlas", game.ShopConfigs, {&ShopConfig::Image});
    FindPictures("StoreAtlas/StoreAtlas", game.BundleConfigs, {&BundleConfig::Icon});
    auto help = ConfigFile("Configs/CommonConfig/adbuff").Read<AdvertisingBuffTables>();
    ASSERT_TRUE(help);
    for (const AdvertisingBuffConfig& card : help->Configs) FindPictures(card.bigImageAtlas, std::vector{card}, {&AdvertisingBuffConfig::bigImage});
}

// A text that German lacks would be shown in English.
TEST_F(GameContentTest, BothLanguagesHaveTheSameTexts) {
    auto keys = [](const char* language) {
        std::set<std::string> found;
        auto texts = JsonDocument::Parse(ConfigFile(fmt::format("Configs/LocaleConfig/locale_{}", language)).PackedText());
        for (Json text : texts.value().Root()) {
            std::string key(text["Key"].Text());
            std::string shown = LocalizationManager::Instance().GetLocalizedString(key, language);
            EXPECT_THAT(shown, testing::Not(testing::ContainsRegex("\\{[a-zA-Z]"))) << key << " has a slot that nothing fills";
            found.insert(std::move(key));
        }
        return found;
    };
    std::vector<std::string> lacking;
    std::ranges::set_symmetric_difference(keys("en"), keys("de"), std::back_inserter(lacking));
    EXPECT_THAT(lacking, testing::IsEmpty());
}

// Bubbles don't grow: a fourth line would hang out. The cook's bubble is as large as a guest's.
TEST_F(GameContentTest, WhatPeopleSayFitsIntoTheirBubbles) {
    Node* guest = Templates::Instance().Make("Character/geek_shadow", &FromXml("<canvas name='Screen'/>"));
    Label& words = *guest->Find("CharacterTipBox")->GetBelow<Label>();
    const Vec2 room = words.Owner().Rect().Size();
    std::set<std::string> keys;
    for (const NPCAttrConfig& row : game.npcAttrCfgs) keys.insert(row.talks.begin(), row.talks.end());
    for (const ProtagonistTalkConfig& row : game.MasterRoleTalkConfigs) keys.insert(row.TalkTxt);
    for (const char* language : {"en", "de"})
        for (const std::string& key : keys) {
            words.SetText(LocalizationManager::Instance().GetLocalizedString(key, language));
            EXPECT_LE(words.PreferredHeight(room.x), room.y) << language << ", " << key << ": " << words.Text();
        }
}

TEST_F(GameContentTest, FilesWithoutAManagerCanBeRead) {
    EXPECT_TRUE(ConfigFile("Configs/CommonConfig/guild").Read<GuildConfigs>());
    EXPECT_TRUE(ConfigFile("Configs/CommonConfig/Story").Read<StoryConfigs>());
    EXPECT_TRUE(ConfigFile("Configs/CommonConfig/conflict").Read<OrderTables>());
    EXPECT_TRUE(ConfigFile("Configs/DollConfig/doll").Read<DollTables>());
}

// A guest without an animation for an action would wait for its end for ever.
TEST_F(GameContentTest, EveryGuestHasAllActions) {
    auto actions = ConfigFile("Configs/NPCConfig/npc").Read<ActionTables>();
    ASSERT_TRUE(actions);
    auto all = testing::IsSupersetOf(
        {"stand", "hello", "walk", "walk_happy", "walk_angry", "angry", "upset", "happy", "showtime"});
    for (const auto& [name, rows] : actions->NPCActionConfigsMap) {
        std::vector<std::string> names;
        for (const ActionConfig& row : rows) names.push_back(row.AnimationId);
        EXPECT_THAT(names, all) << name;
        for (const MapConfig& restaurant : Restaurants()) {
            auto people = game.GetNPCAttrConfigs(restaurant.WorldId, restaurant.Id);
            const NPCAttrConfig* const* look = people.Find(name);
            CheckRule(look && (*look)->NPCZoom > 0, restaurant, name + " cannot be seen here");
        }
    }
}

// Otherwise a scene is told without the person who speaks.
TEST_F(GameContentTest, EverybodyInTheStoryCanBeSeen) {
    auto story = ConfigFile("Configs/CommonConfig/Plot").Read<PlotTables>();
    ASSERT_TRUE(story);
    for (const PlotDataConfig& line : story->Configs) {
        const MapConfig* restaurant = FindRow(game.MapConfigs, line.levelId / 1000, &MapConfig::Id);
        auto people = game.GetNPCAttrConfigs(restaurant ? restaurant->WorldId : 0, line.levelId / 1000);
        CheckRule(line.roles.empty() || people.Find(line.roles), line, line.roles + " cannot walk into this restaurant");
        CheckRule(line.rolesInText.empty() || Templates::Instance().Make("Character/" + line.rolesInText), line, "there is no such figure");
    }
}

// A restaurant costs as many keys as the levels of the one before it give.
TEST_F(GameContentTest, EveryRestaurantCanBeReached) {
    for (const MapConfig& restaurant : Restaurants()) {
        CheckRule(WorldConfigManager::Instance().GetWorldMapConfig(restaurant.Id), restaurant, "no world has this restaurant");
        Atlases::Instance().Find("UICommon:" + restaurant.MapICON, [](const SpriteRef&) {});   // logs a missing picture
        auto map = MapConfigManager::Instance().GetMapConfigSet(restaurant.Id);
        ASSERT_TRUE(map);
        int keys = 0;
        for (int number = 1; number <= restaurant.FixedLevel + 50; ++number) {   // the last fifty serve all later levels
            int id = restaurant.Id * 1000 + number;
            const CopyConfig* level = map->GetCopyConfig(id);
            CheckRule(level, restaurant, fmt::format("there is no level {}", id));
            if (!level) continue;
            keys += level->UnlockFragment;
            CheckRule(game.GetRoundIdFromLevelId(id), *level, "no round has this level");
            CheckRule(level->MapId == std::to_string(restaurant.Id), *level, "its MapId is another restaurant");
            CheckRule(number <= restaurant.LevelCount || !level->UnlockFragment, *level, "this level would pay keys again and again");
            CheckRule(game.GetGoaldataConfig(GoalKind::Win, level->LevelPassType), *level, "its goal has no name");
            bool named = !level->LevelFailType || game.GetGoaldataConfig(GoalKind::Lose, level->LevelFailType);
            CheckRule(named, *level, "what loses it has no name");
        }
        CheckRule(keys == restaurant.LevelCount, restaurant, fmt::format("its levels pay {} keys", keys));
    }
}

TEST_F(GameContentTest, EveryRestaurantHelpsWhoHasLost) {
    auto help = ConfigFile("Configs/CommonConfig/adbuff").Read<AdvertisingBuffTables>();
    ASSERT_TRUE(help);
    for (const MapConfig& restaurant : Restaurants())
        CheckRule(std::ranges::count(help->Configs, restaurant.Id, &AdvertisingBuffConfig::mapId), restaurant, "no cards before its levels");
}

TEST_F(GameContentTest, EverythingSoldOrPaidExists) {
    for (size_t i = 0; i < game.RewardsConfigs.size(); ++i)
        CheckRule(game.RewardsConfigs[i].Id == static_cast<int>(i), game.RewardsConfigs[i], "a reward stands at the place of its Id");
    for (size_t i = 0; i < game.BoostConfigs.size(); ++i) {
        const BoostConfig& boost = game.BoostConfigs[i];
        CheckRule(boost.Id == static_cast<int>(i) + 1, boost, "boosts are numbered from 1");
        CheckRule(game.GetUtilityIdbyRewardId(static_cast<int>(boost.BoostId)), boost, "who runs out of it cannot buy one");
        CheckRule(boost.CostDiamond > 0, boost, "it has no price");
    }
    for (const UtilityItemStore& item : game.utilityItemStore) {
        CheckReward(item, item.purchaseID);
        CheckReward(item, item.price1ID);
        if (item.price2ID) CheckReward(item, item.price2ID);
    }
    for (const UtilityExchange& row : game.utilityExchange) CheckRewards(row, {row.costItemID, row.exchangeItemID}, {1, 1});
    for (const BundleConfig& bag : game.BundleConfigs) {
        CheckRule(game.GetShopConfig(bag.ShopItemId), bag, "the shop does not have it");
        CheckRewards(bag, bag.BundleItemList, bag.BundleItemCountList);
    }
    for (const SpecialOfferConfig& offer : game.SpecialOfferConfigs) {
        CheckRule(game.GetShopConfig(offer.ShopItemId), offer, "the shop does not have it");
        CheckRewards(offer, offer.RewardItemList, offer.RewardItemCountList);
    }
    for (const auto& [id, mail] : game.ClientMailConfigs) CheckRewards(mail, mail.rewardId.value(), mail.rewardNumber.value());
    EXPECT_TRUE(game.GetShopConfig(game.GlobalConfig.InfinityEnergyShopID));
    std::set<std::string> products;
    for (const ShopConfig& product : game.ShopConfigs)
        CheckRule(product.Price > 0 && products.insert(product.Product_Id).second, product, "it needs a price and a Product_Id of its own");

    auto numbers = [](std::string_view text, char separator) {
        std::vector<int> list;
        for (std::string_view part : Split(text, separator)) list.push_back(std::atoi(std::string(part).c_str()));
        return list;
    };
    for (const FrenzyPointConfig& chest : game.FrenzyPointConfigs)
        CheckRewards(chest, numbers(chest.RewardType, ';'), numbers(chest.RewardCount, ';'));
    for (const ReturnBonusConfig& bonus : game.ReturnBonusConfigs)
        CheckRewards(bonus, numbers(bonus.RewardType, ','), numbers(bonus.RewardCount, ','));
    for (const FortuneWheelConfig& slot : game.FortuneWheelConfigs) CheckRewards(slot, {slot.Reward1ID}, {slot.Reward1Num});
    for (const DailyBonusConfig& day : game.DailyBonusConfigs) CheckRule(day.Reward > 0, day, "it brings nothing");
    for (const WinStreakNewConfig& streak : game.WinStreakNewConfigs)
        for (const WinStreakNewConfig::Item& step : streak.Items) CheckRewards(streak, step.RewardID, step.RewardCount);
}

}  // namespace
