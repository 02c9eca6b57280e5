// Faults in the source, each as one line "file:line: what". If there are any, nothing is packed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

// A place in the source.
struct Place {
    std::string file;   // relative to the source's root
    int line = 1;
};

class Faults {
public:
    void Add(const Place& place, std::string_view what);
    void Add(std::string line);   // `line` includes the place
    // A problem reported by JsonDocument, which gives line and column itself.
    void AddJson(const std::string& file, std::string_view problem);

    bool None() const { return lines.empty(); }
    const std::vector<std::string>& Lines() const { return lines; }

private:
    std::vector<std::string> lines;
};
