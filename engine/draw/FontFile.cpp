#include "engine/draw/FontFile.h"

#include "engine/core/PerRun.h"
#include "engine/data/Utf8.h"

#include <cstdlib>
#include <filesystem>

namespace {

constexpr int unit = 1000;             // font size in pixels at which letters are measured
constexpr float coloredHeight = 1.12f; // height of a colour picture, in font sizes

// The paths of all installed font files, by name.
class FontFolders : public Service<FontFolders> {
public:
    FontFolders() {
        auto home = [](const char* folder) { return std::string(std::getenv("HOME") ? std::getenv("HOME") : "/nowhere") + folder; };
        const std::string folders[] = {home("/.fonts"), home("/.local/share/fonts"), "/usr/local/share/fonts", "/usr/share/fonts"};
        for (const std::string& folder : folders) {
            std::error_code missing;
            constexpr auto skip = std::filesystem::directory_options::skip_permission_denied;
            std::filesystem::recursive_directory_iterator files(folder, skip, missing), end;
            while (!missing && files != end) {
                const std::filesystem::path& path = files->path();
                std::string kind = path.extension();
                if (kind == ".ttf" || kind == ".otf" || kind == ".ttc") paths.try_emplace(path.stem(), path);
                files.increment(missing);
            }
        }
    }

    std::string Find(const std::string& name) const {
        auto found = paths.find(name);
        return found == paths.end() ? "" : found->second;
    }

private:
    std::unordered_map<std::string, std::string> paths;
};

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface Render(TTF_Font* font, const std::string& text) {
    return {TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255}), SDL_FreeSurface};
}

uint32_t At(const SDL_Surface& surface, int x, int y) {
    return reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(surface.pixels) + static_cast<ptrdiff_t>(y) * surface.pitch)[x];
}

// With blanks on both sides, letters that reach beyond their width aren't cut off, and the pen's position is known.
std::string Padded(const std::string& text) { return " " + text + " "; }

}  // namespace

std::unique_ptr<FontFile> FontFile::Open(const std::string& name, const char* script, bool rightToLeft) {
    static const bool ready = TTF_Init() == 0;   // never closed, since font files outlive everything that could do so
    std::string path = FontFolders::Instance().Find(name);
    // The letters of East Asia can also come from two far smaller fonts, which have none in bold.
    bool thin = name == "DroidSansFallbackFull";
    if (path.empty() && name == "NotoSansCJK-Bold") {
        path = FontFolders::Instance().Find("wqy-microhei");
        thin = true;
    }
    if (path.empty() || !ready) return nullptr;
    auto file = std::make_unique<FontFile>();
    file->measuringFont = TTF_OpenFont(path.c_str(), unit);
    file->drawingFont = TTF_OpenFont(path.c_str(), 20);
    if (!file->measuringFont || !file->drawingFont) return nullptr;
    for (TTF_Font* font : {file->measuringFont, file->drawingFont}) {
        if (thin) TTF_SetFontStyle(font, TTF_STYLE_BOLD);
        if (script) TTF_SetFontScriptName(font, script);
        if (rightToLeft) TTF_SetFontDirection(font, TTF_DIRECTION_RTL);
    }
    TTF_SetFontHinting(file->measuringFont, TTF_HINTING_NONE);
    TTF_SetFontHinting(file->drawingFont, TTF_HINTING_LIGHT);   // heights on whole pixels, widths as designed
    file->colored = TTF_FontHeight(file->measuringFont) < unit / 2;
    if (file->colored) return file;
    int top = 0;
    TTF_GlyphMetrics32(file->measuringFont, 'H', nullptr, nullptr, nullptr, &top, nullptr);
    if (top > 0) file->capHeight = static_cast<float>(top) / unit;
    file->lineHeight = static_cast<float>(TTF_FontLineSkip(file->measuringFont)) / unit;
    return file;
}

FontFile::~FontFile() {
    if (measuringFont) TTF_CloseFont(measuringFont);
    if (drawingFont) TTF_CloseFont(drawingFont);
}

bool FontFile::Has(char32_t character) const { return measuringFont && TTF_GlyphIsProvided32(measuringFont, character) != 0; }

