// What is wrong with the source. Each fault is one line "file:line: what"; with any of them nothing is packed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

// Where something was written.
struct Place {
    std::string file;   // as seen from the source's root
    int line = 1;
};

class Faults {
public:
    void Add(const Place& place, std::string_view what);
    void Add(std::string line);   // with its place
    // A problem that JsonDocument reported: it knows line and column itself.
    void AddJson(const std::string& file, std::string_view problem);

    bool None() const { return lines.empty(); }
    const std::vector<std::string>& Lines() const { return lines; }

private:
    std::vector<std::string> lines;
};
