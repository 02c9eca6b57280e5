#include "platform/LocalNotifications.h"

#include "engine/core/Clock.h"
#include "engine/core/EngineOptions.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "platform/Away.h"

#include <fmt/chrono.h>

#include <fcntl.h>
#include <filesystem>
#include <future>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

constexpr const char* answerKey = "Notifications";   // 1: the player wants notifications
constexpr const char *timers = "/usr/bin/systemd-run", *units = "/usr/bin/systemctl", *bus = "/usr/bin/busctl";

// Starts programs without a shell and without waiting, as the game may be ending or the player may have just come back. Commands that stop
// timers run after all earlier commands have ended; a thread waits for that.
class Starter {
public:
    ~Starter() {
        if (last.valid()) last.wait_for(std::chrono::seconds(2));   // or an old timer could go off as well as the new one
    }

    void Start(const std::vector<std::string>& command) {
        if (command[0] != units) {
            std::erase_if(children, [](pid_t child) { return waitpid(child, nullptr, WNOHANG) != 0; });
            if (pid_t child = Spawn(command)) children.push_back(child);
            return;
        }
        std::promise<void> done;
        std::shared_future<void> before = std::exchange(last, done.get_future().share());
        std::thread([before, command, started = std::exchange(children, {}), done = std::move(done)]() mutable {
            if (before.valid()) before.wait();
            for (pid_t child : started) waitpid(child, nullptr, 0);
            if (pid_t child = Spawn(command)) waitpid(child, nullptr, 0);
            done.set_value();
        }).detach();
    }

private:
    static pid_t Spawn(const std::vector<std::string>& command) {
        std::vector<char*> words;
        for (const std::string& word : command) words.push_back(const_cast<char*>(word.c_str()));
        words.push_back(nullptr);
        posix_spawn_file_actions_t quiet;                // hides the error if a timer has gone off and can't be stopped any more
        posix_spawn_file_actions_init(&quiet);
        posix_spawn_file_actions_addopen(&quiet, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
        pid_t child = 0;
        if (posix_spawn(&child, words[0], &quiet, nullptr, words.data(), environ) != 0) child = 0;
        posix_spawn_file_actions_destroy(&quiet);
        return child;
    }

    std::vector<pid_t> children;                     // started, and not known to have ended
    std::shared_future<void> last;                   // the last command that stops timers
};

bool HasSession() {
    const char* session = std::getenv("XDG_RUNTIME_DIR");
    if (!session || !std::getenv("DBUS_SESSION_BUS_ADDRESS")) return false;
    auto exists = [](const std::string& path) {
        std::error_code ignored;
        return std::filesystem::exists(path, ignored);
    };
    return std::ranges::all_of(std::array<std::string, 4>{timers, units, bus, std::string(session) + "/systemd/private"}, exists);
}

// Escapes what the timer or the desktop would interpret.
std::string EscapeText(const std::string& text, bool markup) {
    std::string plain;
    for (char letter : text) {
        if (letter == '$') plain += "$$";
        else if (markup && letter == '&') plain += "&amp;";
        else if (markup && letter == '<') plain += "&lt;";
        else plain += letter;
    }
    return plain;
}

class SessionTimers : public LocalNotifications {
public:
    explicit SessionTimers(Launch launch) : launch(std::move(launch)) {}

    bool Enabled() override { return launch && Preferences::Instance().GetInt(answerKey) == 1; }

    void Ask(const std::string& text) override {
        if (!launch || HasAnswered()) return;
        Away::Instance().Leave({.Title = "UI_Away_Notify", .Choices = {"UI_Away_NotifyYes"}, .Text = text},
                               [](const AwayResult& result) { Preferences::Instance().SetInt(answerKey, result.choice == 0); });
    }
    bool HasAnswered() override { return launch && Preferences::Instance().Has(answerKey); }
    void SetEnabled(bool wanted) override { Preferences::Instance().SetInt(answerKey, wanted); }

    void Schedule(const LocalNotification& wanted) override {
        Cancel({wanted.id});
        if (!Enabled() || wanted.seconds <= 0) return;
        int64_t at = Clock::Instance().UtcNow() / 1000 + wanted.seconds;
        // A name of its own: the timer that this one replaces is stopped a little later, and may be due in the same second.
        std::string unit = fmt::format("orlenta-{}-{}-{}", wanted.id, Clock::Instance().UtcNow(), ++count);
        // The timers may use another bus than the player's desktop.
        std::vector<std::string> command{timers, "--user", "--quiet", "--collect", "--setenv=DBUS_SESSION_BUS_ADDRESS", "--unit=" + unit,
                                         // Not after the game or the player's data was deleted.
                                         "--property=ConditionPathExists=" + Files::ContentFolder(),
                                         "--property=ConditionPathExists=" + std::filesystem::absolute(Files::DataFolder()).string(),
                                         fmt::format("--on-calendar={:%Y-%m-%d %H:%M:%S} UTC", fmt::gmtime(static_cast<time_t>(at))),
                                         bus, "--user", "--", "call", "org.freedesktop.Notifications", "/org/freedesktop/Notifications",
                                         "org.freedesktop.Notifications", "Notify", "susssasa{sv}i", "Orlenta", "0", "",
                                         EscapeText(wanted.title, false), EscapeText(wanted.message, true), "0"};
        std::vector<std::string> sound{"1", "sound-name", "s", "message-new-instant"};
        if (!wanted.sound) sound = {"0"};
        command.insert(command.end(), sound.begin(), sound.end());
        command.push_back("-1");
        launch(command);
        Preferences::Instance().SetText(KeyOf(wanted.id), unit);
    }

    void Cancel(const std::vector<int>& ids) override {
        std::vector<std::string> stop{units, "--user", "--quiet", "stop"};
        size_t words = stop.size();
        for (int id : ids) {
            std::string unit = Preferences::Instance().GetText(KeyOf(id));
            if (unit.empty()) continue;
            Preferences::Instance().Delete(KeyOf(id));
            stop.push_back(unit + ".timer");
        }
        if (launch && stop.size() > words) launch(stop);
    }

private:
    static std::string KeyOf(int id) { return fmt::format("Notification{}", id); }

    Launch launch;
    int count = 0;                                   // of the timers of this run
};

}  // namespace

std::unique_ptr<LocalNotifications> LocalNotifications::WithTimers(Launch launch) { return std::make_unique<SessionTimers>(std::move(launch)); }

std::unique_ptr<LocalNotifications> LocalNotifications::Desktop() {
    if (!EngineOptions::Current().window || !HasSession()) return WithTimers({});
    return WithTimers([starter = std::make_shared<Starter>()](const std::vector<std::string>& command) { starter->Start(command); });
}
