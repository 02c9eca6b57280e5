/*
 * Converts between picture files and rows of RGBA bytes, with SDL_image doing the work on each
 * format. Decoding takes the bytes through an SDL surface in the file's own format to one in a
 * fixed format, then row by row into the vector. Encoding lends the vector's memory to a surface
 * and lets SDL_image write into a string through a small stream.
 */
#include "engine/draw/Pixels.h"

#include <SDL.h>
#include <SDL_image.h>

#include <climits>
#include <cstring>

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// SDL_image writes to a stream; this one collects the bytes in a string.
struct Written {
    std::string text;
    size_t at = 0;
};

// The stream only points to `written`, which must outlive it. Both savers below pass 1 to have it
// closed, which frees the stream and leaves the string alone.
SDL_RWops* WriteTo(Written& written) {
    SDL_RWops* stream = SDL_AllocRW();
    stream->hidden.unknown.data1 = &written;
    static constexpr auto cast = +[](SDL_RWops* s) { return static_cast<Written*>(s->hidden.unknown.data1); };
    stream->size = [](SDL_RWops* s) { return static_cast<Sint64>(cast(s)->text.size()); };
    stream->seek = [](SDL_RWops* s, Sint64 offset, int whence) {
        Written& w = *cast(s);
        Sint64 from = whence == RW_SEEK_SET ? 0 : static_cast<Sint64>(whence == RW_SEEK_CUR ? w.at : w.text.size());
        w.at = static_cast<size_t>(std::max<Sint64>(from + offset, 0));
        return static_cast<Sint64>(w.at);
    };
    stream->read = [](SDL_RWops*, void*, size_t, size_t) { return size_t{0}; };
    stream->write = [](SDL_RWops* s, const void* data, size_t size, size_t count) {
        Written& w = *cast(s);
        // After a seek back, bytes are overwritten and the text grows only by what sticks out: 4
        // bytes at 10 in a text of 12 make it 14.
        if (w.text.size() < w.at + size * count) w.text.resize(w.at + size * count);
        std::memcpy(w.text.data() + w.at, data, size * count);
        w.at += size * count;
        return count;
    };
    stream->close = [](SDL_RWops* s) {
        SDL_FreeRW(s);
        return 0;
    };
    return stream;
}

// The surface borrows the vector's memory and doesn't free it, so the pixels must stay alive and
// unchanged in size while it exists.
Surface Wrap(const Pixels& pixels) {
    return {SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(pixels.rgba.data()), pixels.width, pixels.height, 32,
                                               pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
            SDL_FreeSurface};
}

constexpr int largest = 4096;

struct Size {
    int width = 0, height = 0;
};

// The size in the header of a PNG or JPEG; 0 x 0 for anything else.
Size HeaderSize(std::string_view file) {
    // Past the end it gives 0, so a file that is cut off needs no checks below and ends the loop
    // over segments.
    auto byte = [&](size_t at) { return at < file.size() ? static_cast<uint8_t>(file[at]) : 0; };
    auto pair = [&](size_t at) { return byte(at) << 8 | byte(at + 1); };
    if (file.starts_with("\x89PNG\r\n\x1a\n") && file.find("IHDR") == 12) {
        if (pair(16) || pair(20)) return {INT_MAX, INT_MAX};   // more than 65535
        return {pair(18), pair(22)};
    }
    if (!file.starts_with("\xff\xd8")) return {};
    // A segment's length counts its own two bytes but not the marker's: with a length of 16 at 2,
    // the next one starts at 20.
    for (size_t at = 2; byte(at) == 0xff; at += 2 + static_cast<size_t>(pair(at + 2))) {
        while (byte(at + 1) == 0xff) ++at;                     // padding
        int marker = byte(at + 1);
        bool frame = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
        if (frame) return {pair(at + 7), pair(at + 5)};
    }
    return {};
}

}  // namespace

void Pixels::DivideByAlpha() {
    // For example, 64 at alpha 128 becomes 127. Where alpha is 0 the colours stay, as nothing can
    // be divided.
    for (size_t i = 0; i < rgba.size(); i += 4)
        for (size_t part = i; part < i + 3 && rgba[i + 3]; ++part)
            rgba[part] = static_cast<uint8_t>(std::min(255, rgba[part] * 255 / rgba[i + 3]));
}

std::optional<Pixels> Pixels::DecodeUntrusted(std::string_view file) {
    Size size = HeaderSize(file);
    if (size.width < 1 || size.height < 1 || size.width > largest || size.height > largest) return {};
    return Decode(file);
}

std::optional<Pixels> Pixels::Decode(std::string_view file) {
    if (file.empty()) return {};
    Surface read(IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1), SDL_FreeSurface);
    if (!read || read->w > largest || read->h > largest) return {};
    Surface plain(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!plain) return {};
    Pixels pixels(plain->w, plain->h);
    // SDL may pad its rows, so `pitch` can be more than width * 4 and one copy of everything would
    // shift the picture.
    for (int y = 0; y < pixels.height; ++y)
        std::memcpy(pixels.At(0, y), static_cast<uint8_t*>(plain->pixels) + static_cast<ptrdiff_t>(y) * plain->pitch,
                    static_cast<size_t>(pixels.width) * 4);
    return pixels;
}

std::string Pixels::Png() const {
    Written written;
    if (Surface surface = Wrap(*this)) IMG_SavePNG_RW(surface.get(), WriteTo(written), 1);
    return std::move(written.text);
}

std::string Pixels::Jpeg(int quality) const {
    Written written;
    if (Surface surface = Wrap(*this)) IMG_SaveJPG_RW(surface.get(), WriteTo(written), 1, quality);
    return std::move(written.text);
}
