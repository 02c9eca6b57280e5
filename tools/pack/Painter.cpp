#include "tools/pack/Painter.h"

#include "tools/pack/Paint.h"

#include <SDL_ttf.h>
#include <pugixml.hpp>

#include <sstream>

// The colour emoji of the system's font, which are bitmaps of one size.
struct Painter::Font {
    static constexpr auto file = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf";
    static constexpr int side = 128;

    Font() {
        TTF_Init();
        font = TTF_OpenFont(file, side);
    }
    ~Font() {
        if (font) TTF_CloseFont(font);
        TTF_Quit();
    }

    std::optional<Pixels> Draw(const std::string& text) const {
        Pixels glyph = DrawText(font, text, Color());
        if (glyph.Empty() || glyph.width > side * 3 / 2) return {};   // more than one emoji
        bool colored = std::ranges::any_of(glyph.rgba, [](uint8_t byte) { return byte != 0 && byte != 255; });
        if (!colored) return {};                                       // the font lacks this character
        glyph.DivideByAlpha();
        return Crop(glyph, (glyph.width - side) / 2, (glyph.height - side) / 2, side, side);
    }

    TTF_Font* font = nullptr;
};

namespace {

struct Layer {
    Pixels pixels;
    int margin = 0;
    Vec2 pivot{0.5f, 0.5f};
};

int ToPixels(double units) { return static_cast<int>(std::lround(units * Painter::PixelsPerUnit)); }

std::optional<Color> ReadColor(std::string_view text) {
    Color color = Color::FromHex(text, {0, 0, 0, 0}), other = Color::FromHex(text, {1, 1, 1, 1});
    if (color == other) return color;
    return {};
}

std::string Hex(Color color) {
    auto byte = [](float part) { return static_cast<int>(part * 255 + 0.5f); };
    return fmt::format("#{:02x}{:02x}{:02x}", byte(color.r), byte(color.g), byte(color.b));
}

// What the SVG library would silently ignore in an element, or draw in another colour; empty if nothing.
std::string FaultOf(const pugi::xml_node& node, const pugi::xml_node& svg) {
    static constexpr std::string_view elements[] = {"svg",      "g",       "path", "rect",           "circle",         "ellipse", "line",
                                                    "polyline", "polygon", "defs", "linearGradient", "radialGradient", "stop"};
    static constexpr std::string_view attributes =
        " id d points x y width height viewBox cx cy r rx ry fx fy x1 y1 x2 y2 transform gradientUnits gradientTransform spreadMethod "
        "offset stop-color stop-opacity opacity fill fill-opacity fill-rule stroke stroke-opacity stroke-width stroke-linecap "
        "stroke-linejoin stroke-miterlimit stroke-dasharray stroke-dashoffset ";
    auto isColor = [&](std::string_view text) {
        if (!text.starts_with("url(#")) return text == "none" || (text.starts_with('#') && text.size() <= 7 && ReadColor(text));
        return !!svg.find_node([&](const pugi::xml_node& each) { return fmt::format("url(#{})", each.attribute("id").value()) == text; });
    };
    if (node.type() != pugi::node_element) return {};
    if (std::ranges::find(elements, node.name()) == std::end(elements)) return fmt::format("<{}> cannot be drawn", node.name());
    for (const pugi::xml_attribute& each : node.attributes()) {
        std::string_view name = each.name();
        if (attributes.find(fmt::format(" {} ", name)) == attributes.npos) return fmt::format("<{}> cannot have \"{}\"", node.name(), name);
        if ((name == "fill" || name == "stroke" || name == "stop-color") && !isColor(each.value()))
            return fmt::format("{}='{}' is neither a colour like #ff8800 nor a gradient of this picture", name, each.value());
    }
    return {};
}

// The SVG library draws an ellipse's gradient as a circle, so a soft shadow or light would end at a hard edge. In a circle that is pressed
// flat, the gradient is flat, too.
std::string WithFlatGradients(pugi::xml_document& svg) {
    for (const pugi::xpath_node& found : svg.select_nodes("//ellipse[starts-with(@fill, 'url') and not(@stroke) and not(@transform)]")) {
        pugi::xml_node node = found.node();
        auto number = [&](const char* name) { return node.attribute(name).as_float(); };
        float wide = number("rx"), high = number("ry");
        if (wide <= 0 || high <= 0) continue;
        std::string place = fmt::format("translate({} {}) scale(1 {})", number("cx"), number("cy"), high / wide);
        for (const char* name : {"cx", "cy", "rx", "ry"}) node.remove_attribute(name);
        node.set_name("circle");
        node.append_attribute("r") = wide;
        node.append_attribute("transform") = place.c_str();
    }
    std::ostringstream text;
    svg.save(text, "", pugi::format_raw | pugi::format_no_declaration);
    return text.str();
}

}  // namespace

// Draws one recipe. The first problem with it becomes a fault.
struct Painter::Job {
    Painter& painter;
    const Members& recipes;
    const Member& recipe;
    bool failed = false;

