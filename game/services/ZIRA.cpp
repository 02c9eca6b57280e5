#include "game/services/ZIRA.h"

#include "engine/core/Ascii.h"
#include "engine/core/Log.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/net/BIManager.h"
#include "game/net/PrivacyModel.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/GuildEvent.h"
#include "game/services/LevelInfo.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/OpsEvent.h"
#include "game/services/SDK.h"
#include "platform/Analytics.h"
#include "proto/Messages.h"
#include "proto/zq9_bi.pb.h"

// A snapshot of the player.
static void Describe(BiEventZQ9::Common& player) {
    auto& cook = PlayerSave();
    auto count = [](int64_t value) { return static_cast<uint32_t>(std::max<int64_t>(0, value)); };
    player.set_diamond(count(cook.Diamonds().GetValue()));
    player.set_coin_1(count(cook.CoinsOf(1)));
    player.set_coin_2(count(cook.CoinsOf(2)));
    player.set_energy(count(cook.Energy));
    player.set_max_level(count(cook.MaxLevel));
    player.set_unlock_key(count(cook.FragmentCount));
    player.set_candy_level(count(cook.HourlyBonusLevel));
    player.set_setting_language(StorageManager::Instance().GetStorage<StorageCommon>().Locale);
    player.set_offline(!APIManager::Instance().HasNetwork());
}

void ZIRA::Send(const BiEventZQ9& message) {
    auto sent = std::make_shared<BiEventZQ9>(message);
    if (!StorageManager::Instance().Inited()) return messages.push_back(sent);
    Describe(*sent->mutable_common());
    BIManager::Instance().SendEvent(*sent);
}

void ZIRA::Step() {
    if (messages.empty() || !StorageManager::Instance().Inited()) return;
    auto message = messages.front();
    messages.pop_front();
    Send(*message);
}

void ZIRA::SendGameEvent(GameEventType type, const std::string& data1, const std::string& data2, const std::string& data3,
                         const std::string& status, bool isAuto) {
    BiEventZQ9 message;
    BiEventZQ9::GameEvent& event = *message.mutable_game_event();
    event.set_game_event_type(static_cast<BiEventZQ9::GameEventType>(type));
    event.set_data1(data1);
    event.set_data2(data2);
    event.set_data3(data3);
    event.set_status(status);
    event.set_is_auto(isAuto);
    Send(message);
    SendToThirdParties(EnumName(event.game_event_type()), data1);
}

// "GAME_EVENT_GAME_START" and "GameEventGameStart" are the same event.
static std::string PlainName(std::string name) {
    std::erase(name, '_');
    return LowerCase(name);
}

void ZIRA::AddThirdPartyTrackingConfig(const std::string& eventName, const ThirdPartyTrackingConfig& rule) {
    if (!thirdPartyTrackingConfigs.emplace(PlainName(eventName), rule).second) Log::Error("There are two rules for {}", eventName);
}

// Like all reports, only once the player has agreed.
void ZIRA::SendToThirdParties(const std::string& eventName, const std::string& value) const {
    if (PrivacyModel::Instance().ShouldShowPrivacy()) return;
    Analytics& others = Analytics::Instance();
    if (others.Ready()) others.TrackEvent(eventName, value);
    if (thirdPartyTrackingConfigs.empty()) return;
    auto rule = thirdPartyTrackingConfigs.find(PlainName(eventName));
    if (rule == thirdPartyTrackingConfigs.end()) return;
    if (rule->second.enableFirebase && others.Ready()) others.TrackEvent(eventName, "{}");
    const AdjustPlugin* adjust = SDK::Instance().adjustPlugin;
    if (rule->second.enableAdjust && adjust && !rule->second.adjustEventToken.empty()) adjust->TrackEventWithToken(rule->second.adjustEventToken);
}

void ZIRA::SendItemChangeEvent(Item item, int64_t amount, int64_t current, const ItemChangeReasonArgs& reason, const std::string& itemSubType) {
    BiEventZQ9 message;
    BiEventZQ9::ItemChange& change = *message.mutable_item_change();
    change.set_item(static_cast<BiEventZQ9::Item>(item));
    change.set_amount(amount);
    change.set_current(static_cast<uint64_t>(std::max<int64_t>(0, current)));
    change.set_reason(static_cast<BiEventZQ9::ItemChangeReason>(reason.reason));
    change.set_data1(reason.data1);
    change.set_data2(reason.data2);
    change.set_data3(reason.data3);
    change.set_data4(reason.data4);
    change.set_item_sub_type(itemSubType);
    if (item == Item::Boost) change.set_boost_id(ParseNumber<uint32_t>(itemSubType).value_or(0));
    Send(message);
}

