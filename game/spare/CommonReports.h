// Adverts, purchases and events as analytics counts them across games. This game's own reports, with more in them, go through ZIRA.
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
