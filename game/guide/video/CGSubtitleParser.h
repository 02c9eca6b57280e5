// Subtitles in the SubRip layout: a number, "00:00:01,000 --> 00:00:06,500", lines of text, an empty line.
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
    static const SubtitleBlock Blank;   // what is shown between two others
};

class CGSubtitleParser {
public:
    explicit CGSubtitleParser(std::string_view file) : m_Subtitles(Load(file)) {}

    static std::vector<SubtitleBlock> Load(std::string_view file);
    // For times that rise; at most one block that is over is passed in each call. Null after the last one.
    const SubtitleBlock* GetForTime(double seconds);

private:
    std::vector<SubtitleBlock> m_Subtitles;
    size_t next = 0;
};
