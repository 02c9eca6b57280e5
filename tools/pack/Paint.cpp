#include "tools/pack/Paint.h"

static uint8_t Byte(float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 255.0f) + 0.5f); }

Pixels DrawText(TTF_Font* font, const std::string& text, Color color) {
    SDL_Color ink{Byte(color.r * 255), Byte(color.g * 255), Byte(color.b * 255), 255};
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> drawn(TTF_RenderUTF8_Blended(font, text.c_str(), ink),
                                                                   SDL_FreeSurface);
    if (!drawn) return {};
    Pixels pixels(drawn->w, drawn->h);
    SDL_ConvertPixels(drawn->w, drawn->h, drawn->format->format, drawn->pixels, drawn->pitch, SDL_PIXELFORMAT_RGBA32,
                      pixels.rgba.data(), drawn->w * 4);
    return pixels;
}

void Overlay(Pixels& below, const Pixels& above, int x, int y) {
    int left = std::max(0, -x), right = std::min(above.width, below.width - x);
    for (int row = std::max(0, -y); row < std::min(above.height, below.height - y) && left < right; ++row) {
        const uint8_t* from = above.At(left, row);
        uint8_t* to = below.At(x + left, y + row);
        for (int column = left; column < right; ++column, from += 4, to += 4) {
            if (from[3] == 0) continue;
            float covers = from[3] / 255.0f, shows = to[3] / 255.0f * (1 - covers), alpha = covers + shows;
            for (int part = 0; part < 3; ++part) to[part] = Byte((from[part] * covers + to[part] * shows) / alpha);
            to[3] = Byte(alpha * 255);
        }
    }
}

Pixels Crop(const Pixels& picture, int x, int y, int width, int height) {
    Pixels part(width, height);
    Overlay(part, picture, -x, -y);
    return part;
}

namespace {

// The old pixels that make up a new one, along one axis, with their weights.
struct Share {
    int first;
    std::vector<float> weights;
};

// A cubic filter that keeps edges crisp; the caller widens it when shrinking, so that no pixel is skipped.
float Cubic(float x) {
    x = std::abs(x);
    if (x < 1) return (1.5f * x - 2.5f) * x * x + 1;
    if (x < 2) return ((-0.5f * x + 2.5f) * x - 4) * x + 2;
    return 0;
}

std::vector<Share> Shares(int from, int to) {
    std::vector<Share> shares;
    float step = static_cast<float>(from) / static_cast<float>(to), wide = std::max(step, 1.0f);
    for (int i = 0; i < to; ++i) {
        float middle = (static_cast<float>(i) + 0.5f) * step - 0.5f;
        int first = std::max(0, static_cast<int>(std::ceil(middle - 2 * wide)));
        int last = std::min(from - 1, static_cast<int>(std::floor(middle + 2 * wide)));
        Share share{first, {}};
        float sum = 0;
        for (int at = first; at <= last; ++at) sum += share.weights.emplace_back(Cubic((static_cast<float>(at) - middle) / wide));
        for (float& weight : share.weights) weight /= sum;
        shares.push_back(std::move(share));
    }
    return shares;
}

}  // namespace

Pixels Scaled(const Pixels& picture, int width, int height) {
    if (width == picture.width && height == picture.height) return picture;
    // Colours are weighted by alpha, or the colour of transparent pixels would show at the edges.
    size_t oldWidth = static_cast<size_t>(picture.width), newWidth = static_cast<size_t>(width);
    std::vector<float> lines(newWidth * static_cast<size_t>(picture.height) * 4);
    auto across = Shares(picture.width, width), down = Shares(picture.height, height);
    for (size_t y = 0; y < static_cast<size_t>(picture.height); ++y)
        for (size_t x = 0; x < newWidth; ++x) {
            float* to = &lines[(y * newWidth + x) * 4];
            const uint8_t* from = &picture.rgba[(y * oldWidth + static_cast<size_t>(across[x].first)) * 4];
            for (float weight : across[x].weights) {
                float alpha = weight * from[3];
                for (int part = 0; part < 3; ++part) to[part] += alpha * from[part] / 255;
                to[3] += alpha;
                from += 4;
            }
        }
    Pixels scaled(width, height);
    for (size_t y = 0; y < static_cast<size_t>(height); ++y)
        for (size_t x = 0; x < newWidth; ++x) {
            float sum[4] = {};
            const float* from = &lines[(static_cast<size_t>(down[y].first) * newWidth + x) * 4];
            for (float weight : down[y].weights) {
                for (int part = 0; part < 4; ++part) sum[part] += weight * from[part];
                from += newWidth * 4;
            }
            uint8_t* to = &scaled.rgba[(y * newWidth + x) * 4];
            to[3] = Byte(sum[3]);
            for (int part = 0; part < 3 && to[3]; ++part) to[part] = Byte(sum[part] / sum[3] * 255);
        }
    return scaled;
}

