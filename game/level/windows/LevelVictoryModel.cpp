#include "game/level/windows/LevelVictoryModel.h"

#include "engine/core/Log.h"
#include "game/ads/AdLogicManager.h"
#include "game/ads/VIPModel.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/economy/CoinModel.h"
#include "game/economy/RewardUtils.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelEvents.h"
#include "game/level/session/LevelResult.h"
#include "game/level/windows/StageRewardModel.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelUtils.h"

// The first levels are reported each time that they are won.
static void ReportSettlement(int levelId) {
    using enum GameEventType;
    static constexpr GameEventType events[] = {
        GameEventGuideLv1FirstSettlement,  GameEventGuideLv2FirstSettlement,  GameEventGuideLv3FirstSettlement,
        GameEventGuideLv4FirstSettlement,  GameEventGuideLv5FirstSettlement,  GameEventGuideLv6FirstSettlement,
        GameEventGuideLv7FirstSettlement,  GameEventGuideLv8FirstSettlement,  GameEventGuideLv9FirstSettlement,
        GameEventGuideLv10FirstSettlement, GameEventGuideLv11FirstSettlement, GameEventGuideLv12FirstSettlement,
        GameEventGuideLv13FirstSettlement, GameEventGuideLv14FirstSettlement};
    int index = levelId - CommonUtils::GetLevelId(1, 1);
    if (index >= 0 && index < static_cast<int>(std::size(events))) ZIRA::Instance().SendGameEvent(events[index]);
}

// Only the first win of its level opens a box.
static RewardList OpenBox(int levelId) {
    if (CommonUtils::IsPassedLevel(levelId)) return {};
    StageRewardModel boxes;
    boxes.Init1(ClientMgr::Instance().CurrMapId(), levelId);
    return boxes.IsFinished || !boxes.mCurcfg ? RewardList() : StageRewardModel::RewardsOf(*boxes.mCurcfg);
}

void LevelVictoryModel::SaveResult(LevelCollection& level) {
    LevelResult& result = *level.LevelResult;
    if (!result.IsSuccess || std::exchange(result.IsSaved, true)) return;
    result.MayDoubleCoins = CanGetTodayDoubleIncome();
    if (VIPModel::Instance().IsVIP()) {
        float bonus = static_cast<float>(GameConfigManager::Instance().GlobalConfig.adBuffLevelPercent) / 100;
        result.RewardCoins = static_cast<int>((bonus + 1) * static_cast<float>(result.RewardCoins));
    }
    // A level that was offered again pays only coins, and an event's level only what the event gives. The rest isn't shown either.
    bool again = level.IsOrdinary() && CommonUtils::IsReunlockLevel(level.LevelId);
    if (!level.IsOrdinary() || again) {
        result.RewardFragment = 0;
        result.ExtraRewardMap = {};
    }
    result.SendEvent(false);
    // "PassLevel" tells analytics that the level was won again.
    const ItemChangeReasonArgs reason{ItemChangeReason::PassLevel, std::to_string(level.LevelId), again ? "PassLevel" : ""};
    ActivityLevelInterface& levels = ActivityUtils::LevelsOf(level);
    if (levels.PaysCoins()) CoinModel::Instance().AddCoin(result.RewardCoins, reason);
    levels.OnGameWin(level);
    if (level.IsOrdinary()) SaveOrdinary(level, reason);
    ActivityUtils::SaveResult(level);
    ClientMgr& client = ClientMgr::Instance();
    client.IsLastLevelSuccess = client.IsFinishLevelJustNow = true;
    // Runs after tasks and trophies have counted the win, so that all of it is saved together.
    EventDispatcher::RunAfterEvents([] { StorageManager::Instance().SaveToLocal(); });
}

// What only ordinary levels bring: keys, extra rewards, a box, and the next level. Their coins fly into the lobby.
void LevelVictoryModel::SaveOrdinary(LevelCollection& level, const ItemChangeReasonArgs& reason) {
    LevelResult& result = *level.LevelResult;
    result.ComingCoins = Arriving(CommonUtils::GetCurWorldCoin(), result.RewardCoins);
    if (result.RewardFragment > 0) {
        KeyModel::Instance().KeyFlyLevelIdx = level.LevelId;
        KeyModel::Instance().AddKey(result.RewardFragment, reason);
    }
    CommonUtils::AddRewards(result.ExtraRewardMap, reason);
    result.BoxRewards = OpenBox(level.LevelId);
    result.ComingBox = Arriving(result.BoxRewards);
    CommonUtils::AddRewards(result.BoxRewards, reason);
    ReportSettlement(level.LevelId);
    ClientMgr::Instance().FinishLevel(level.LevelId);
}

bool LevelVictoryModel::CanGetTodayDoubleIncome() const {
    int required = GameConfigManager::Instance().GlobalConfig.AdsDoubleIncomeUnlockLevel;
    bool passed = CommonUtils::IsOpenAfter(required);
    Log::Info("Double Coin LevelMatch:require:{},match:{}", required, passed);
    return passed;
}

bool LevelVictoryModel::DoubleCoins(LevelCollection& level, std::function<void(bool)> done) {
    auto pay = [result = level.LevelResult, id = std::to_string(level.LevelId), done = std::move(done)](bool watched) {
        if (watched) {
            int coins = result->RewardCoins, combo = result->ComboCoin;
            result->OnWatchVideo();
            CoinModel::Instance().AddCoin(result->RewardCoins - coins, {ItemChangeReason::PassLevel, id, "AdsDoubleCoins"});
            if (!result->ComingCoins.Empty()) result->ComingCoins = Arriving(CommonUtils::GetCurWorldCoin(), result->RewardCoins);
            EventDispatcher::Raise(AddComboCoinEvent{result->ComboCoin - combo, true});
            StorageManager::Instance().SaveToLocal();
            AdLogicManager::ReportReward(RewardedVideoPositionEnum::E_GameWin, {.rewardAmount = int64_t{2} * coins, .data2 = "200"});
        }
        if (done) done(watched);
    };
    return AdLogicManager::Instance().TryShowRewardedVideo(RewardedVideoPositionEnum::E_GameWin, pay);
}