    std::nullopt_t Fail(std::string_view what) {
        if (std::exchange(failed, true)) return std::nullopt;
        painter.faults.Add(recipe.place, fmt::format("picture \"{}\": {}", recipe.name, what));
        return std::nullopt;
    }

    Color ColorOf(Json json) {
        auto color = ReadColor(json.Text());
        if (!color) Fail(fmt::format("{} is not a colour like #ff8800", json.Write()));
        return color.value_or(Color());
    }

    Vec2 PairOf(Json json) {
        if (json.IsNumber()) return {static_cast<float>(json.Number()), static_cast<float>(json.Number())};
        if (json.Size() != 2 || !json[0].IsNumber() || !json[1].IsNumber())
            Fail(fmt::format("{} is not a pair of numbers", json.Write()));
        return {static_cast<float>(json[0].Number()), static_cast<float>(json[1].Number())};
    }

    void CheckNames(Json json) {
        static constexpr std::string_view known[] = {"emoji", "svg", "picture", "layers", "size",  "corner", "edge",  "fill",
                                                     "room",  "at",  "tint",    "tone",   "paint", "shadow", "slice", "pivot", "part",
                                                     "alone"};
        for (size_t i = 0; i < json.Size(); ++i)
            if (std::string_view name = json.At(i).name; std::ranges::find(known, name) == std::end(known))
                Fail(fmt::format("unknown key \"{}\"", name));
    }

    std::optional<Layer> Draw(Json json, int depth) {
        if (depth > 8) return Fail("refers to itself");
        if (!json.IsObject()) return Fail("must be an object { }");
        CheckNames(json);
        Vec2 size = json["size"] ? PairOf(json["size"]) : Vec2();
        if (size.x < 0 || size.y < 0 || size.x > 1000 || size.y > 1000) Fail("\"size\" must be from 0 to 1000 units");
        if (failed) return {};
        int width = ToPixels(size.x), height = ToPixels(size.y);
        if ((json["size"] || !json["picture"]) && (width < 1 || height < 1)) return Fail("needs a \"size\"");

        std::optional<Layer> layer;
        if (json["emoji"]) layer = DrawEmoji(std::string(json["emoji"].Text()), width, height);
        else if (json["svg"]) layer = DrawSvg(json["svg"].Text(), size, static_cast<float>(json["room"].Number()));
        else if (json["picture"]) layer = DrawOther(json["picture"].Text(), width, height, depth);
        else if (json["layers"]) layer = DrawLayers(json["layers"], width, height, depth);
        else layer = DrawBox(json, size);
        if (!layer) return {};

        if (json["pivot"]) {
            Vec2 room = Vec2{1, 1} * static_cast<float>(json["room"].Number());
            Vec2 at = PairOf(json["pivot"]) * size + room, whole = size + room * 2;
            layer->pivot = {at.x / whole.x, at.y / whole.y};
        }
        if (json["tint"]) Tint(layer->pixels, ColorOf(json["tint"]));
        if (json["tone"]) {
            RemoveColor(layer->pixels);
            Tint(layer->pixels, ColorOf(json["tone"]));
        }
        if (json["paint"]) Fill(layer->pixels, ColorOf(json["paint"]));
        if (json["shadow"]) AddShadow(*layer, json["shadow"]);
        if (failed) return {};
        return layer;
    }

    std::optional<Layer> DrawEmoji(const std::string& text, int width, int height) {
        if (!painter.emoji) painter.emoji = std::make_unique<Font>();
        if (!painter.emoji->font) return Fail(fmt::format("the font {} is missing", Font::file));
        auto glyph = painter.emoji->Draw(text);
        if (!glyph) return Fail(fmt::format("\"{}\" is not one emoji", text));
        return Layer{Scaled(*glyph, width, height)};
    }

    std::optional<Layer> DrawSvg(std::string_view inside, Vec2 size, float room = 0) {
        Vec2 whole = size + Vec2{room, room} * 2;
        std::string text = fmt::format("<svg width='{}' height='{}' viewBox='{} {} {} {}'>{}</svg>", ToPixels(whole.x),
                                       ToPixels(whole.y), -room, -room, whole.x, whole.y, inside);
        pugi::xml_document document;
        pugi::xml_parse_result read = document.load_buffer(text.data(), text.size());
        if (!read) return Fail(fmt::format("its SVG is broken: {}", read.description()));
        std::string fault;
        if (document.find_node([&](const pugi::xml_node& node) { return !(fault = FaultOf(node, document)).empty(); })) return Fail(fault);
        auto pixels = Pixels::Decode(WithFlatGradients(document));
        if (!pixels) return Fail("its SVG cannot be drawn");
        return Layer{std::move(*pixels)};
    }

