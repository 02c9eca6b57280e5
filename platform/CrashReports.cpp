#include "platform/CrashReports.h"

#include "engine/core/Log.h"

#include <array>
#include <csignal>
#include <execinfo.h>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace {

// Everything that the signal handler needs is prepared here, since it may run at any moment and can only reach globals.
struct {
    char path[512], version[64], user[32];
    alignas(16) char stack[64 << 10];                // for the handler, as the program's own stack may have overflowed
} report;

template <size_t Size>
void Keep(char (&place)[Size], const std::string& text) {
    place[text.copy(place, Size - 1)] = 0;
}

void Write(int file, const char* text) {
    size_t length = 0;
    while (text[length]) ++length;
    [[maybe_unused]] ssize_t written = write(file, text, length);
}

const char* NameOf(int signal) {
    switch (signal) {
        case SIGSEGV: return "segmentation fault (SIGSEGV)";
        case SIGBUS: return "bus error (SIGBUS)";
        case SIGFPE: return "arithmetic error, such as a division by 0 (SIGFPE)";
        case SIGILL: return "illegal instruction (SIGILL)";
        default: return "aborted (SIGABRT)";
    }
}

void OnSignal(int signal) {
    int file = open(report.path, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file >= 0) {
        for (const char* text : {"Orlenta ", static_cast<const char*>(report.version), ", player ",
                                 static_cast<const char*>(report.user), ": ", NameOf(signal), "\n"})
            Write(file, text);
        void* places[64];
        backtrace_symbols_fd(places, backtrace(places, std::size(places)), file);
        close(file);
    }
    raise(signal);                                   // ends the program in the usual way, as the handler has been removed
}

}  // namespace

void CrashReports::Begin(const std::string& folder, const std::string& version) {
    std::string last = folder + "/crash.log", fresh = folder + "/crash.new";
    std::error_code none;
    std::filesystem::rename(fresh, last, none);
    if (!none) Log::Warning("The last run crashed: see {}", last);

    Keep(report.path, fresh);
    Keep(report.version, version);
    SetUser("unknown");
    void* first;
    backtrace(&first, 1);                            // loads its library now rather than in the handler
    stack_t stack{.ss_sp = report.stack, .ss_flags = 0, .ss_size = sizeof report.stack};
    sigaltstack(&stack, nullptr);
    struct sigaction action {};
    action.sa_handler = OnSignal;
    action.sa_flags = static_cast<int>(SA_ONSTACK | SA_RESETHAND | SA_NODEFER);
    for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
}

void CrashReports::SetUser(const std::string& id) { Keep(report.user, id); }
