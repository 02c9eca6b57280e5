#include "tools/pack/Faults.h"

#include <charconv>

void Faults::Add(const Place& place, std::string_view what) { Add(fmt::format("{}:{}: {}", place.file, place.line, what)); }

void Faults::Add(std::string line) {
    // Files used in several places are read more than once.
    if (std::ranges::find(lines, line) == lines.end()) lines.push_back(std::move(line));
}

void Faults::AddJson(const std::string& file, std::string_view problem) {
    constexpr std::string_view start = "line ";   // "line 3, column 7: syntax error"
    int line = 1;
    if (problem.starts_with(start)) {
        problem.remove_prefix(start.size());
        std::from_chars(problem.data(), problem.data() + problem.size(), line);
        problem.remove_prefix(std::min(problem.find(", ") + 2, problem.size()));
    }
    Add({file, line}, problem);
}
