// One installed font file, which measures and draws short texts. Font decides which file to use for which character.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/draw/Pixels.h"

#include <SDL_ttf.h>

#include <memory>
#include <string>

class FontFile {
public:
    // `name` is the file's, without folder and extension: "Quicksand-Bold". Null if it isn't installed. `script` is the four-letter
    // code of a script whose characters join ("Arab").
    static std::unique_ptr<FontFile> Open(const std::string& name, const char* script = nullptr, bool rightToLeft = false);
    FontFile() = default;                // has no letters and draws nothing
    FontFile(const FontFile&) = delete;
    ~FontFile();

    bool Has(char32_t character) const;
    bool Colored() const { return colored; }

    // Lengths are fractions of the font size.
    float Width(const std::string& text) const;
    float CapHeight() const { return capHeight; }
    float LineHeight() const { return lineHeight; }

    // Draws the text in white, or in its own colours. There are `steps` columns for each pixel, and each column shows what a whole
    // pixel at that position would show. So letters can be placed at fractions of a pixel and stay sharp.
    struct Drawing {
        Pixels pixels;
        Vec2 place;          // of the upper left corner, relative to the pen on the baseline, in pixels with y down
    };
    Drawing Draw(const std::string& text, float pixelSize, int steps);

private:
    Drawing DrawColored(const std::string& text, float pixelSize);

    TTF_Font* measuringFont = nullptr;   // at one large size
    TTF_Font* drawingFont = nullptr;     // at the size drawn last
    float drawnSize = 0;
    int drawnSteps = 0;
    float capHeight = 0.7f, lineHeight = 1.25f;
    bool colored = false;                 // has colour pictures, all of one size
};