    std::optional<Layer> DrawBox(Json json, Vec2 size) {
        Json fill = json["fill"], edge = json["edge"];
        if (!fill && !edge) return Fail("draws nothing: give it an emoji, svg, picture, layers, fill or edge");
        Color top, bottom;
        if (fill) {
            top = ColorOf(fill.IsList() ? fill[0] : fill);
            bottom = ColorOf(fill.IsList() ? fill[1] : fill);
        } else {
            top.a = bottom.a = 0;
        }
        double line = edge ? edge[0].Number() : 0;
        Color lineColor = edge ? ColorOf(edge[1]) : Color();
        if (failed) return {};
        double corner = std::max(0.0, std::min({json["corner"].Number(), size.x / 2.0, size.y / 2.0}) - line / 2);
        return DrawSvg(
            fmt::format(
                "<defs><linearGradient id='f' x1='0%' y1='0%' x2='0%' y2='100%'>"
                "<stop offset='0%' stop-color='{}' stop-opacity='{}'/><stop offset='100%' stop-color='{}' stop-opacity='{}'/>"
                "</linearGradient></defs><rect x='{}' y='{}' width='{}' height='{}' rx='{}' fill='url(#f)' "
                "stroke='{}' stroke-opacity='{}' stroke-width='{}'/>",
                Hex(top), top.a, Hex(bottom), bottom.a, line / 2, line / 2, size.x - line, size.y - line, corner, Hex(lineColor),
                line > 0 ? lineColor.a : 0, line),
            size);
    }

    std::optional<Layer> DrawOther(std::string_view name, int width, int height, int depth) {
        const Member* other = recipes.Find(std::string(name));
        if (!other) return Fail(fmt::format("there is no picture \"{}\" in this atlas", name));
        auto layer = Draw(other->value, depth + 1);
        if (!layer || width == 0) return layer;
        int margin = layer->margin * width / (layer->pixels.width - 2 * layer->margin);
        return Layer{Scaled(layer->pixels, width + 2 * margin, height + 2 * margin), margin, layer->pivot};
    }

    std::optional<Layer> DrawLayers(Json list, int width, int height, int depth) {
        struct Part {
            Layer layer;
            int x, y;   // of its upper left corner, relative to the whole picture's
        };
        std::vector<Part> parts;
        int margin = 0;
        for (Json json : list) {
            auto layer = Draw(json, depth + 1);
            if (!layer) return {};
            Vec2 at = json["at"] ? PairOf(json["at"]) : Vec2();
            int x = (width - layer->pixels.width) / 2 + ToPixels(at.x), y = (height - layer->pixels.height) / 2 - ToPixels(at.y);
            margin = std::max({margin, -x, -y, x + layer->pixels.width - width, y + layer->pixels.height - height});
            parts.push_back({std::move(*layer), x, y});
        }
        if (margin > MaxSide) return Fail("one of its layers is too far away");
        Layer whole{Pixels(width + 2 * margin, height + 2 * margin), margin};
        for (const Part& part : parts) Overlay(whole.pixels, part.layer.pixels, part.x + margin, part.y + margin);
        return whole;
    }

    void AddShadow(Layer& layer, Json json) {
        if (json.Size() != 3) {
            Fail("\"shadow\" must be [units down, units soft, colour]");
            return;
        }
        int down = ToPixels(json[0].Number()), reach = ToPixels(json[1].Number());
        Color color = ColorOf(json[2]);
        if (reach < 0 || reach > 200 || std::abs(down) > 200) {
            Fail("its shadow reaches too far");
            return;
        }
        Pixels shadow = ShadowOf(layer.pixels, reach, color);
        int room = reach + std::abs(down);
        Pixels whole(layer.pixels.width + 2 * room, layer.pixels.height + 2 * room);
        Overlay(whole, shadow, room - reach, room - reach + down);
        Overlay(whole, layer.pixels, room, room);
        layer = {std::move(whole), layer.margin + room, layer.pivot};
    }

    std::array<float, 4> EdgesOf(Json slice) {
        if (!slice) return {};
        std::array<float, 4> edges{};
        if (!slice.IsNumber() && slice.Size() != 4) Fail("\"slice\" must be one number or [left,bottom,right,top]");
        for (size_t i = 0; i < 4; ++i) edges[i] = static_cast<float>(slice.IsNumber() ? slice.Number() : slice[i].Number());
        return edges;
    }
};

Painter::Painter(Faults& faults) : faults(faults) {}
Painter::~Painter() = default;

std::optional<Picture> Painter::Draw(const Members& recipes, const Member& recipe) {
    Job job{*this, recipes, recipe};
    auto layer = job.Draw(recipe.value, 0);
    if (!layer) return {};
    SpreadEdges(layer->pixels);
    Picture picture{recipe.name, std::move(layer->pixels), layer->margin, layer->pivot, job.EdgesOf(recipe.value["slice"]),
                    !!recipe.value["alone"]};
    if (picture.pixels.width > MaxSide || picture.pixels.height > MaxSide) job.Fail("is too large for a page");
    if (job.failed) return {};
    return picture;
}

std::vector<Picture> Painter::DrawAll(const Members& recipes) {
    std::vector<Picture> pictures;
    for (const Member& recipe : recipes) {
        if (recipe.value["part"]) continue;
        if (auto picture = Draw(recipes, recipe)) pictures.push_back(std::move(*picture));
    }
    return pictures;
}
