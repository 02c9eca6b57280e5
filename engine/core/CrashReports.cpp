#include "engine/core/CrashReports.h"

#include "engine/core/Log.h"
#include "engine/core/Signal.h"

#include <atomic>
#include <climits>
#include <csignal>
#include <exception>
#include <execinfo.h>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace {

// Everything that the signal handler needs is prepared here, since it may run at any moment and can only reach globals.
struct {
    char path[PATH_MAX], program[64], user[48];
    char notes[8][160];                              // the oldest is replaced by the next one
    std::atomic<unsigned> noted;                     // how many there have been
    alignas(16) char stack[64 << 10];                // for the handler, as the program's own stack may have overflowed
} report;

template <size_t Size>
void Keep(char (&place)[Size], std::string_view text) {
    place[text.copy(place, Size - 1)] = 0;
}

void Write(int file, std::initializer_list<std::string_view> texts) {
    for (std::string_view text : texts) [[maybe_unused]] ssize_t written = write(file, text.data(), text.size());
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
        Write(file, {report.program, report.user, ": ", NameOf(signal), "\n"});
        constexpr unsigned most = std::size(report.notes);
        unsigned end = report.noted;
        for (unsigned i = end > most ? end - most : 0; i < end; ++i) Write(file, {"- ", report.notes[i % most], "\n"});
        void* places[64];
        int count = backtrace(places, std::size(places));
        // After this function, the system's and the place of the fault come callers, each with the place where it would go on. The call
        // itself, often on another line, ends one byte before.
        for (int i = 3; i < count; ++i) places[i] = static_cast<char*>(places[i]) - 1;
        backtrace_symbols_fd(places, count, file);
        close(file);
    }
    raise(signal);                                   // ends the program in the usual way, as the handler has been removed
}

}  // namespace

void CrashReports::Begin(const std::string& folder, const std::string& program) {
    std::string last = folder + "/crash.log", fresh = folder + "/crash.new";
    std::error_code none;
    std::filesystem::rename(fresh, last, none);
    if (!none) Log::Warning("The last run crashed: see {}", last);

    Keep(report.path, fresh);
    Keep(report.program, program);
    void* first;
    backtrace(&first, 1);                            // loads its library now rather than in the handler
    stack_t stack{.ss_sp = report.stack, .ss_flags = 0, .ss_size = sizeof report.stack};
    sigaltstack(&stack, nullptr);
    struct sigaction action {};
    action.sa_handler = OnSignal;
    action.sa_flags = static_cast<int>(SA_ONSTACK | SA_RESETHAND | SA_NODEFER);
    for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
    std::set_terminate([] {
        if (std::current_exception()) LogHandlerError("uncaught");
        std::abort();
    });
}

void CrashReports::SetUser(const std::string& id) { Keep(report.user, ", player " + id); }

void CrashReports::Note(std::string_view what) { Keep(report.notes[report.noted++ % std::size(report.notes)], what); }
