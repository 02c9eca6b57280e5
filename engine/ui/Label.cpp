#include "engine/ui/Label.h"

#include "engine/draw/Batches.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Controls.h"

#include <numbers>

COMPONENT(Label)
COLUMNS(Label, text, term, color, taps, font, fontSize, minSize, align, valign, wrap, lineSpacing, markup, fit, outline, outlineColor,
        shadow, shadowColor)

static PerRun<Label::Translator> translate;
static PerRun<uint32_t> languages{[] { return 1u; }};   // counts changes of the language

Label::Label() {
    alwaysBuilds = true;
    color = {0.357f, 0.227f, 0.161f, 1};
}

void Label::Created() {
    if (!font.empty()) face = Font::Find(font);
    pending = !term.empty();
}

void Label::OnEnabled() {
    if (!term.empty() && std::exchange(language, *languages) != *languages) {
        pending = true;
        TextChanged();
    } else if (fit != Axes::None) {
        Changed();
    }
}

void Label::Resized() {
    if (wrap && Has(fit, Axis::Height) && !BeingSized()) Changed();
}

void Label::Copied(const Component& source) {
    auto& other = static_cast<const Label&>(source);
    literal = other.literal;
    visible = other.visible;
}

// ---- What it says

void Label::TextChanged() {
    shaped = false;
    if (fit != Axes::None) Changed();
}

void Label::SetText(std::string value) { Say(std::move(value), false); }
void Label::SetPlainText(std::string value) { Say(std::move(value), true); }

void Label::Say(std::string value, bool plain) {
    term.clear();
    pending = false;
    if (std::exchange(literal, plain) == plain && text == value) return;
    text = std::move(value);
    TextChanged();
}

void Label::SetTerm(std::string value) {
    term = std::move(value);
    literal = false;
    pending = true;
    TextChanged();
}

const std::string& Label::Text() const {
    LookUp();
    return text;
}

void Label::LookUp() const {
    if (!std::exchange(pending, false)) return;
    text = *translate ? (*translate)(term) : term;
    shaped = false;
}

void Label::SetTranslator(Translator translator) {
    *translate = std::move(translator);
    LanguageChanged();
}

void Label::LanguageChanged() { ++*languages; }

// ---- How it looks

void Label::SetFontSize(float value) {
    if (fontSize == value) return;
    fontSize = value;
    broken = false;
    if (fit != Axes::None) Changed();
}

Font& Label::Face() const {
    if (!face) face = &Font::Standard();
    return *face;
}

// ---- From text to letters

void Label::Shape() const {
    LookUp();
    if (std::exchange(shaped, true)) return;
    broken = false;
    letters.clear();
    styles.assign(1, {});
    links.clear();
    Font& own = Face();
    if (markup && !literal && text.find('<') != text.npos) ReadMarkup(text);
    else own.Shape(text, letters);
}

// The value of `key=value` or `key="value"` in a tag; false when it is another tag.
static bool TagValue(std::string_view tag, std::string_view key, std::string_view& value) {
    if (!tag.starts_with(key)) return false;
    value = tag.substr(key.size());
    for (char quote : {'"', '\''})
        if (value.size() > 1 && value.front() == quote && value.back() == quote) value = value.substr(1, value.size() - 2);
    return true;
}

void Label::ReadMarkup(std::string_view rest) const {
    Font& own = Face();
    Style style;
    std::vector<Color> colors;
    uint16_t number = 0;
    while (!rest.empty()) {
        size_t open = rest.find('<');
        size_t close = open == rest.npos ? rest.npos : rest.find('>', open);
        if (close == rest.npos) {
            own.Shape(rest, letters, number);
            return;
        }
        std::string_view tag = rest.substr(open + 1, close - open - 1), value;
        bool known = true;
        Style next = style;
        if (TagValue(tag, "color=", value)) {
            colors.push_back(Color::FromHex(value, colors.empty() ? Color() : colors.back()));
        } else if (tag == "/color") {
            if (!colors.empty()) colors.pop_back();
        } else if (TagValue(tag, "a href=", value)) {
            next.link = static_cast<int>(links.size());
            links.emplace_back(value);
        } else if (tag == "/a") {
            next.link = -1;
        } else {
            known = false;
        }
        own.Shape(rest.substr(0, known ? open : open + 1), letters, number);
        rest.remove_prefix(known ? close + 1 : open + 1);
        if (!known || styles.size() > UINT16_MAX) continue;
        next.colored = !colors.empty();
        next.color = colors.empty() ? Color() : colors.back();
        style = next;
        number = static_cast<uint16_t>(styles.size());
        styles.push_back(style);
    }
}

int Label::CharacterCount() const {
    Shape();
    int count = 0;
    for (const Font::Letter& letter : letters) count += letter.characters;
    return count;
}

