#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <map>
#include <optional>
#include <string>

// The advert or friend through which the player came to the game.
struct AdjustAttribution {
    std::optional<std::string> trackerName, network, campaign, adgroup, creative, clickLabel;
};

struct AttributionEvent {
    std::string Token;
    std::map<std::string, std::string> Parameters;
    double Price = 0;                                        // only of a purchase, which also has a currency
    std::string Currency, TransactionId;
};

// The service that finds out where players come from and is told what they do. The desktop has it if the file "attribution.json" exists in
// the player's data folder, or PluginsConfig.txt has an account for it (PluginsInfoManager.h); what it is told becomes lines of
// attribution.log in the same folder.
//
//     {"Events": {"purchase": "4f8s1k"}, "Tracker": "Invite", "ClickLabel": "5", "TrackerAddress": "https://tracker.example/"}
class Attribution : public PlatformService<Attribution> {
public:
    virtual bool Ready() = 0;
    virtual void Start(std::function<void(const AdjustAttribution&)> known) = 0;   // `known` is called later, and again after changes
    virtual std::string Token(const std::string& event) = 0;                       // empty if the service doesn't track this event
    virtual std::string TrackerUrl(const std::string& /*tracker*/) { return {}; }  // link that credits new players to this tracker
    virtual void Send(const AttributionEvent& event) = 0;
    virtual void SetParameter(const std::string& key, const std::string& value) = 0;   // added to everything sent from now on
    virtual void SetPushToken(const std::string& token) = 0;
    virtual std::string DeviceId() = 0;                                            // the service's own id for this device; may be empty

    static std::unique_ptr<Attribution> Desktop();
};
