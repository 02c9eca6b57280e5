/*
 * Keeps the player's common record up to date with the device. Refresh sets platform and version
 * anew each time but fills the other device texts only while they are empty, and it announces a
 * changed version through EventManager.
 */
#include "game/save/StorageCommon.h"

#include "engine/core/Device.h"
#include "game/core/EventManager.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageManager.h"

COLUMNS(StorageMarketing, Tracker, Network, Campaign, AdGroup, Creative, ClickLabel)
COLUMNS(StorageCommon, PlayerId, DeviceId, Email, FacebookId, FacebookName, FacebookEmail, Name, RevenueCount, RevenueUSDCents,
        LastRevenueTime, InstalledAt, UpdatedAt, AdjustId, Adid, Idfa, Idfv, Gaid, Platform, Locale, OrigLocale, Country,
        Region, TimeZone, ResVersion, StoredAs(NativeVersion, "NaviveVersion"), DeviceModel, DeviceType, DeviceMemory, InviteCode,
        Abtests, FirebaseInstanceId, AppleAccountId, AdsPredictUserGroup, Marketing, AdsUserGroupMarketingOverride, ServerTime)

uint64_t CurrentPlayerId() { return StorageManager::Instance().GetStorage<StorageCommon>().PlayerId; }

// Never overwrites what is already known.
static void Fill(Saved<std::string>& text, const std::string& found) {
    if (text->empty()) text = found;
}

void StorageCommon::Refresh() {
    Platform = DeviceHelper::GetPlatform();
    Fill(DeviceType, Device::Instance().model);
    Fill(DeviceModel, Device::Instance().model);
    // A memory size of 0 is passed over: stored as "0" it would no longer be empty, and Fill could
    // never replace it.
    if (int64_t memory = Device::Instance().totalMemory) Fill(DeviceMemory, std::to_string(memory));

    // The old version must be copied before it is overwritten. Going from "41" to "42" raises the
    // event; an empty old version, as in a new record, does not. The new version is stored first,
    // so a handler that reads the record already finds it.
    std::string before = NativeVersion, now = std::to_string(Device::Instance().versionCode);
    NativeVersion = now;
    if (!before.empty() && before != now) EventManager::Instance().Raise(NativeVersionChanged{before, now});
}