// ---- From letters to lines

float Label::HeightOf(size_t count, float size) const {
    if (count == 0) return 0;
    return Face().LineHeight() * size * (1 + static_cast<float>(count - 1) * lineSpacing);
}

static constexpr float slack = 0.001f;   // what rounding may add to a text that fits exactly

void Label::BreakLines(Vec2 room) const {
    Shape();
    const bool shrinks = minSize > 0 && minSize < fontSize, wraps = wrap && room.x > 0;
    const Vec2 counts{wraps || shrinks ? room.x : 0, shrinks ? room.y : 0};   // the lines depend on nothing else
    if (broken && brokenFor == counts) return;
    broken = true;
    even = false;
    brokenFor = counts;
    Font& own = Face();
    auto breakAt = [&](float size) {
        shownSize = size;
        lines.Break(own, letters, wraps ? room.x / size + slack : std::numeric_limits<float>::infinity());
    };
    auto fits = [&] {
        float height = HeightOf(lines.Lines().size(), shownSize);
        return lines.Width() * shownSize <= room.x + slack && (room.y <= 0 || height <= room.y + slack);
    };
    breakAt(fontSize);
    if (!shrinks || room.x <= 0 || (fits() && !lines.HasCutWord())) return;
    // Text gets smaller before a word is cut, unless the word is too long even at the least size.
    breakAt(minSize);
    bool whole = !lines.HasCutWord();
    if (!whole) {
        breakAt(fontSize);
        if (fits()) return;
    }
    float small = minSize, large = fontSize;
    while (large - small > 0.25f) {
        breakAt((small + large) / 2);
        (fits() && !(whole && lines.HasCutWord()) ? small : large) = shownSize;
    }
    breakAt(small);
}

static std::vector<size_t> BlanksAfterSentences(Font& font, const std::vector<Font::Letter>& letters) {
    std::vector<Font::Letter> marks;
    font.Shape(".!?", marks);
    std::vector<size_t> blanks;
    for (size_t i = 1; i < letters.size(); ++i)
        if ((letters[i].traits & Font::Blank) && !(letters[i].traits & Font::NewLine) &&
            std::ranges::count(marks, letters[i - 1].glyph, &Font::Letter::glyph) > 0)
            blanks.push_back(i);
    return blanks;
}

// Makes the lines as short as possible without adding one.
static void ShortenLines(TextLines& lines, Font& font, const std::vector<Font::Letter>& letters) {
    size_t count = lines.Lines().size();
    float small = lines.Width() / 2, large = lines.Width() + slack;
    while (large - small > 0.1f) {
        float middle = (small + large) / 2;
        lines.Break(font, letters, middle);
        (lines.Lines().size() > count || lines.HasCutWord() || lines.HasPartedNumber() ? small : large) = middle;
    }
    lines.Break(font, letters, large);
}

// Begins a line with each sentence, as long as that adds no line and makes none much shorter than the others. False if that can be done
// with none of them; then the lines are as before.
static bool PartSentences(TextLines& lines, Font& font, std::vector<Font::Letter> letters, float room) {
    const size_t count = lines.Lines().size();
    const std::vector<size_t> blanks = BlanksAfterSentences(font, letters);
    if (blanks.empty()) return false;
    auto breakLines = [&] {   // returns the length of the shortest line as a part of the longest; 0 if there are too many lines
        lines.Break(font, letters, room);
        if (lines.Lines().size() > count) return 0.0f;
        ShortenLines(lines, font, letters);
        return std::ranges::min(lines.Lines(), {}, &TextLines::Line::width).width / lines.Width();
    };
    for (bool found = false;; found = true) {        // one more sentence each time: the one that leaves the lines most even
        size_t best = 0;
        float evenness = 0.4f;
        for (size_t blank : blanks) {
            if (letters[blank].traits & Font::NewLine) continue;
            letters[blank].traits |= Font::NewLine;
            if (float reached = breakLines(); reached > evenness) std::tie(best, evenness) = std::pair(blank, reached);
            letters[blank].traits &= ~Font::NewLine;
        }
        if (best != 0) {
            letters[best].traits |= Font::NewLine;
            continue;
        }
        if (found) breakLines();
        else lines.Break(font, letters, room);
        return found;
    }
}

// So that a short text has no word alone on its last line. Layouts don't need this: the height stays the same.
void Label::BreakEvenLines(Vec2 room) const {
    BreakLines(room);
    size_t count = lines.Lines().size();
    if (std::exchange(even, true) || fillsLines || count < 2 || count > 4) return;   // longer texts look better with full lines
    // At the left, more than two short lines would look like a list.
    bool parts = wrap && room.x > 0 && (count == 2 || align == Align::Center);
    if (parts && PartSentences(lines, Face(), letters, room.x / shownSize + slack)) return;
    if (lines.Lines().back().width <= 0.6f * lines.Width()) ShortenLines(lines, Face(), letters);
}

