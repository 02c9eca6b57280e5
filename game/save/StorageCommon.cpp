#include "game/save/StorageCommon.h"

#include "engine/core/Device.h"
#include "game/core/EventManager.h"
#include "game/save/StorageManager.h"
#include "game/services/AdjustPlugin.h"
#include "game/services/BIManager.h"
#include "game/services/DeviceHelper.h"
#include "game/services/SDK.h"
#include "game/services/SDKEvents.h"

COLUMNS(StorageMarketing, Tracker, Network, Campaign, AdGroup, Creative, ClickLabel)
COLUMNS(StorageCommon, PlayerId, DeviceId, Email, FacebookId, FacebookName, FacebookEmail, Name, RevenueCount, RevenueUSDCents,
        LastRevenueTime, InstalledAt, UpdatedAt, AdjustId, Adid, Idfa, Idfv, Gaid, Platform, Locale, OrigLocale, Country,
        Region, TimeZone, ResVersion, StoredAs(NativeVersion, "NaviveVersion"), DeviceModel, DeviceType, DeviceMemory, InviteCode,
        Abtests, FirebaseInstanceId, AppleAccountId, AdsPredictUserGroup, Marketing, AdsUserGroupMarketingOverride, ServerTime)

uint64_t CurrentPlayerId() { return StorageManager::Instance().GetStorage<StorageCommon>().PlayerId; }

// Never overwrites what is already known.
static void Fill(Saved<std::string>& text, std::optional<std::string> found) {
    if (text->empty()) text = std::move(found);
}

static void AskAttribution(AdjustPlugin& adjust, StorageCommon& common) {
    if (common.AdjustId->empty()) common.AdjustId = adjust.GetTrackerID();
    Fill(common.InviteCode, adjust.inviteCode);
    Fill(common.Idfa, adjust.GetIdfa());
    if (common.PlayerId != 0u) adjust.SetSessionParameter("playerId", std::to_string(common.PlayerId));
    if (!common.FirebaseInstanceId->empty()) adjust.SetPushToken(common.FirebaseInstanceId);
    if (!adjust.attributionData) return;
    const AdjustAttribution& from = *adjust.attributionData;
    StorageMarketing& marketing = common.Marketing;
    Fill(marketing.Tracker, from.trackerName);
    Fill(marketing.Network, from.network);
    Fill(marketing.Campaign, from.campaign);
    Fill(marketing.AdGroup, from.adgroup);
    Fill(marketing.Creative, from.creative);
    Fill(marketing.ClickLabel, from.clickLabel);
}

void StorageCommon::Refresh() {
    Platform = DeviceHelper::GetPlatform();
    if (AdjustPlugin* adjust = SDK::Instance().adjustPlugin) AskAttribution(*adjust, *this);
    Fill(DeviceType, Device::Instance().model);
    Fill(DeviceModel, Device::Instance().model);
    if (int64_t memory = Device::Instance().totalMemory) Fill(DeviceMemory, std::to_string(memory));

    std::string before = NativeVersion, now = std::to_string(Device::Instance().versionCode);
    NativeVersion = now;
    if (before.empty() || before == now) return;
    EventManager::Instance().Raise(NativeVersionChanged{before, now});
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::NativeVersionChanged, {before, now});
}
