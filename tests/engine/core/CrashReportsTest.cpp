#include "engine/core/CrashReports.h"

#include "engine/data/Files.h"
#include "tests/Fixture.h"

#include <csignal>
#include <cstdlib>
#include <thread>

struct CrashReportsTest : Fixture {};

TEST_F(CrashReportsTest, TheNextStartFindsTheReport) {
    const std::string deep = folder + "/" + std::string(250, 'a') + "/" + std::string(250, 'b');
    Files::MakeFolders(deep);
    auto fail = [&deep] {
        CrashReports::Begin(deep, "Orlenta 1.2.3");
        CrashReports::SetUser("77");
        std::thread([] { throw std::runtime_error("no salt"); }).join();
    };
    EXPECT_EXIT(fail(), testing::KilledBySignal(SIGABRT), "");
    auto again = [&deep] {
        CrashReports::Begin(deep, "Orlenta 1.2.3");
        std::string report = Files::Read(deep + "/crash.log").value_or("");
        bool named = report.starts_with("Orlenta 1.2.3, player 77: aborted (SIGABRT)\n");
        std::_Exit(named && report.find("\n- uncaught: no salt\n") != std::string::npos ? 0 : 1);
    };
    EXPECT_EXIT(again(), testing::ExitedWithCode(0), "");
}
