#include "platform/CrashReports.h"

#include "engine/data/Files.h"
#include "tests/Fixture.h"

#include <csignal>
#include <cstdlib>

struct CrashReportsTest : Fixture {};

TEST_F(CrashReportsTest, TheNextStartFindsTheReport) {
    auto fail = [this] {
        CrashReports::Begin(folder, "1.2.3");
        CrashReports::SetUser("77");
        std::abort();
    };
    EXPECT_EXIT(fail(), testing::KilledBySignal(SIGABRT), "");
    auto again = [this] {
        CrashReports::Begin(folder, "1.2.3");
        std::_Exit(Files::Read(folder + "/crash.log").value_or("").starts_with("Orlenta 1.2.3, player 77: aborted (SIGABRT)\n") ? 0 : 1);
    };
    EXPECT_EXIT(again(), testing::ExitedWithCode(0), "");
}
