// bench [part of a name]: prints one line for each figure: name, best value, budget. Only without an argument, memory is measured, too.
// Exits with 1 if any figure is over its budget, or cannot be taken.
#include "bench/Bench.h"

#include <fmt/format.h>

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <map>

static std::map<std::string, double>& Budgets() {
    static std::map<std::string, double> budgets;
    return budgets;
}

Bench::Bench(const char* name, double budget, void (*run)(benchmark::State&)) {
    Budgets()[name] = budget;
    // The best of several runs: on a shared machine, other programs can double the time.
    auto best = [](const std::vector<double>& runs) { return *std::min_element(runs.begin(), runs.end()); };
    auto* bench = benchmark::RegisterBenchmark(name, run);
    bench->Unit(benchmark::kMillisecond)->MinTime(0.03)->Repetitions(12)->UseRealTime();
    bench->ComputeStatistics("best", best)->ReportAggregatesOnly();
}

const std::string& BenchFolder() {
    static const struct Made {
        Made() { mkdtemp(path.data()); }
        ~Made() { std::filesystem::remove_all(path); }
        std::string path = (std::filesystem::temp_directory_path() / "orlenta-bench-XXXXXX").string();
    } made;
    return made.path;
}

namespace {

class LineReporter : public benchmark::BenchmarkReporter {
public:
    bool within = true;
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.error_occurred) {
                fmt::print("{:<64} {}\n", run.run_name.function_name, run.error_message);
                within = false;
            }
            if (run.aggregate_name != "best") continue;
            double value = run.GetAdjustedRealTime(), budget = Budgets()[run.run_name.function_name];
            within = within && value <= budget;
            fmt::print("{:<64} {:>9.4f} ms   budget {:>7} ms{}\n", run.run_name.function_name, value, budget, value > budget ? "   OVER" : "");
            std::fflush(stdout);
        }
    }
};

// Each in a process of its own, as none frees all the memory that it has used.
bool MeasureMemory() {
    bool within = true;
    for (const MemoryBench& each : MemoryBenches()) {
        std::fflush(stdout);
        pid_t child = fork();
        if (child == 0) {
            double used = each.run();
            fmt::print("{:<64} {:>9.0f} MB   budget {:>7} MB{}\n", each.name, used, each.budget, used > each.budget ? "   OVER" : "");
            std::fflush(stdout);
            _exit(used > each.budget);
        }
        int status = 0;
        waitpid(child, &status, 0);
        within = within && status == 0;
    }
    return within;
}

}  // namespace

int main(int count, char** arguments) {
    LineReporter reporter;
    BenchFolder();   // made here first, so that this process deletes it and not a child
    if (count < 2) reporter.within = MeasureMemory();
    benchmark::RunSpecifiedBenchmarks(&reporter, count > 1 ? arguments[1] : ".*");
    return reporter.within ? 0 : 1;
}