float Label::PreferredWidth() {
    Shape();
    float widest = 0, width = 0, blanks = 0;
    for (const Font::Letter& letter : letters) {
        if (letter.traits & Font::NewLine) width = blanks = 0;
        else if (letter.traits & Font::Blank) blanks += letter.advance;
        else {
            width += blanks + letter.advance;
            blanks = 0;
        }
        widest = std::max(widest, width);
    }
    return widest * fontSize;
}

float Label::PreferredHeight(float width) {
    BreakLines({width, 0});
    return HeightOf(lines.Lines().size(), fontSize);
}

float Label::Content(Axis axis) { return axis == Axis::Width ? PreferredWidth() : PreferredHeight(Owner().Size().x); }

Vec2 Label::LineStart(const Rect& box, size_t index) const {
    Font& own = Face();
    float height = HeightOf(lines.Lines().size(), shownSize);
    float top = box.high.y - (box.Size().y - height) * static_cast<float>(valign) / 2;
    float x = box.low.x + (box.Size().x - lines.Lines()[index].width * shownSize) * static_cast<float>(align) / 2;
    // Capitals are in the middle of their line, since that is what looks centred.
    float first = top - (own.LineHeight() + own.CapHeight()) / 2 * shownSize;
    return {x, first - static_cast<float>(index) * own.LineHeight() * lineSpacing * shownSize};
}

std::string Label::LinkAt(Vec2 point) const {
    Rect box = Area();
    BreakEvenLines(box.Size());
    if (links.empty()) return {};
    Font& own = Face();
    for (size_t i = 0; i < lines.Lines().size(); ++i) {
        const TextLines::Line& line = lines.Lines()[i];
        Vec2 start = LineStart(box, i);
        float middle = start.y + own.CapHeight() / 2 * shownSize;
        if (std::abs(point.y - middle) > own.LineHeight() * lineSpacing / 2 * shownSize) continue;
        for (int k = line.begin; k < line.end; ++k) {
            float end = k + 1 < line.end ? lines.Letters()[k + 1].x : line.width;
            float x = (point.x - start.x) / shownSize;
            int link = styles[lines.Letters()[k].style].link;
            if (link >= 0 && x >= lines.Letters()[k].x && x < end) return links[link];
        }
    }
    return {};
}

Rect Label::Bounds() const {
    Rect box = Area();
    BreakEvenLines(box.Size());
    if (lines.Lines().empty()) return box;
    float width = lines.Width() * shownSize, edge = shownSize * 0.3f + outline + 2 * shadow;   // letters reach beyond their lines
    float left = box.low.x + (box.Size().x - width) * static_cast<float>(align) / 2;
    float top = LineStart(box, 0).y + shownSize, bottom = LineStart(box, lines.Lines().size() - 1).y;
    return {{left - edge, bottom - edge}, {left + width + edge, top + edge}};
}

// ---- Drawing

// The size for which letters are drawn. While a label grows or shrinks, it keeps their pictures until they are far too small or large,
// since each frame would need new ones otherwise. If it grows from nothing, it uses those for its final size at once.
float Label::Sharpness(float pixelSize) {
    constexpr float largest = 240;
    float resting = shownSize * Screen::Instance().Size().y / Screen::CanvasHeight, scale = pixelSize / resting;
    auto same = [scale](float other) { return std::abs(scale - other) <= 0.002f * scale; };
    bool first = seenScale == 0, still = same(seenScale) || same(1);
    seenScale = scale;
    if (still || (first && scale >= 0.5f)) sharpScale = scale;
    else if (sharpScale < scale * 0.8f || sharpScale > scale * 2.5f) sharpScale = std::max(scale, 1.0f);
    return std::clamp(std::round(sharpScale * resting * 8) / 8, 1.0f, largest);
}

// Where words had to shrink on one of several buttons side by side, the others follow, though not below this size.
static float SizeBeside(const Label& label) {
    constexpr float least = 24;
    float size = label.ShownFontSize();
    const Node* button = label.Owner().Parent();
    if (size <= least || !button || !button->Parent() || !button->Get<Control>()) return size;
    for (const Node* other : button->Parent()->Children()) {
        if (other == button || !other->Active() || other->Size() != button->Size()) continue;
        const Node* words = other->Find(label.Owner().Name());
        const Label* its = words && words->Active() ? words->Get<Label>() : nullptr;
        if (!its || its->FontSize() != label.FontSize() || its->Text().empty()) continue;
        its->Bounds();                               // or its size would be known only once it was drawn
        size = std::min(size, its->ShownFontSize());
    }
    return std::max(size, least);
}

