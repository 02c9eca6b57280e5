#include "game/spare/DebugUtil.h"

#include "game/core/TimeUtils.h"

std::string DebugUtil::TimeOfDay() { return CommonUtils::ConvertToLocalTime(CommonUtils::GetTimeStamp()).Text("HH:mm:ss.fff"); }
