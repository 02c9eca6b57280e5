// Turns texts into letters with widths and pictures. The pictures are drawn when first needed, and kept on pages.
#pragma once

#include "engine/core/Geometry.h"

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class FontFile;
class Page;

// A typeface. Characters that it lacks come from other installed fonts. All lengths are fractions of the font size.
class Font {
public:
    // By its file's name without extension, like "Quicksand-Bold". Null if it isn't installed, which is logged once.
    static Font* Find(const std::string& name);
    static Font& Standard();

    // A Letter is one character, or several that belong together: a word whose characters join, a character with its accents, or an emoji.
    // These are its traits.
    enum Trait : uint16_t {
        Blank = 1, NewLine = 2,                      // a blank takes no room at the end of a line
        BreakBefore = 4, BreakAfter = 8,             // a line may end there ...
        KeepBefore = 16, KeepAfter = 32,             // ... unless the neighbour forbids it
        LeftToRight = 64, RightToLeft = 128, Number = 256,   // none of them: takes its neighbours' direction
        Word = 512,                                  // a caret may stand between its characters
    };
    struct Letter {
        uint16_t glyph;
        uint16_t traits;
        uint16_t characters;                         // how many it stands for
        uint16_t style;                              // for the caller's own use
        float advance;                               // to the next one, kerning included
    };
    // Adds the letters of a text.
    void Shape(std::string_view text, std::vector<Letter>& letters, uint16_t style = 0);

    float CapHeight() const { return capHeight; }
    float LineHeight() const { return lineHeight; }

    struct Picture {
        Page* page = nullptr;                        // null: nothing to see
        Rect area;                                   // as in Sprite
        Rect box;                                    // relative to the pen on the baseline, in pixels with y down
        bool colored = false;                        // keeps its own colours
        bool made = false;
    };
    // The pictures for one size in pixels; valid while one text is drawn.
    struct Pictures {
        float pixelSize;
        int steps;                                   // number of positions that a letter can have within the width of a pixel
        std::vector<Picture> all;                    // by glyph
    };
    Pictures& PicturesFor(float pixelSize);
    const Picture& Get(Pictures& pictures, uint16_t glyph) {
        if (glyph < pictures.all.size() && pictures.all[glyph].made) return pictures.all[glyph];
        return Make(pictures, glyph);
    }
    // The glyph to draw instead in a text that runs from right to left: "(" for ")".
    uint16_t MirrorOf(uint16_t glyph);

    ~Font();

private:
    class Library;                                   // all typefaces of the run
    struct Glyph {
        std::string text;
        FontFile* file;
        float advance;
        uint16_t traits;
    };

    explicit Font(FontFile& first);
    uint16_t Single(char32_t character);             // number of the glyph, made when new
    uint16_t Joined(std::string_view text, FontFile& file, uint16_t traits);
    uint16_t Add(std::string text, FontFile& file, uint16_t traits);
    float Kerning(uint16_t left, uint16_t right);
    const Picture& Make(Pictures& pictures, uint16_t glyph);

    FontFile& first;
    float capHeight, lineHeight;
    std::vector<Glyph> glyphs;
    std::vector<uint16_t> common;                    // glyph + 1 by character; 0: not made yet
    std::unordered_map<char32_t, uint16_t> others;
    std::unordered_map<std::string, uint16_t> joined;
    std::vector<int16_t> kerning;                    // thousandths of the font size, for pairs of the first glyphs
    std::vector<std::unique_ptr<Pictures>> sizes;
    uint32_t pagesSeen = 0;                          // generation of the pages that `sizes` refers to
};