struct Label::Pass {
    Rect whole;           // the label, in pixels
    Vec2 offset;          // in units
    Color color;
    bool edge;            // an outline or shadow: only of letters in the label's colour, which it was chosen for
    bool still;           // the label doesn't move, so its lines are put on whole pixels
};

void Label::Build(Batches& batches, const Matrix& toPixels, Color color) {
    Rect box = Area();
    BreakEvenLines(box.Size());
    if (lines.Letters().empty() || shownSize * toPixels.y.Length() < 1) return;
    Rect whole = toPixels.MapBounds(Bounds());
    if (!whole.Overlaps(batches.Clip())) return;
    const float own = std::exchange(shownSize, SizeBeside(*this));   // its own comes back below
    Font::Pictures& pictures = Face().PicturesFor(Sharpness(shownSize * toPixels.y.Length()));
    Vec2 at = toPixels(box.low);
    bool still = seenAt == Vec2{} || seenAt == at;
    seenAt = at;

    if (shadow > 0) {   // several pale copies instead of a blurred one
        Color part = shadowColor;
        part.a = 1 - std::pow(1 - std::min(part.a, 0.99f), 0.2f);
        part.a *= color.a;
        float soft = shadow * 0.35f;
        for (Vec2 spread : {Vec2{0, 0}, Vec2{soft, 0}, Vec2{-soft, 0}, Vec2{0, soft}, Vec2{0, -soft}})
            Draw(batches, toPixels, pictures, {whole, Vec2{0, -shadow} + spread, part, true, false});
    }
    if (outline > 0) {
        Color edge = outlineColor;
        int count = outline * toPixels.y.Length() > 2.5f ? 16 : 8;
        edge.a = 1 - std::pow(1 - edge.a, 8.0f / static_cast<float>(count));   // a pale outline is as dark from 16 copies as from 8
        edge.a *= color.a;
        for (int i = 0; i < count; ++i) {
            float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / static_cast<float>(count);
            Draw(batches, toPixels, pictures, {whole, Vec2{std::cos(angle), std::sin(angle)} * outline, edge, true, false});
        }
    }
    Draw(batches, toPixels, pictures, {whole, {}, color, false, still});
    shownSize = own;
}

void Label::Draw(Batches& batches, const Matrix& toPixels, Font::Pictures& pictures, const Pass& pass) {
    Font& own = Face();
    Rect box = Area();
    float perUnit = pictures.pixelSize / shownSize, unit = toPixels.y.Length() / perUnit;
    if (std::abs(unit - 1) < 0.005f) unit = 1;
    bool even = std::abs(toPixels.x.x + toPixels.y.y) <= 0.01f * toPixels.x.x;   // neither squeezed nor mirrored
    bool upright = toPixels.x.y == 0 && toPixels.y.x == 0 && even;
    const Page* covered = nullptr;
    for (size_t i = 0; i < lines.Lines().size(); ++i) {
        const TextLines::Line& line = lines.Lines()[i];
        Vec2 start = LineStart(box, i) + pass.offset;
        Vec2 base = toPixels(start);
        if (pass.still && upright) base.y = std::round(base.y);
        for (int k = line.begin; k < line.end; ++k) {
            const TextLines::Placed& letter = lines.Letters()[k];
            if (visible >= 0 && letter.character >= visible) continue;
            const Font::Picture& picture = own.Get(pictures, letter.glyph);
            if (!picture.page) continue;
            const Style& style = styles[letter.style];
            Color color = pass.color;
            if (pass.edge && (picture.colored || style.colored)) continue;
            if (picture.colored) color = {1, 1, 1, color.a};
            else if (style.colored) color = {style.color.r, style.color.g, style.color.b, color.a * style.color.a};
            if (picture.page != covered) {
                covered = picture.page;
                batches.OpenRun(picture.page, pass.whole);
            }
            if (upright) {
                float steps = picture.colored ? 1 : static_cast<float>(pictures.steps);
                float x = base.x + letter.x * shownSize * toPixels.x.x;
                if (unit == 1) x = static_cast<float>(std::lrint(x * steps)) / steps;
                Vec2 low = Vec2{x, base.y} + picture.box.low * unit, high = Vec2{x, base.y} + picture.box.high * unit;
                batches.Upright(picture.page, {low, high}, picture.area, color);
            } else {
                Vec2 pen = start + Vec2{letter.x * shownSize, 0};
                Rect glyph{picture.box.low / perUnit, picture.box.high / perUnit};
                Rect up{{glyph.low.x, -glyph.high.y}, {glyph.high.x, -glyph.low.y}};
                batches.Box(picture.page, toPixels, {pen + up.low, pen + up.high}, picture.area, color);
            }
        }
    }
}
