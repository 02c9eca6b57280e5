// Log messages for developers. In a release they cost nothing and write nothing.
#pragma once

#include "engine/core/Log.h"
#include "game/core/Format.h"

class DebugUtil {
public:
    template <class... Args>
    static void Log(fmt::format_string<Args...> pattern, Args&&... args) {
        if constexpr (DEVELOPMENT) ::Log::Info(pattern, std::forward<Args>(args)...);
    }
    template <class... Args>
    static void LogWarning(fmt::format_string<Args...> pattern, Args&&... args) {
        if constexpr (DEVELOPMENT) ::Log::Warning(pattern, std::forward<Args>(args)...);
    }
    template <class... Args>
    static void LogError(fmt::format_string<Args...> pattern, Args&&... args) {
        if constexpr (DEVELOPMENT) ::Log::Error(pattern, std::forward<Args>(args)...);
    }
    static void Assert(bool condition, std::string_view text) {
        if (!condition) LogError("{}", text);
    }

    // Lines that stand out on a terminal: green, purple and yellow.
    template <class... Args>
    static void LogG(fmt::format_string<Args...> pattern, Args&&... args) {
        LogColored(32, pattern, std::forward<Args>(args)...);
    }
    template <class... Args>
    static void LogP(fmt::format_string<Args...> pattern, Args&&... args) {
        LogColored(35, pattern, std::forward<Args>(args)...);
    }
    template <class... Args>
    static void LogY(fmt::format_string<Args...> pattern, Args&&... args) {
        LogColored(33, pattern, std::forward<Args>(args)...);
    }
    static void LogPjTransTip(std::string_view text) { Log("translation: {}", text); }   // for the translators

    // Switches this log and the engine's own on or off.
    static void LogEnable(bool on) { ::Log::SetEnabled(on); }

    // "14:03:07.250 load 3", with the player's time of day.
    template <class... Values>
    static std::string GetLogString(std::string_view pattern, const Values&... values) {
        return TimeOfDay() + " " + Format(pattern, values...);
    }

private:
    template <class... Args>
    static void LogColored(int color, fmt::format_string<Args...> pattern, Args&&... args) {
        if constexpr (DEVELOPMENT) ::Log::Info("\033[{}m{}\033[0m", color, fmt::format(pattern, std::forward<Args>(args)...));
    }
    static std::string TimeOfDay();
};
