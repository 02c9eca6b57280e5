// Log lines for the people who build and run the game. Never log a token, a device id or the save.
#pragma once

#include <fmt/format.h>

#include <functional>
#include <string>
#include <string_view>

enum class LogLevel { Info, Warning, Error };

class Log {
public:
    // For developers: a release neither formats nor writes these lines.
    template <class... Args>
    static void Info(fmt::format_string<Args...> pattern, Args&&... args) {
        if constexpr (DEVELOPMENT) Write(LogLevel::Info, fmt::format(pattern, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void Warning(fmt::format_string<Args...> pattern, Args&&... args) {
        Write(LogLevel::Warning, fmt::format(pattern, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void Error(fmt::format_string<Args...> pattern, Args&&... args) {
        Write(LogLevel::Error, fmt::format(pattern, std::forward<Args>(args)...));
    }

    // Any thread may write. Without a listener, lines go to the standard error stream.
    static void Write(LogLevel level, std::string_view line);

    // While the log is off, nothing is written. Each run of the engine begins with it on.
    static void SetEnabled(bool on);

    // The listener gets all lines instead, until it is replaced. Returns the previous one.
    using Listener = std::function<void(LogLevel, std::string_view)>;
    static Listener SetListener(Listener listener);
};
