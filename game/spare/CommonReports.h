// Reports about adverts, purchases and events in the form that all games share. This game's own, more detailed ones go through ZIRA.
#pragma once

#include "game/services/MonetizationEvents.h"

enum class CommonOpsEventAction { None, ShowEntry, Play, Progress, Finish, Reward, Purchase };

class CommonReports {
public:
    using Params = std::vector<std::string>;
    static void SendCommonOpsEvent(const std::string& eventType, const std::string& eventId, CommonOpsEventAction action, const Params& params = {});
    static void SendCommonMonetizationAdEvent(MonetizationAdEventType type, const std::string& placement, MonetizationAdEventReason reason = {},
                                              const Params& params = {});
    static void SendCommonMonetizationIAPEvent(MonetizationIAPEventType type, const std::string& placement, MonetizationIAPEventReason reason,
                                               const std::string& productId, const std::string& transactionId, const Params& params = {});
};
