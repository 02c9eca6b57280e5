// Breaks letters into lines, each in the order in which it is seen. Lengths are fractions of the font size.
#pragma once

#include "engine/draw/Font.h"

#include <span>

class TextLines {
public:
    struct Placed {
        float x;                 // from the line's left edge
        uint16_t glyph, style;
        int character;           // index of its first character in the text
    };
    struct Line {
        int begin, end;          // indices in Letters()
        float width;             // without blanks at its end
    };

    // Lines end at line breaks, and before they get wider than `room`; words that are too long are broken anywhere.
    void Break(Font& font, std::span<const Font::Letter> letters, float room);

    const std::vector<Line>& Lines() const { return lines; }
    const std::vector<Placed>& Letters() const { return placed; }
    float Width() const;         // of the widest line
    bool HasCutWord() const { return cut; }   // a word was too long for a line
    bool HasPartedNumber() const { return parted; }   // as were a number and what it counts

private:
    void Add(Font& font, std::span<const Font::Letter> letters, int character, bool mixed, bool rightToLeft);
    void FindOrder(std::span<const Font::Letter> line, bool rightToLeft);

    bool cut = false, parted = false;
    std::vector<Line> lines;
    std::vector<Placed> placed;
    std::vector<uint8_t> levels;     // even: from left to right, odd: from right to left
    std::vector<int> order;
};
