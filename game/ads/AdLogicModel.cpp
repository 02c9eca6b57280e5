#include "game/ads/AdLogicModel.h"

#include "engine/core/Log.h"
#include "game/ads/AdLogicManager.h"
#include "game/ads/RewardAdConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/SecretUtils.h"
#include "game/core/TimeUtils.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/shop/store/StoreUIModel.h"
#include "platform/Adverts.h"
#include "proto/others.pb.h"

using Tessaly::Network::API::Protocol::CGetConfig, Tessaly::Network::API::Protocol::SGetConfig;

static constexpr const char* storedKey = "ad/reward_video_group";

static std::string KeyOf(RewardedVideoPositionEnum place) { return std::to_string(static_cast<int>(place)); }

static int64_t Now() { return APIManager::Instance().GetServerTime() / 1000; }

// ---- The tables

int AdLogicModel::Change(int clientType) {
    switch (static_cast<ClientType>(clientType)) {
        case ClientType::Potential: return 13;
        case ClientType::New: return 14;
        case ClientType::NormalMaintenance: case ClientType::Lose: return 15;
        default: return 12;
    }
}

void AdLogicModel::SetAdConfig() {
    RewardAdConfigManager& tables = RewardAdConfigManager::Instance();
    std::string sent = Utils::ReadFromLocal(storedKey);
    if (sent.empty() || !tables.InitConfig(sent)) {
        if (!sent.empty()) Utils::SaveToLocal(storedKey, "");
        tables.InitConfig();
    }
    adRewardConfigs.Clear();
    const RewardAdGroup* group = FindRow(tables.CommonList, Change(StoreUIModel::Instance().GetClientType()), &RewardAdGroup::UserGroup);
    if (!group) return;
    for (const AdRewardConfig& row : tables.ConfigRewardAdList)
        if (row.UserGroup == group->Id) adRewardConfigs[row.PlaceId] = &row;
}

CHECK_STEP(TheFirstCheck) {
    AdLogicModel::Instance().GetRemoteConfig();
    return false;
}

void AdLogicModel::GetRemoteConfig() {
    SetAdConfig();
    auto take = [this](const SGetConfig& reply) {
        auto config = JsonDocument::Parse(reply.config().json());
        Json tables = config ? (*config)[storedKey] : Json();
        for (auto [kind, key] : {std::pair(AdvertKind::Video, "ad/global"), {AdvertKind::BetweenScreens, "ad/globalinterstitial"}}) {
            std::map<std::string, int> weights;
            Json sent = config ? (*config)[key] : Json();
            for (size_t i = 0; sent.IsObject() && i < sent.Size(); ++i) weights[std::string(sent.At(i).name)] = static_cast<int>(sent[i].Int());
            Adverts::Instance().SetWeights(kind, weights);
        }
        // Stored only if usable, since the next start reads it first.
        if (!tables || !RewardAdConfigManager::Instance().InitConfig(tables.Write())) return;
        Utils::SaveToLocal(storedKey, tables.Write());
        SetAdConfig();
    };
    auto failed = [](ErrorCode code, const std::string& text, const SGetConfig*) {
        Log::Info("No rules for adverts: {} {}", static_cast<int>(code), text);
    };
    APIManager::Instance().Send(*this, CGetConfig(), take, failed);
}

const ::AdConfig* AdLogicModel::AdConfig() const {
    const RewardAdConfigManager& tables = RewardAdConfigManager::Instance();
    return tables.AdConfig.empty() ? nullptr : &tables.AdConfig.front();
}

const AdRewardConfig* AdLogicModel::Place(RewardedVideoPositionEnum place) const {
    return adRewardConfigs.Get(static_cast<int>(place));
}

const AdTaskConfig* AdLogicModel::Ladder(int userClass) const {
    return FindRow(RewardAdConfigManager::Instance().AdTasks, userClass, &AdTaskConfig::UserClass);
}

// ---- What was watched

// If the stored time is beyond the next midnight, a clock was ahead: the player need not wait until then.
void AdLogicModel::TryToSetAdResetTime() {
    StorageCook& save = PlayerSave();
    int64_t now = Now(), midnight = (Utils::GetDayBySeconds(now) + 1) * 86'400;
    if (now <= save.AdResetTime && save.AdResetTime <= midnight) return;
    save.AdResetTime = midnight;
    std::vector<std::string> places;
    for (const auto& [place, count] : save.AdVideoWatchCount) places.push_back(place);
    for (const std::string& place : places) save.AdVideoWatchCount.Set(place, 0);
    save.AdSettingWatchCount = 0;
}

int AdLogicModel::GetRewardedVideoWatchCount(RewardedVideoPositionEnum place) {
    TryToSetAdResetTime();
    return PlayerSave().AdVideoWatchCount.Get(KeyOf(place));
}

int AdLogicModel::GetRewardedVideoWatchCap(RewardedVideoPositionEnum place) const {
    const AdRewardConfig* row = Place(place);
    if (!row) return 0;
    int most = row->LimitPerDay;
    for (int other : row->LimitPerDayCoEffect)
        if (const AdRewardConfig* shared = Place(static_cast<RewardedVideoPositionEnum>(other))) most = std::max(most, shared->LimitPerDay);
    return most;
}

bool AdLogicModel::IsRewardedVideoMeetCap(RewardedVideoPositionEnum place) {
    return GetRewardedVideoWatchCount(place) >= GetRewardedVideoWatchCap(place);
}

bool AdLogicModel::IsRewardedVideoInCD(RewardedVideoPositionEnum place) const {
    const AdRewardConfig* row = Place(place);
    int64_t since = Now() - PlayerSave().AdVideoWatchTime.Get(KeyOf(place));
    return row && since >= 0 && since < row->ShowInterval;
}

// Places that share a limit share the count, but not the wait.
void AdLogicModel::AddRewardedVideoWatchCount(RewardedVideoPositionEnum place) {
    TryToSetAdResetTime();
    StorageCook& save = PlayerSave();
    save.AdVideoWatchCount.Add(KeyOf(place), 1);
    save.AdVideoWatchTime.Set(KeyOf(place), Now());
    if (const AdRewardConfig* row = Place(place))
        for (int other : row->LimitPerDayCoEffect) save.AdVideoWatchCount.Add(std::to_string(other), 1);
}

void AdLogicModel::Debug_ResetWatchCount() {
    PlayerSave().AdVideoWatchCount.Clear();
    PlayerSave().AdVideoWatchTime.Clear();
}
