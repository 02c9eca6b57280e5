// Small steps on texts, times, lots, coins, videos and the device.
#pragma once

#include "engine/core/Node.h"
#include "engine/core/Random.h"
#include "game/core/RijndaelManager.h"
#include "game/core/TimeUtils.h"

enum class RewardedVideoPositionEnum;

namespace CommonUtils {

inline std::string GetStrFromNumber(int number) { return std::to_string(number); }
inline std::string ConvertDateNumber(int number) { return (number <= 9 ? "0" : "") + std::to_string(number); }
std::string FirstCharToUpper(std::string text);

inline int64_t GetUtcNow() { return GetTimeStamp(); }
inline DateTime ConvertFromUnixTimestamp(int64_t milliseconds) { return DateTime::After1970(milliseconds); }
inline int64_t ConvertDateTimeToTimeStamp(const DateTime& date) { return date.Since1970(); }

template <class List>
List RandomSortList(List list) {
    Random::Instance().Shuffle(list);
    return list;
}

// `count` different numbers from `min` to below `max`; none and a log line when there are not so many.
std::vector<int> GenerateRandom(int count, int min, int max);
// An index; 0 when all weights are 0.
inline int GetRandomByWeight(std::span<const int> weights) { return Random::Instance().Weighted(weights); }

std::string GetCurWorldCoinName();                   // "coin_1"
std::string GetWorldCoinImage(int worldId);
std::string GetMaxWorldCoinImage();

void ResetRewardedVideoCD(RewardedVideoPositionEnum place);   // the next video there need not wait; today's count all the same

// Tells `updateAction` how much of `duration` has gone, from 0 to exactly 1, then runs `endAction` in the next frame.
Routine IntervalWork(float duration, std::function<void(float)> updateAction, std::function<void()> endAction = {}, float delay = 0);

}  // namespace CommonUtils

namespace Utils {

inline std::string GetLevelDisplay(int levelId) { return std::to_string(levelId % 100); }
std::string FormatSize(float bytes);                 // "12.5K" or "3.2M"
std::string GetMD5Hash(std::string_view text);       // in capital letters
std::string ConvertJsonString(std::string_view json);   // the same over several lines; what is no JSON stays as it is

struct CharacterRange {
    char32_t first, last;
};
std::string RemoveEmoji(std::string_view text, std::span<const CharacterRange> which);   // or any other characters
std::string Validate(std::string_view text);         // without invisible characters
std::string ValidateEx(std::string_view text);       // without emoji

inline int64_t TotalMilliseconds() { return CommonUtils::GetTimeStamp(); }
inline bool IsSameDay(int64_t a, int64_t b) { return GetDayInterval(a, b) == 0; }   // UTC seconds
inline DateTime ParseTimeMilliSecond(int64_t milliseconds) { return DateTime::After1970(milliseconds); }
inline DateTime ParseTimeFromNow(int64_t seconds) { return DateTime::After1970(CommonUtils::GetTimeStamp() + seconds * 1000); }
inline double PastTime(const DateTime& date) { return -Countdown(date); }
std::string GetDateString();                         // now, on the player's clock: "04/09/2020 07:05:00"

// All numbers from `begin` to `end`, in any order.
std::vector<int> GetRandomList(int begin, int end);

inline Node* FindTransform(Node* root, std::string_view name) { return root ? root->FindBelow(name) : nullptr; }

int s_mainOSVersion();                               // 6 of "Linux 6.1.0", 29 of "Android OS 10 / API-29"; 0 when it is not told
int s_secondaryOSVersion();                          // 1 and 0
// Asks for the advertising id anew; told later, empty when there is none.
void GetADIDByPlatformAsync(std::function<void(const std::string& id)> answer);

// As the text of that name; a text is its bytes.
inline std::string EncryptBytesToBytes(std::string_view bytes) { return RijndaelManager::Instance().EncryptStringToBytes(bytes); }
inline std::optional<std::string> DecryptBytesFromBytes(std::string_view bytes) {
    return RijndaelManager::Instance().DecryptStringFromBytes(bytes);
}

}  // namespace Utils

namespace TimeSpanExtensions {

std::string GetTimeStringBy_DHMS(int64_t seconds);   // "1D:01:01:05"

}  // namespace TimeSpanExtensions

namespace Util {

// Several texts in one, as native code takes them.
inline std::string EncodeStructString(const std::vector<std::string>& texts) { return fmt::format("{}", fmt::join(texts, "\1")); }
std::vector<std::string> DecodeStructString(std::string_view text);   // an empty one holds none

// A whole number between the two, whose order is the same; `value` is the way from the lower one, from 0 to 1.
int Float01MapToInteger(float value, int a, int b);

}  // namespace Util
