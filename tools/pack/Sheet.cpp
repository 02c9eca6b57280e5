#include "tools/pack/Sheet.h"

#include "tools/pack/Paint.h"

#include <SDL_ttf.h>

namespace {

constexpr int width = 1600, gap = 24, line = 26;

}  // namespace

Pixels DrawSheet(const std::vector<Picture>& pictures) {
    TTF_Init();
    TTF_Font* font = TTF_OpenFont("/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf", 17);
    struct Cell {
        const Picture* picture;
        Pixels name;
        int x, y;
    };
    std::vector<Cell> cells;
    int x = gap, y = gap, row = 0;
    for (const Picture& picture : pictures) {
        Cell cell{&picture, font ? DrawText(font, picture.name, Color::FromHex("#5b3a29")) : Pixels()};
        int wide = std::max(picture.pixels.width, cell.name.width);
        if (x + wide + gap > width && x > gap) {
            x = gap;
            y += row + line + gap;
            row = 0;
        }
        cell.x = x;
        cell.y = y;
        x += wide + gap;
        row = std::max(row, picture.pixels.height);
        cells.push_back(std::move(cell));
    }
    Pixels sheet(std::max(width, x), y + row + line + gap);
    Fill(sheet, Color::FromHex("#ffe8c8"));
    for (size_t i = 3; i < sheet.rgba.size(); i += 4) sheet.rgba[i] = 255;
    for (const Cell& cell : cells) {
        Overlay(sheet, cell.picture->pixels, cell.x, cell.y);
        Overlay(sheet, cell.name, cell.x, cell.y + cell.picture->pixels.height + 2);
    }
    if (font) TTF_CloseFont(font);
    TTF_Quit();
    return sheet;
}
