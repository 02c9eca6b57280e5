#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <map>
#include <optional>
#include <string>

// The advert or friend that brought a player.
struct AdjustAttribution {
    std::optional<std::string> trackerName, network, campaign, adgroup, creative, clickLabel;
};

struct AttributionEvent {
    std::string Token;
    std::map<std::string, std::string> Parameters;
    double Price = 0;                                        // of a purchase, which has a currency
    std::string Currency, TransactionId;
};

// The service that knows where players come from, and hears what they do. On the desktop it is there when the file
// "attribution.json" of the player's data folder is; what it hears becomes lines of attribution.log beside it.
//
//     {"Events": {"purchase": "4f8s1k"}, "Tracker": "Invite", "ClickLabel": "5", "TrackerAddress": "https://tracker.example/"}
class Attribution : public PlatformService<Attribution> {
public:
    virtual bool Ready() = 0;
    virtual void Start(std::function<void(const AdjustAttribution&)> known) = 0;   // later, and again when it changes
    virtual std::string Token(const std::string& event) = 0;                       // empty for what it does not want to hear
    virtual std::string TrackerUrl(const std::string& /*tracker*/) { return {}; }  // the address that counts for this source of players
    virtual void Send(const AttributionEvent& event) = 0;
    virtual void SetParameter(const std::string& key, const std::string& value) = 0;   // of all that is sent from now on
    virtual void SetPushToken(const std::string& token) = 0;
    virtual std::string DeviceId() = 0;                                            // its own for this device; may be empty

    static std::unique_ptr<Attribution> Desktop();
};
