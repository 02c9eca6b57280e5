#include "engine/ui/TextLines.h"

using LetterSpan = std::span<const Font::Letter>;

// Whether the paragraph runs from right to left: its first word decides.
static bool RunsLeft(LetterSpan letters) {
    for (const Font::Letter& letter : letters) {
        if (letter.traits & (Font::LeftToRight | Font::NewLine)) return false;
        if (letter.traits & Font::RightToLeft) return true;
    }
    return false;
}

// Whether a number and what it counts meet at this blank, as in "50 guests" or "smiles (8)": they stay together if the line can end earlier.
static bool PartsNumber(LetterSpan letters, size_t at) {
    if (at < 2 || !(letters[at - 1].traits & Font::Blank)) return false;
    bool inBrackets = (letters[at].traits & Font::KeepAfter) && at + 1 < letters.size() && (letters[at + 1].traits & Font::Number);
    return inBrackets || (letters[at - 2].traits & Font::Number);
}

void TextLines::Break(Font& font, LetterSpan letters, float room) {
    lines.clear();
    placed.clear();
    cut = parted = false;
    if (letters.empty()) return;
    bool mixed = std::any_of(letters.begin(), letters.end(), [](auto& letter) { return letter.traits & Font::RightToLeft; });
    bool runsLeft = mixed && RunsLeft(letters);

    size_t begin = 0;                // of the line
    size_t fitting = 0, better = 0;  // the last places where a line can end, and where it parts no number from what it counts
    int character = 0;               // number of the line's first character
    float width = 0;
    auto end = [&](size_t at) {
        Add(font, letters.subspan(begin, at - begin), character, mixed, runsLeft);
        for (size_t i = begin; i < at; ++i) character += letters[i].characters;
        begin = at;
        width = 0;
    };
    for (size_t i = 0; i < letters.size(); ++i) {
        const Font::Letter& letter = letters[i];
        if (letter.traits & Font::NewLine) {
            end(i);
            character += letter.characters;
            begin = i + 1;
            if (mixed) runsLeft = RunsLeft(letters.subspan(begin));
            continue;
        }
        if (i > begin) {
            uint16_t before = letters[i - 1].traits;
            bool may = (before & Font::BreakAfter) || (letter.traits & Font::BreakBefore);
            bool keep = (letter.traits & Font::KeepBefore) || (before & Font::KeepAfter) || (letter.traits & Font::Blank);
            if (may && !keep) {
                fitting = i;
                if (!PartsNumber(letters, i)) better = i;
            }
        }
        bool blank = letter.traits & Font::Blank;
        while (!blank && i > begin && width + letter.advance > room) {   // again if a word is longer than the next line, too
            size_t last = better > begin ? better : fitting;
            cut |= last <= begin;
            parted |= last > begin && last != better;
            end(last > begin ? last : i);
            for (size_t k = begin; k < i; ++k) width += letters[k].advance;
        }
        width += letter.advance;
    }
    end(letters.size());
}

void TextLines::Add(Font& font, LetterSpan line, int character, bool mixed, bool rightToLeft) {
    size_t seen = line.size();
    while (seen > 0 && (line[seen - 1].traits & Font::Blank)) --seen;
    line = line.first(seen);
    int begin = static_cast<int>(placed.size());
    float x = 0;
    if (!mixed) {
        for (const Font::Letter& letter : line) {
            placed.push_back({x, letter.glyph, letter.style, character});
            character += letter.characters;
            x += letter.advance;
        }
    } else {
        FindOrder(line, rightToLeft);
        std::vector<int> characters;
        for (const Font::Letter& letter : line) {
            characters.push_back(character);
            character += letter.characters;
        }
        for (int i : order) {
            const Font::Letter& letter = line[i];
            placed.push_back({x, levels[i] % 2 ? font.MirrorOf(letter.glyph) : letter.glyph, letter.style, characters[i]});
            x += letter.advance;
        }
    }
    lines.push_back({begin, static_cast<int>(placed.size()), x});
}

// Words keep their direction; signs and blanks take that of the words on both sides if these agree, else that of the paragraph;
// numbers always run from left to right.
void TextLines::FindOrder(LetterSpan line, bool rightToLeft) {
    int count = static_cast<int>(line.size());
    auto left = static_cast<uint8_t>(rightToLeft ? 2 : 0);   // level of what runs from left to right
    constexpr uint8_t open = 255;
    levels.assign(line.size(), open);
    bool against = rightToLeft;                              // whether the last word runs from right to left
    std::vector<bool> context(line.size());
    for (int i = 0; i < count; ++i) {
        uint16_t traits = line[i].traits;
        if (traits & (Font::RightToLeft | Font::LeftToRight)) {
            against = traits & Font::RightToLeft;
            levels[i] = against ? 1 : left;
        } else if (traits & Font::Number) {
            levels[i] = against ? 2 : left;
        }
        context[i] = against;
    }
    for (int i = 0; i < count;) {
        if (levels[i] != open) {
            ++i;
            continue;
        }
        int end = i;
        while (end < count && levels[end] == open) ++end;
        bool before = i > 0 ? context[i - 1] : rightToLeft;
        bool after = end < count ? context[end] : rightToLeft;
        uint8_t level = before == after ? (before ? uint8_t{1} : left) : static_cast<uint8_t>(rightToLeft);
        // "3.50" and "10:30" are one number.
        bool inside = end == i + 1 && i > 0 && end < count && !(line[i].traits & Font::Blank);
        if (inside && (line[i - 1].traits & line[end].traits & Font::Number)) level = levels[i - 1];
        while (i < end) levels[i++] = level;
    }
    order.resize(line.size());
    for (int i = 0; i < count; ++i) order[i] = i;
    for (uint8_t level = 2; level > 0; --level)
        for (int i = 0; i < count;) {
            int end = i;
            while (end < count && levels[end] >= level) ++end;
            std::reverse(order.begin() + i, order.begin() + end);
            i = std::max(end, i + 1);
        }
}

float TextLines::Width() const {
    float widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.width);
    return widest;
}
