// What the questions for activities and sales have in common. Only for the source files of their models: it sees the messages.
#pragma once

#include "game/core/DeviceHelper.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/net/AssetConfigController.h"
#include "proto/common.pb.h"

// They ask for what suits this platform and this version of the game.
template <class Request>
Request SeasonRequest() {
    Request request;
    request.set_platform(static_cast<Tessaly::Network::API::Protocol::Platform>(DeviceHelper::GetPlatform()));
    request.set_version(ParseNumber<uint64_t>(AssetConfigController::Instance().VersionCode).value_or(0));
    return request;
}

// A time of the answer. What never ends has an end to which days may still be added.
inline int64_t SentTime(uint64_t milliseconds) { return static_cast<int64_t>(std::min<uint64_t>(milliseconds, CommonUtils::EndOfTime)); }
