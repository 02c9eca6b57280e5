// Reports the player's actions to the attribution service, and saves what that knows about where the player came from.
#pragma once

#include "engine/core/Manager.h"
#include "platform/Attribution.h"

class AdjustPlugin : public Manager<AdjustPlugin> {
public:
    // `info` is a JSON object whose members are sent along. For a "purchase" it must have "price", "currency" and "transactionId", unless
    // "isTest" is true.
    void TrackEvent(const std::string& name, const std::string& info) const;
    void TrackEventWithToken(const std::string& token) const { Attribution::Instance().Send({.Token = token}); }

    std::string GetTrackerID() const { return Attribution::Instance().DeviceId(); }   // the service's id of this device; may be empty
    std::string GetIdfa() const { return {}; }                                         // always empty: see platform/AdvertisingId.h
    void SetSessionParameter(const std::string& key, const std::string& value) const { Attribution::Instance().SetParameter(key, value); }
    void SetPushToken(const std::string& token) const { Attribution::Instance().SetPushToken(token); }

    std::string inviteCode;
    std::optional<AdjustAttribution> attributionData;

private:
    void Created() override;
    Routine FillSave();
};