void SpreadEdges(Pixels& picture) {
    constexpr int faint = 16;   // almost transparent pixels have no reliable colour, and would show as dark dots
    const Pixels old = picture;
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            uint8_t* to = picture.At(x, y);
            if (to[3] >= faint) continue;
            int sum[3] = {}, count = 0;
            for (int row = std::max(0, y - 2); row <= std::min(picture.height - 1, y + 2); ++row) {
                const uint8_t* from = old.At(std::max(0, x - 2), row);
                for (int column = std::max(0, x - 2); column <= std::min(picture.width - 1, x + 2); ++column, from += 4) {
                    if (from[3] < faint) continue;
                    for (int part = 0; part < 3; ++part) sum[part] += from[part];
                    ++count;
                }
            }
            for (int part = 0; part < 3 && count; ++part) to[part] = static_cast<uint8_t>(sum[part] / count);
        }
}

void Tint(Pixels& picture, Color color) {
    const float parts[] = {color.r, color.g, color.b, color.a};
    for (size_t i = 0; i < picture.rgba.size(); ++i) picture.rgba[i] = Byte(static_cast<float>(picture.rgba[i]) * parts[i % 4]);
}

void RemoveColor(Pixels& picture) {
    for (size_t i = 0; i < picture.rgba.size(); i += 4) {
        uint8_t* part = &picture.rgba[i];
        // Strong colours look brighter than they measure.
        float measured = 0.3f * part[0] + 0.59f * part[1] + 0.11f * part[2], strongest = std::max({part[0], part[1], part[2]});
        part[0] = part[1] = part[2] = Byte((measured + strongest) / 2);
    }
}

void Fill(Pixels& picture, Color color) {
    for (size_t i = 0; i < picture.rgba.size(); ++i)
        if (i % 4 != 3) picture.rgba[i] = 255;
    Tint(picture, color);
}

// Replaces each value along a line with the mean of the 2 * reach + 1 values around it.
static void Soften(float* line, size_t count, size_t stride, int reach, std::vector<float>& copy) {
    copy.assign(count + 2 * static_cast<size_t>(reach) + 1, 0);
    for (size_t i = 0; i < count; ++i) copy[i + static_cast<size_t>(reach)] = line[i * stride];
    size_t wide = 2 * static_cast<size_t>(reach) + 1;
    float sum = 0;
    for (size_t i = 0; i + 1 < wide; ++i) sum += copy[i];
    for (size_t i = 0; i < count; ++i) {
        sum += copy[i + wide - 1];
        line[i * stride] = sum / static_cast<float>(wide);
        sum -= copy[i];
    }
}

Pixels ShadowOf(const Pixels& picture, int reach, Color color) {
    Pixels shadow(picture.width + 2 * reach, picture.height + 2 * reach);
    Overlay(shadow, picture, reach, reach);
    Fill(shadow, color);
    auto width = static_cast<size_t>(shadow.width), height = static_cast<size_t>(shadow.height);
    std::vector<float> alpha(width * height), copy;
    for (size_t i = 0; i < alpha.size(); ++i) alpha[i] = shadow.rgba[i * 4 + 3];
    for (int pass = 0; pass < 3; ++pass) {   // three means are close to a Gaussian blur
        int part = (reach + pass) / 3;
        for (size_t y = 0; y < height; ++y) Soften(&alpha[y * width], width, 1, part, copy);
        for (size_t x = 0; x < width; ++x) Soften(&alpha[x], height, width, part, copy);
    }
    for (size_t i = 0; i < alpha.size(); ++i) shadow.rgba[i * 4 + 3] = Byte(alpha[i]);
    return shadow;
}
