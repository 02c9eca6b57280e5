// Small helpers for texts, times, random numbers, coins, videos and the device.
#pragma once

#include "engine/core/Node.h"
#include "engine/core/Random.h"
#include "game/core/RijndaelManager.h"
#include "game/core/TimeUtils.h"

#include <fmt/ranges.h>

enum class RewardedVideoPositionEnum;

namespace CommonUtils {

inline std::string GetStrFromNumber(int number) { return std::to_string(number); }
inline std::string ConvertDateNumber(int number) { return (number <= 9 ? "0" : "") + std::to_string(number); }
std::string FirstCharToUpper(std::string text);

inline int64_t GetUtcNow() { return GetTimeStamp(); }
inline DateTime ConvertFromUnixTimestamp(int64_t milliseconds) { return DateTime::FromMilliseconds(milliseconds); }
inline int64_t ConvertDateTimeToTimeStamp(const DateTime& date) { return date.ToMilliseconds(); }

template <class List>
List RandomSortList(List list) {
    Random::Instance().Shuffle(list);
    return list;
}

// `count` different random numbers from `min` to below `max`. Logs an error and returns none if there aren't that many.
std::vector<int> GenerateRandom(int count, int min, int max);
// Returns an index; 0 if all weights are 0.
inline int GetRandomByWeight(std::span<const int> weights) { return Random::Instance().Weighted(weights); }

std::string GetCurWorldCoinName();                   // "coin_1"
std::string GetWorldCoinImage(int worldId);
std::string GetMaxWorldCoinImage();

void ResetRewardedVideoCD(RewardedVideoPositionEnum place);   // ends the wait for the next video there, not the day's limit

// Calls `updateAction` with the part of `duration` that has passed, from 0 to exactly 1, then `endAction` in the next frame.
Routine IntervalWork(float duration, std::function<void(float)> updateAction, std::function<void()> endAction = {}, float delay = 0);

}  // namespace CommonUtils

namespace Utils {

inline std::string GetLevelDisplay(int levelId) { return std::to_string(levelId % 100); }
std::string FormatSize(float bytes);                 // "12.5K" or "3.2M"
std::string GetMD5Hash(std::string_view text);       // in capital letters
std::string ConvertJsonString(std::string_view json);   // formatted over several lines; invalid JSON stays as it is

struct CharacterRange {
    char32_t first, last;
};
std::string RemoveEmoji(std::string_view text, std::span<const CharacterRange> which);   // emoji or any other characters
std::string Validate(std::string_view text);         // without invisible characters
std::string ValidateEx(std::string_view text);       // without emoji

inline int64_t TotalMilliseconds() { return CommonUtils::GetTimeStamp(); }
inline bool IsSameDay(int64_t a, int64_t b) { return GetDayInterval(a, b) == 0; }   // UTC seconds
inline DateTime ParseTimeMilliSecond(int64_t milliseconds) { return DateTime::FromMilliseconds(milliseconds); }
inline DateTime ParseTimeFromNow(int64_t seconds) { return DateTime::FromMilliseconds(CommonUtils::GetTimeStamp() + seconds * 1000); }
inline double PastTime(const DateTime& date) { return -Countdown(date); }
std::string GetDateString();                         // now, on the player's clock: "04/09/2020 07:05:00"

// All numbers from `begin` to `end`, in random order.
std::vector<int> GetRandomList(int begin, int end);

inline Node* FindTransform(Node* root, std::string_view name) { return root ? root->FindBelow(name) : nullptr; }

int s_mainOSVersion();                               // 6 of "Linux 6.1.0", 29 of "Android OS 10 / API-29"; 0 if unknown
int s_secondaryOSVersion();                          // 1 and 0 for these
// Requests the advertising id again. `answer` is called later, with an empty id if there is none.
void GetADIDByPlatformAsync(std::function<void(const std::string& id)> answer);

// The same as EncryptStringToBytes and DecryptStringFromBytes, since strings can hold any bytes.
inline std::string EncryptBytesToBytes(std::string_view bytes) { return RijndaelManager::Instance().EncryptStringToBytes(bytes); }
inline std::optional<std::string> DecryptBytesFromBytes(std::string_view bytes) {
    return RijndaelManager::Instance().DecryptStringFromBytes(bytes);
}

}  // namespace Utils

namespace TimeSpanExtensions {

std::string GetTimeStringBy_DHMS(int64_t seconds);   // "1D:01:01:05"

}  // namespace TimeSpanExtensions

namespace Util {

// Several texts joined into one, in the form that native code expects.
inline std::string EncodeStructString(const std::vector<std::string>& texts) { return fmt::format("{}", fmt::join(texts, "\1")); }
std::vector<std::string> DecodeStructString(std::string_view text);   // an empty text gives none

// Maps `value`, from 0 to 1, to a whole number between `a` and `b`, beginning at the lower of the two.
int Float01MapToInteger(float value, int a, int b);

}  // namespace Util
