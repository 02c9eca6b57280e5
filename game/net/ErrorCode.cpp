#include "game/net/ErrorCode.h"

#include "proto/Messages.h"
#include "proto/error_code.pb.h"

std::string ToString(::ErrorCode code) { return EnumName(static_cast<Tessaly::Network::API::Protocol::ErrorCode>(code)); }
