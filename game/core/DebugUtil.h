// Notes for the people who build the game. In a release they cost nothing and write nothing.
#pragma once

#include "engine/core/Log.h"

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
};
