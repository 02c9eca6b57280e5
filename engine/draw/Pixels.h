// A picture in memory.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;   // rows from the top; colours not multiplied by alpha

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), rgba(static_cast<size_t>(width) * height * 4) {}
    uint8_t* At(int x, int y) { return &rgba[(static_cast<size_t>(y) * width + x) * 4]; }
    const uint8_t* At(int x, int y) const { return const_cast<Pixels*>(this)->At(x, y); }
    bool Empty() const { return rgba.empty(); }
    void DivideByAlpha();        // for colours that were multiplied by alpha

    // Reads PNG, JPEG or SVG, at most 4096 pixels each way; nullopt if that fails.
    static std::optional<Pixels> Decode(std::string_view file);
    // The same for pictures from other servers: only PNG and JPEG, and the size in the header is checked before anything is unpacked.
    static std::optional<Pixels> DecodeUntrusted(std::string_view file);
    std::string Png() const;
    std::string Jpeg(int quality = 50) const;
};
