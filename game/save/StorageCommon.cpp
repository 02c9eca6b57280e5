#include "game/save/StorageCommon.h"

COLUMNS(StorageMarketing, Tracker, Network, Campaign, AdGroup, Creative, ClickLabel)
COLUMNS(StorageCommon, PlayerId, DeviceId, Email, FacebookId, FacebookName, FacebookEmail, Name, RevenueCount, RevenueUSDCents,
        LastRevenueTime, InstalledAt, UpdatedAt, AdjustId, Adid, Idfa, Idfv, Gaid, Platform, Locale, OrigLocale, Country,
        Region, TimeZone, ResVersion, NaviveVersion, DeviceModel, DeviceType, DeviceMemory, InviteCode, Abtests,
        FirebaseInstanceId, AppleAccountId, AdsPredictUserGroup, Marketing, AdsUserGroupMarketingOverride)
