#include "game/spare/CommonReports.h"

#include "game/net/BIManager.h"
#include "proto/bi.pb.h"

using Tessaly::Network::API::Protocol::BiEventCommon;

static void Send(const BiEventCommon& event) { BIManager::Instance().SendEvent(event); }

void CommonReports::SendCommonOpsEvent(const std::string& eventType, const std::string& eventId, CommonOpsEventAction action, const Params& params) {
    BiEventCommon event;
    BiEventCommon::CommonOpsEvent& report = *event.mutable_common_ops_event();
    report.set_event_type(eventType);
    report.set_event_id(eventId);
    report.set_event_action(static_cast<BiEventCommon::CommonOpsEventAction>(action));
    report.mutable_params()->Assign(params.begin(), params.end());
    Send(event);
}

// In the messages, event types count from 1 and reasons from 0.
void CommonReports::SendCommonMonetizationAdEvent(MonetizationAdEventType type, const std::string& placement, MonetizationAdEventReason reason,
                                                  const Params& params) {
    BiEventCommon event;
    BiEventCommon::CommonMonetizationAdEvent& report = *event.mutable_common_monetization_ad_event();
    report.set_monetization_event_type(static_cast<BiEventCommon::CommonMonetizationAdEventType>(static_cast<int>(type) + 1));
    report.set_placement(placement);
    report.set_reason(static_cast<BiEventCommon::CommonMonetizationAdEventFailedReason>(reason));
    report.mutable_params()->Assign(params.begin(), params.end());
    Send(event);
}

void CommonReports::SendCommonMonetizationIAPEvent(MonetizationIAPEventType type, const std::string& placement, MonetizationIAPEventReason reason,
                                                   const std::string& productId, const std::string& transactionId, const Params& params) {
    BiEventCommon event;
    BiEventCommon::CommonMonetizationIAPEvent& report = *event.mutable_common_monetization_i_a_p_event();
    report.set_monetization_event_type(static_cast<BiEventCommon::CommonMonetizationIAPEventType>(static_cast<int>(type) + 1));
    report.set_placement(placement);
    report.set_reason(static_cast<BiEventCommon::CommonMonetizationIAPEventFailedReason>(reason));
    report.set_product_id(productId);
    report.set_transction_id(transactionId);
    report.mutable_params()->Assign(params.begin(), params.end());
    Send(event);
}
