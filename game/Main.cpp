// orlenta [--weak] [--headless] [--agree] [--seconds N] [--picture FILE] [--link "game://open?..."]
//
// --weak: fewer pixels and frames, for a machine that is slow or has little memory. --headless: runs without a window for N seconds
// of game time; --picture then saves the last frame. --agree: agrees to the privacy policy, where there is nobody to ask.
#include "engine/Engine.h"
#include "engine/core/CrashReports.h"
#include "engine/core/Device.h"
#include "engine/data/Files.h"
#include "engine/draw/Screen.h"
#include "game/boot/GameMain.h"
#include "game/debug/DebugTools.h"
#include "game/net/PrivacyModel.h"
#include "game/net/ProfileSync.h"
#include "game/ui/windows/UIRoot.h"
#include "platform/DeepLinks.h"

#include <csignal>
#include <fstream>
#include <thread>

int main(int count, char** arguments) {
    EngineOptions options;
    bool agree = false, weak = false;
    float seconds = 0;
    std::string picture, link;
    for (int i = 1; i < count; ++i) {
        std::string_view argument = arguments[i];
        if (argument == "--headless") options.window = false;
        else if (argument == "--agree") agree = true;
        else if (argument == "--weak") weak = true;
        else if (argument == "--seconds" && i + 1 < count) seconds = std::strtof(arguments[++i], nullptr);
        else if (argument == "--picture" && i + 1 < count) picture = arguments[++i];
        else if (argument == "--link" && i + 1 < count) link = arguments[++i];
        else {
            fmt::print(stderr, "orlenta [--weak] [--headless] [--agree] [--seconds N] [--picture FILE] [--link LINK]\n");
            return 2;
        }
    }
    std::signal(SIGPIPE, SIG_IGN);   // a launcher that reads the output may end before the game
    Engine engine(options);
    CrashReports::Begin(Files::DataFolder(), "Orlenta " + options.version);   // before the window, which needs the graphics driver
    if (!Files::LockFolder(Files::DataFolder())) {
        if (DeepLinks::HandOver(link)) return 0;
        fmt::print(stderr, "Orlenta is open already.\n");
        return 1;
    }
    if (options.window && !Screen::Instance().HasWindow()) return 1;   // the log says why
    if (weak) Device::Instance().memory = 1000;          // megabytes, as if it had no more
    GameMain::Start();
    if constexpr (DEVELOPMENT) DebugTools::Start();
    if (!link.empty()) DeepLinks::Instance().Open(link);
    if (agree) PrivacyModel::Instance().SetPrivacyAgreed(true);
    if (options.window) {
        engine.Run();
        ProfileSync::Instance().UploadLast();
        return 0;
    }
    // Without a window the game runs as fast as it can, and ends by itself. Only loading gets real time: files are read by other threads.
    for (int frame = 0; frame < seconds * 60; ++frame) {
        engine.Frame(1 / 60.0f);
        if (UIRoot::Instance().IsLoading()) std::this_thread::sleep_for(std::chrono::milliseconds(16));
    }
    if (!picture.empty()) std::ofstream(picture, std::ios::binary) << Screen::Instance().Picture().Png();
    return 0;
}
