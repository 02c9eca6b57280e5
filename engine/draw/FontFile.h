// One type file of the machine, as a maker of measures and pictures for short texts. Font decides which file draws what.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/draw/Pixels.h"

#include <memory>
#include <string>

struct _TTF_Font;

class FontFile {
public:
    // `name` is the file's, without folder and extension: "Quicksand-Bold". None when the machine has no such file. `script`
    // is its four letters for texts whose characters join ("Arab").
    static std::unique_ptr<FontFile> Open(const std::string& name, const char* script = nullptr, bool rightToLeft = false);
    FontFile() = default;                // has no letters and draws nothing
    FontFile(const FontFile&) = delete;
    ~FontFile();

    bool Has(char32_t character) const;
    bool Colored() const { return colored; }

    // Lengths are parts of the font size.
    float Width(const std::string& text) const;
    float CapHeight() const { return capHeight; }
    float LineHeight() const { return lineHeight; }

    // The text in white, or in its own colours. Each pixel's width is covered by `steps` columns, and every column holds what a
    // whole pixel there would show: whichever of them is picked, letters can stand at fractions of a pixel and stay sharp.
    struct Drawing {
        Pixels pixels;
        Vec2 place;          // from the pen on the baseline to the upper left corner, in pixels with y down
    };
    Drawing Draw(const std::string& text, float pixelSize, int steps);

private:
    Drawing DrawColored(const std::string& text, float pixelSize);

    _TTF_Font* measures = nullptr;       // at one large size
    _TTF_Font* drawings = nullptr;       // at the size drawn last
    float drawnSize = 0;
    int drawnSteps = 0;
    float capHeight = 0.7f, lineHeight = 1.25f;
    bool colored = false;                // pictures of one size only
};
