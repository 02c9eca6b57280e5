// Subtitles in SubRip format: a number, "00:00:01,000 --> 00:00:06,500", lines of text, an empty line.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct SubtitleBlock {
    int Index = 0;
    double From = 0, To = 0;   // seconds
    std::string Text;

    double Length() const { return To - From; }
    static const SubtitleBlock Blank;   // what is shown while no other is due
};

class CGSubtitleParser {
public:
    explicit CGSubtitleParser(std::string_view file) : subtitles(Load(file)) {}

    static std::vector<SubtitleBlock> Load(std::string_view file);
    // Call it with rising times, in small steps: each call moves on by one block at most. Null after the last block.
    const SubtitleBlock* GetForTime(double seconds);

private:
    std::vector<SubtitleBlock> subtitles;
    size_t next = 0;
};
