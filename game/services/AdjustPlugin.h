// The attribution service: where an installation came from.
#pragma once

#include <optional>
#include <string>

struct AdjustAttribution {
    std::optional<std::string> trackerName, network, campaign, adgroup, creative, clickLabel;
};

class AdjustPlugin {
public:
    std::string GetTrackeeID() const;   // the service's id of this device; may be empty
    std::string GetIdfa() const;        // the advertising id; may be empty
    void SetSessionParameter(const std::string& key, const std::string& value);
    void SetPartnerParameter(const std::string& key, const std::string& value);
    void SetPushToken(const std::string& token);

    std::string inviteCode;
    std::optional<AdjustAttribution> attributionData;
};