float FontFile::Width(const std::string& text) const {
    if (!measuringFont) return 0;
    int width = 0, height = 0;
    if (colored) {
        TTF_SizeUTF8(measuringFont, text.c_str(), &width, &height);
        return height > 0 ? static_cast<float>(width) / static_cast<float>(height) * coloredHeight : 0;
    }
    int blanks = 0;
    TTF_SizeUTF8(measuringFont, Padded(text).c_str(), &width, &height);
    TTF_SizeUTF8(measuringFont, "  ", &blanks, &height);
    return static_cast<float>(width - blanks) / unit;
}

FontFile::Drawing FontFile::Draw(const std::string& text, float pixelSize, int steps) {
    if (!drawingFont) return {};
    if (colored) return DrawColored(text, pixelSize);
    if (drawnSize != pixelSize || drawnSteps != steps) {
        // Font sizes must be whole points, so the exact size and the finer columns are set by the resolution.
        TTF_SetFontSizeDPI(drawingFont, 1, static_cast<unsigned>(std::lround(72 * pixelSize * static_cast<float>(steps))),
                           static_cast<unsigned>(std::lround(72 * pixelSize)));
        drawnSize = pixelSize;
        drawnSteps = steps;
    }
    Surface surface = Render(drawingFont, Padded(text));
    if (!surface) return {};

    int pen = 0, top = 0;
    size_t first = 0;
    TTF_GlyphMetrics32(drawingFont, ' ', nullptr, nullptr, nullptr, nullptr, &pen);
    TTF_GlyphMetrics32(drawingFont, NextCharacter(text, first), nullptr, nullptr, nullptr, &top, nullptr);
    int baseline = std::max(TTF_FontAscent(drawingFont), top);   // high accents push everything down

    int left = surface->w, right = 0, upper = surface->h, lower = 0;
    for (int y = 0; y < surface->h; ++y)
        for (int x = 0; x < surface->w; ++x) {
            if (!(At(*surface, x, y) >> 24)) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            upper = std::min(upper, y);
            lower = y + 1;
        }
    if (right <= left) return {};

    Drawing drawing{Pixels(right - left + steps - 1, lower - upper), {}};
    // Column i shows the pixel that ends with it, and their centres must be at the same place.
    float columns = static_cast<float>(steps);
    drawing.place = {(static_cast<float>(left - pen) + 0.5f - columns / 2) / columns, static_cast<float>(upper - baseline)};
    for (int y = 0; y < drawing.pixels.height; ++y)
        for (int i = 0; i < drawing.pixels.width; ++i) {
            unsigned sum = 0;
            for (int x = left + i - steps + 1; x <= left + i; ++x)
                if (x >= left && x < right) sum += At(*surface, x, upper + y) >> 24;
            uint8_t* to = drawing.pixels.At(i, y);
            to[0] = to[1] = to[2] = 255;
            to[3] = static_cast<uint8_t>(sum / static_cast<unsigned>(steps));
        }
    return drawing;
}

// Colour pictures exist in one size only, and are scaled by averaging areas.
FontFile::Drawing FontFile::DrawColored(const std::string& text, float pixelSize) {
    Surface surface = Render(drawingFont, text);
    if (!surface || surface->w < 1 || surface->h < 1) return {};
    float high = pixelSize * coloredHeight, wide = high * static_cast<float>(surface->w) / static_cast<float>(surface->h);
    int width = std::max(1, static_cast<int>(std::lround(wide))), height = std::max(1, static_cast<int>(std::lround(high)));
    Drawing drawing{Pixels(width, height), {0, -std::round((pixelSize * capHeight + static_cast<float>(height)) / 2)}};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            int x0 = x * surface->w / width, x1 = std::max(x0 + 1, (x + 1) * surface->w / width);
            int y0 = y * surface->h / height, y1 = std::max(y0 + 1, (y + 1) * surface->h / height);
            unsigned sums[4] = {};
            for (int v = y0; v < y1; ++v)
                for (int u = x0; u < x1; ++u) {
                    uint32_t pixel = At(*surface, u, v), alpha = pixel >> 24;
                    sums[0] += (pixel >> 16 & 255) * alpha;
                    sums[1] += (pixel >> 8 & 255) * alpha;
                    sums[2] += (pixel & 255) * alpha;
                    sums[3] += alpha;
                }
            uint8_t* to = drawing.pixels.At(x, y);
            for (int part = 0; part < 3; ++part) to[part] = static_cast<uint8_t>(sums[3] ? sums[part] / sums[3] : 0);
            to[3] = static_cast<uint8_t>(sums[3] / static_cast<unsigned>((x1 - x0) * (y1 - y0)));
        }
    return drawing;
}