void ZIRA::SendEvent(const LevelInfo& info) {
    BiEventZQ9 message;
    BiEventZQ9::LevelInfo& out = *message.mutable_level_info();
    out.set_level_id(info.levelId);
    out.set_map_id(info.mapId);
    out.set_key_level(info.keyLevel);
    out.set_level_mode(info.levelMode);
    out.set_level_requirement(info.levelRequirement);
    out.set_level_time(info.levelTime);
    out.set_upgrade_food(info.upgradeFood);
    out.set_upgrade_kitchenware(info.upgradeKitchenware);
    out.set_enter_time(info.enterTime);
    out.set_enter_mode(info.enterMode);
    out.set_level_start_time(info.levelStartTime);
    out.set_level_end_time(info.levelEndTime);
    out.set_level_score(info.levelScore);
    out.set_coin(info.coin);
    out.set_combo_max(info.comboMax);
    out.set_combo_score(info.comboScore);
    out.set_tips(info.tips);
    out.set_level_result(info.levelResult);
    out.set_customer_order(info.customerOrder);
    out.set_customer_complete(info.customerComplete);
    out.set_customer_patience(info.customerPatience);
    out.set_food_order(info.foodOrder);
    out.set_food_complete(info.foodComplete);
    out.set_food_burn(info.foodBurn);
    out.set_food_throw(info.foodThrow);
    out.set_boost_respawn(info.boostRespawn);
    out.set_boost_more_customer(info.boostMoreCustomer);
    out.set_boost_more_customer_ad(info.boostMoreCustomerAd);
    out.set_boost_more_time(info.boostMoreTime);
    out.set_boost_more_time_ad(info.boostMoreTimeAd);
    out.set_boost_double_coins(info.boostDoubleCoins);
    out.set_boost_no_burn(info.boostNoBurn);
    out.set_boost_instanct_cook(info.boostInstanctCook);
    out.set_boost_candy_used(info.boostCandyUsed);
    out.set_win_streak_boost(info.winStreakBoost);
    out.set_boost_combo_used(info.boostComboUsed);
    out.set_fail_reason(info.failReason);
    out.set_boost_mysticalfood_used(info.boostMysticalfoodUsed);
    out.set_boost_potion_used(info.boostPotionUsed);
    out.set_boost_respawn_ad(info.boostRespawnAd);
    out.set_boost_respawn_diamond(info.boostRespawnDiamond);
    out.set_boost_respawn_dollar(info.boostRespawnDollar);
    out.set_boost_more_time_diamond(info.boostMoreTimeDiamond);
    out.set_boost_more_time_dollar(info.boostMoreTimeDollar);
    out.set_left_score(info.leftScore);
    out.set_left_satisfied(info.leftSatisfied);
    out.set_level_remain_time(info.levelRemainTime);
    out.set_pre_level_advertising(info.preLevelAdvertising);
    out.set_adbuff_ads_count(info.adbuffAdsCount);
    out.set_adbuff_array_buffid(info.adbuffArrayBuffid);
    Send(message);
}

void ZIRA::SendEvent(const OpsEvent& event) {
    BiEventZQ9 message;
    BiEventZQ9::OpsEvent& out = *message.mutable_ops_event();
    out.set_event_id(event.eventId);
    out.set_event_type(static_cast<BiEventZQ9::OpsEventType>(event.eventType));
    out.set_event_action(static_cast<BiEventZQ9::OpsEventAction>(event.eventAction));
    out.set_is_auto(event.isAuto);
    out.set_round(event.round);
    out.set_data1(event.data1);
    out.set_data2(event.data2);
    Send(message);
}

void ZIRA::SendEvent(const MonetizationAdEvent& event) {
    BiEventZQ9 message;
    BiEventZQ9::MonetizationAdEvent& out = *message.mutable_monetization_ad_event();
    out.set_monetization_event_type(static_cast<BiEventZQ9::MonetizationAdEventType>(event.monetizationEventType));
    out.set_reason(static_cast<BiEventZQ9::MonetizationAdEventReason>(event.reason));
    out.set_placement(static_cast<BiEventZQ9::MonetizationAdEventPlacement>(event.placement));
    out.set_reward_item_type(static_cast<BiEventZQ9::Item>(event.rewardItemType));
    out.set_reward_amount(event.rewardAmount);
    out.set_data1(event.data1);
    out.set_data2(event.data2);
    Send(message);
}

void ZIRA::SendEvent(const MonetizationIAPEvent& event) {
    BiEventZQ9 message;
    BiEventZQ9::MonetizationIAPEvent& out = *message.mutable_monetization_i_a_p_event();
    out.set_monetization_event_type(static_cast<BiEventZQ9::MonetizationIAPEventType>(event.eventType));
    out.set_reason(static_cast<BiEventZQ9::MonetizationIAPEventReason>(event.reason));
    out.set_placement(static_cast<BiEventZQ9::MonetizationIAPEventPlacement>(event.extra.placement));
    out.set_reward_item_type(static_cast<BiEventZQ9::Item>(event.rewardItemType));
    out.set_reward_amount(event.rewardAmount);
    out.set_product_id(event.extra.productId);
    out.set_transction_id(event.extra.transactionId);
    out.set_data1(event.extra.data1);
    out.set_data2(event.extra.data2);
    out.set_data3(event.extra.data3);
    Send(message);
}

void ZIRA::SendEvent(const GuildEvent& event) {
    BiEventZQ9 message;
    BiEventZQ9::GuildEvent& out = *message.mutable_guild_event();
    out.set_guild_event_type(static_cast<BiEventZQ9::GuildEventType>(event.guildEventType));
    out.set_guild_id(event.guildId);
    out.set_guild_num(event.guildNum);
    out.set_guild_task_type(event.guildTaskType);
    out.set_guild_player_id2(event.guildPlayerId2);
    Send(message);
}
