#include "engine/core/Log.h"

#include "engine/core/CrashReports.h"

#include <cstdio>
#include <mutex>

namespace {

struct Output {
    std::mutex lock;
    Log::Listener listener;
    bool enabled = true;
};

Output& TheOutput() {
    static auto* output = new Output;  // never destroyed: some lines are still written while the program exits
    return *output;
}

}  // namespace

void Log::Write(LogLevel level, std::string_view line) {
    Output& output = TheOutput();
    std::lock_guard guard(output.lock);
    if (!output.enabled) return;
    if (level != LogLevel::Info) CrashReports::Note(line);
    if (output.listener) {
        output.listener(level, line);
        return;
    }
    static constexpr const char* names[] = {"", "warning: ", "error: "};
    std::string text = fmt::format("{}{}\n", names[static_cast<int>(level)], line);
    std::fputs(text.c_str(), stderr);   // not fmt::print, which throws when the disk is full or the terminal closed
}

void Log::SetEnabled(bool on) {
    Output& output = TheOutput();
    std::lock_guard guard(output.lock);
    output.enabled = on;
}

Log::Listener Log::SetListener(Listener listener) {
    Output& output = TheOutput();
    std::lock_guard guard(output.lock);
    return std::exchange(output.listener, std::move(listener));
}
