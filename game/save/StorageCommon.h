// Who the player is, on which device, and where the installation came from. The save manager refreshes the device's part, AdjustPlugin
// where the player came from.
#pragma once

#include "game/save/Saved.h"

// Where the installation came from. Members are absent if the attribution service does not know them.
struct StorageMarketing : StorageBase {
    Saved<std::string> Tracker, Network, Campaign, AdGroup, Creative, ClickLabel;
    ColumnList Columns() const override;
};

struct StorageCommon : StorageBase {
    void Refresh();                                  // fills in what is known about the device by now

    Saved<uint64_t, Save::Now> PlayerId;             // given by the server; 0 before the first login
    Saved<std::string, Save::Now> DeviceId;
    Saved<std::string, Save::Now> Email;
    Saved<std::string, Save::Now> FacebookId;
    Saved<std::string> FacebookName, FacebookEmail;
    Saved<std::string> AppleAccountId;
    Saved<std::string> Name;                         // not used

    Saved<uint32_t, Save::Now> RevenueCount;         // number of purchases
    Saved<uint64_t, Save::Now> RevenueUSDCents;      // of all purchases
    Saved<uint64_t, Save::Now> LastRevenueTime;

    Saved<uint64_t> InstalledAt;                     // the server's time at the first login
    Saved<uint64_t> UpdatedAt;                       // when the player last played, in ms by this device's clock
    Saved<int64_t> ServerTime;                       // the server's time when this was written, in ms; 0 if no server has ever told it

    Saved<std::string, Save::Now> AdjustId;          // the attribution service's id of this device
    Saved<std::string> Adid, Idfa;                   // the advertising id, as the device and as attribution give it
    Saved<std::string> Idfv, Gaid;                   // sent with the login, but nothing fills them
    Saved<std::string> InviteCode;
    Saved<std::string> FirebaseInstanceId;           // the token for push messages

    Saved<int> Platform;
    Saved<std::string> Locale, OrigLocale;           // the game's language, and the device's
    Saved<std::string> Country, Region, TimeZone;    // as the server sees the player
    Saved<std::string> ResVersion;                   // of the resources that the server last offered
    Saved<std::string> NativeVersion;                // version code of the application
    Saved<std::string> DeviceModel, DeviceType;
    Saved<std::string> DeviceMemory;                 // MB

    SavedMap<std::string, std::string> Abtests;      // not used
    Saved<int> AdsPredictUserGroup;
    Saved<bool> AdsUserGroupMarketingOverride;
    StorageMarketing Marketing;

    ColumnList Columns() const override;
};

struct NativeVersionChanged {                           // raised on EventManager after an update of the application
    std::string OldVersion, NewVersion;
};

uint64_t CurrentPlayerId();                             // the current player's id; 0 before the first login
