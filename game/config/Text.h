// What players read, in their language.
#pragma once

#include "game/config/LocalizationManager.h"

// The text for a key, with its slots filled.
inline std::string Text(std::string_view key) { return LocalizationManager::Instance().GetLocalizedString(key); }

template <class... Values>
std::string Text(std::string_view key, const Values&... values) {
    return LocalizationManager::Instance().GetLocalizedStringWithFormats(key, values...);
}

namespace Utils {

std::string FormatNumber(const FormatValue& number, std::string_view form = "N0");   // "1,234,567", in German "1.234.567"
std::string FormatMoney(float amount);                                               // "$1,234.50", in German "1.234,50 $"

}  // namespace Utils

namespace CommonUtils {

// A remaining time: "01:02:05"; from one day on "2d 5h" or just "2d", or "2d 05:07" in the full format.
std::string FormatLongToTimeStr(int64_t milliseconds, bool usingFullFormat = false);

}  // namespace CommonUtils
