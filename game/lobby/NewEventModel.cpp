#include "game/lobby/NewEventModel.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Pixels.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/NetworkFileIOManager.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/world/CareerUtils.h"
#include "proto/others.pb.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr const char* fetchedKey = "NEWEVENT_EXPIRE_TIME_V2";

// ---- From the server

// Empty, with a warning logged, if it can't be read who the news is for.
static std::optional<NewEvent> Read(const Announcement& sent) {
    NewEvent news{.MsgType = static_cast<NewEvent::Type>(sent.msg_type()), .MsgText = sent.msg_text(),
                  .LocaleMsgInfos = {sent.locale_msg_infos().begin(), sent.locale_msg_infos().end()}, .ImgUrl = sent.img_url(),
                  .CdSeconds = static_cast<int64_t>(std::min<uint64_t>(sent.cd_seconds(), INT32_MAX))};
    if (sent.player_condition().empty()) return news;
    news.PlayerCondition = JsonDocument::Parse(sent.player_condition());
    if (news.PlayerCondition && news.PlayerCondition->Root().IsObject()) return news;
    Log::Warning("Announcement {} has a condition that cannot be read", sent.announcement_id());
    return {};
}

void NewEventModel::GetUpdateInfo() {
    Preferences& preferences = Preferences::Instance();
    if (CommonUtils::IsLocalConfigValid(preferences.GetText(fetchedKey),
                                        GameConfigManager::Instance().GlobalConfig.ServerActivityDataFetchCD))
        return;
    preferences.SetText(fetchedKey, std::to_string(Utils::TotalSeconds()));
    APIManager::Instance().Send(
        *this, CListAnnouncements(),
        [this](const SListAnnouncements& reply) {
            std::vector<NewEvent> news;
            for (const Announcement& sent : reply.announcement())
                if (std::optional<NewEvent> read = Read(sent)) news.push_back(std::move(*read));
            Choose(std::move(news));
        });
}

// The first one that can be shown now; else the last one, which is shown once it can be, as when its picture is loaded.
void NewEventModel::Choose(std::vector<NewEvent> news) {
    next.reset();
    for (NewEvent& each : news) {
        next = std::move(each);
        // Fetched even if the player isn't far enough yet: once they are, the news shows at once.
        if (!next->ImgUrl.empty()) NetworkFileIOManager::Instance().GetFileBytesWithUrl(next->ImgUrl);
        if (GetOpenState()) return;
    }
}

// ---- For whom

static bool IsAmong(Json range, uint64_t value) { return range.Size() == 2 && range[0].Unsigned() <= value && value <= range[1].Unsigned(); }

bool NewEventModel::Applies(const NewEvent& news) {
    if (!news.PlayerCondition) return true;
    const StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    Json wanted = news.PlayerCondition->Root();
    if (Json range = wanted["createdTimeRange"]; range && !IsAmong(range, player.InstalledAt)) return false;
    if (Json linked = wanted["isFacebook"]; linked && linked.Bool() != AccountManager::Instance().HasBindFacebook()) return false;
    if (Json paid = wanted["isPaid"]; paid && paid.Bool() != (player.RevenueUSDCents != 0)) return false;
    std::string platform = std::to_string(DeviceHelper::GetPlatform());
    if (Json number = wanted["platform"]; number && std::to_string(number.Int()) != platform) return false;
    Json newest = wanted["maxNativeVersion"][platform];
    return !newest || Device::Instance().versionCode < ParseNumber<int>(newest.AsPlainText()).value_or(0);
}

bool NewEventModel::GetOpenState() const {
    if (!next || !CommonUtils::IsOpenAfter(GameConfigManager::Instance().GlobalConfig.AnnouncementUnlockLevel)) return false;
    int64_t passed = APIManager::Instance().GetServerTime() - lastPopWindowTime;
    bool onCooldown = lastPopWindowTime > 0 && passed >= 0 && passed < next->CdSeconds * 1000;   // below 0 the clock was ahead
    return !onCooldown && Applies(*next) && !next->ImgUrl.empty() && NetworkFileIOManager::Instance().GetFileBytesWithUrl(next->ImgUrl);
}

void NewEventModel::MarkShown() { lastPopWindowTime = APIManager::Instance().GetServerTime(); }

// ---- What it shows

SpriteRef NewEventModel::GetImage() const {
    NetworkFileIOManager::Bytes bytes = next ? NetworkFileIOManager::Instance().GetFileBytesWithUrl(next->ImgUrl) : nullptr;
    std::optional<Pixels> pixels = bytes ? Pixels::DecodeUntrusted(*bytes) : std::nullopt;
    return pixels ? Sprite::Of(std::move(*pixels)) : nullptr;
}

std::string NewEventModel::GetText() const {
    if (!next) return {};
    switch (next->MsgType) {
    case NewEvent::NewRestaurant: return Text("UI_game_announcement_new_map_msg");
    case NewEvent::Event: return Text("UI_game_announcement_new_event_msg");
    case NewEvent::NewFeature: return Text("UI_game_announcement_new_feature_msg");
    case NewEvent::Customize: break;
    }
    for (const std::string& language : {LocalizationManager::Instance().GetCurrentLocale(), std::string("en")})
        if (auto own = next->LocaleMsgInfos.find(language); own != next->LocaleMsgInfos.end()) return own->second;
    return next->MsgText;
}
