// The game's reports to analytics. Each includes a snapshot of the player; those made before the save is loaded wait for it.
#pragma once

#include "engine/core/Manager.h"
#include "game/services/GameEventType.h"
#include "game/services/ItemChange.h"

#include <deque>
#include <map>
#include <string>

class BiEventZQ9;
struct GuildEvent;
struct LevelInfo;
struct MonetizationAdEvent;
struct MonetizationIAPEvent;
struct OpsEvent;

class ZIRA : public Manager<ZIRA> {
public:
    void SendGameEvent(GameEventType type, const std::string& data1 = {}, const std::string& data2 = {},
                       const std::string& data3 = {}, const std::string& status = {}, bool isAuto = false);
    // `amount` is the change, negative when something was spent; `current` what there is now; `itemSubType` the boost's id.
    void SendItemChangeEvent(Item item, int64_t amount, int64_t current, const ItemChangeReasonArgs& reason,
                             const std::string& itemSubType = {});
    void SendEvent(const LevelInfo& event);
    void SendEvent(const OpsEvent& event);
    void SendEvent(const MonetizationAdEvent& event);
    void SendEvent(const MonetizationIAPEvent& event);
    void SendEvent(const GuildEvent& event);

    // Where else game events of this name, such as "GameEventGameStart", are sent. The other analytics get all game events anyway.
    struct ThirdPartyTrackingConfig {
        bool enableAdjust = false;                   // to the attribution service, under this token
        std::string adjustEventToken;
        bool enableFirebase = false;                 // once more to the other analytics, without a value
    };
    void AddThirdPartyTrackingConfig(const std::string& eventName, const ThirdPartyTrackingConfig& rule);

private:
    void SendToThirdParties(const std::string& eventName, const std::string& value) const;
    void Step() override;
    void Send(const BiEventZQ9& message);

    std::deque<std::shared_ptr<BiEventZQ9>> messages;   // waiting for the save; one is sent each frame
    std::map<std::string, ThirdPartyTrackingConfig> thirdPartyTrackingConfigs;
};
