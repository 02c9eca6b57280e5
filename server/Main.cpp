// orlenta-server --port N --data DIR --content DIR [--secret FILE] [--accounts FILE] [--seasons DIR] [--people DIR] [--folders LIST]
//     [--developers yes]
#include "server/GameServer.h"

#include "engine/core/CrashReports.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <thread>

namespace {

// The secret is read from the file named by --secret, or from the environment. It is never compiled in.
std::optional<GameServerOptions> ReadOptions(std::span<char*> words) {
    GameServerOptions options;
    if (const char* secret = std::getenv("ORLENTA_SERVER_SECRET")) options.secret = secret;
    for (size_t i = 1; i + 1 < words.size(); i += 2) {
        std::string_view name = words[i];
        std::string value = words[i + 1];
        if (name == "--port") options.port = std::atoi(value.c_str());
        else if (name == "--data") options.data = value;
        else if (name == "--content") options.content = value;
        else if (name == "--accounts") options.accounts = value;
        else if (name == "--seasons") options.seasons = value;
        else if (name == "--people") options.people = value;
        else if (name == "--folders") options.folders = value;
        else if (name == "--developers") options.developers = value == "yes";
        else if (name == "--secret") {
            options.secret = Files::Read(value).value_or("");
            while (options.secret.ends_with('\n')) options.secret.pop_back();
        } else return std::nullopt;
    }
    return words.size() % 2 == 1 ? std::optional(options) : std::nullopt;
}

// If a game has only just ended, its server may still be writing the last save there.
bool Claim(const std::string& folder) {
    for (int tries = 0; tries < 30; ++tries) {
        if (Files::LockFolder(folder)) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    return false;
}

}  // namespace

int main(int count, char** words) {
    std::signal(SIGPIPE, SIG_IGN);   // whoever reads the output may end before the server
    auto options = ReadOptions({words, static_cast<size_t>(count)});
    if (!options) {
        std::fputs("orlenta-server --port N --data DIR --content DIR [--secret FILE] [--accounts FILE] [--seasons DIR] "
                   "[--people DIR] [--folders LIST] [--developers yes]\n"
                   "The secret shared with the game is read from --secret FILE or from ORLENTA_SERVER_SECRET.\n", stderr);
        return 2;
    }
    for (const std::string& folder : {options->content, options->seasons, options->people})
        if (!folder.empty() && !Files::Exists(folder)) {
            Log::Error("There is no folder {}", folder);
            return 1;
        }
    options->keepRequests = false;
    if (!options->data.empty()) {
        Files::MakeFolders(options->data);
        if (!Claim(options->data)) {
            Log::Error("Another server already uses {}", options->data);
            return 1;
        }
        CrashReports::Begin(options->data, "orlenta-server");
    }
    // Blocked before there are threads, so that only the wait below takes them.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    GameServer server(*options);
    if (!server.Port()) return 1;
    std::printf("Listening on %s\n", server.Address().c_str());
    std::fflush(stdout);
    int which = 0;
    sigwait(&ends, &which);
}
