// Shared by the requests for activities and sales. Only for the source files of their models, since it includes protobuf messages.
#pragma once

#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/downloads/AssetConfigController.h"
#include "game/save/DeviceHelper.h"
#include "proto/common.pb.h"

// A request for what suits this platform and this version of the game.
template <class Request>
Request SeasonRequest() {
    Request request;
    request.set_platform(static_cast<Tessaly::Network::API::Protocol::Platform>(DeviceHelper::GetPlatform()));
    request.set_version(ParseNumber<uint64_t>(AssetConfigController::Instance().VersionCode).value_or(0));
    return request;
}

// A time from the server's reply. "Never" becomes a time to which days can still be added without overflow.
inline int64_t TimeFromServer(uint64_t milliseconds) {
    return static_cast<int64_t>(std::min<uint64_t>(milliseconds, CommonUtils::EndOfTime));
}
