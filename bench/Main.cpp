// bench [part of a name]: prints one line for each figure: name, value, budget. Ends with 1 when one is over its budget.
#include "bench/Bench.h"

#include <fmt/format.h>

#include <map>
#include <string>

static std::map<std::string, double>& Budgets() {
    static std::map<std::string, double> budgets;
    return budgets;
}

Bench::Bench(const char* name, double budget, void (*run)(benchmark::State&)) {
    Budgets()[name] = budget;
    // The median of several runs: one that was disturbed says nothing.
    benchmark::RegisterBenchmark(name, run)->Unit(benchmark::kMillisecond)->MinTime(0.05)->Repetitions(5)->ReportAggregatesOnly()->UseRealTime();
}

namespace {

class Lines : public benchmark::BenchmarkReporter {
public:
    bool within = true;
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.error_occurred) {
                fmt::print("{:<64} {}\n", run.run_name.function_name, run.error_message);
                within = false;
            }
            if (run.aggregate_name != "median") continue;
            double value = run.GetAdjustedRealTime(), budget = Budgets()[run.run_name.function_name];
            within = within && value <= budget;
            fmt::print("{:<64} {:>9.4f} ms   budget {:>7} ms{}\n", run.run_name.function_name, value, budget, value > budget ? "   OVER" : "");
            std::fflush(stdout);
        }
    }
};

}  // namespace

int main(int count, char** arguments) {
    Lines lines;
    benchmark::RunSpecifiedBenchmarks(&lines, count > 1 ? arguments[1] : ".*");
    return lines.within ? 0 : 1;
}
