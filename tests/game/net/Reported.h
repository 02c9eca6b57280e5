// The analytics events that wait on the disk for the server: Reported("ops_event") has a line for each one of that kind, with the fields
// that are set, `event_action: OPS_EVENT_ACTION_PLAY data1: "lobby"`. They reach the disk after two seconds.
#pragma once

#include "engine/data/Preferences.h"
#include "game/core/SecretUtils.h"
#include "game/core/TextUtils.h"
#include "proto/bi.pb.h"
#include "proto/zq9_bi.pb.h"

template <class Family>
void AddReported(const std::string& payload, const std::string& kind, std::vector<std::string>& lines) {
    Family event;
    event.ParseFromString(payload);
    const auto* field = Family::descriptor()->FindFieldByName(kind);
    if (field && event.GetReflection()->HasField(event, field)) lines.push_back(event.GetReflection()->GetMessage(event, field).ShortDebugString());
}

inline std::vector<std::string> Reported(const std::string& kind) {
    std::vector<std::string> lines;
    const std::string numbers = Preferences::Instance().GetText("local_bi");
    for (std::string_view number : Split(numbers, ' ')) {
        Tessaly::Network::API::Protocol::CSendEvents batch;
        batch.ParseFromString(Utils::ReadFromLocal("local_bi" + std::string(number)));
        for (const auto& event : batch.bi_events()) {
            if (event.payload_type() == "BiEventZQ9") AddReported<BiEventZQ9>(event.payload(), kind, lines);
            else AddReported<Tessaly::Network::API::Protocol::BiEventCommon>(event.payload(), kind, lines);
        }
    }
    return lines;
}
