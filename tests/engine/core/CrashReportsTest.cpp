/*
 * Kills one child process with an uncaught exception, then has a second one start in the same
 * folder and print the report it finds there; only the disk links the two.
 */
#include "engine/core/CrashReports.h"

#include "engine/data/Files.h"
#include "tests/Fixture.h"

#include <csignal>
#include <cstdlib>
#include <iostream>
#include <thread>

using testing::AllOf, testing::HasSubstr;

struct CrashReportsTest : Fixture {};

TEST_F(CrashReportsTest, TheNextStartFindsTheReport) {
    // Two folder names of 250 characters each give the report a path of over 500.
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
        std::cerr << Files::Read(deep + "/crash.log").value_or("there is no report");
        std::_Exit(0);
    };
    EXPECT_EXIT(again(), testing::ExitedWithCode(0),
                AllOf(HasSubstr("Orlenta 1.2.3, player 77: aborted (SIGABRT)\n"), HasSubstr("\n- uncaught: no salt\n")));
}
