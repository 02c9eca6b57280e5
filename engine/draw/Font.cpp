/*
 * Turns text into numbered glyphs with widths, and glyphs into pictures on shared pages. Shape
 * cuts a text into characters, words or clusters; Single and Joined give each piece a glyph
 * number, and Add measures it once. For a size in pixels, PicturesFor finds or starts a set of
 * pictures, and Make draws a glyph into it through GlyphPages. Files and pages belong to Library
 * and are shared by the fonts, while glyph numbers and kerning belong to one font. PicturesFor has
 * to come before Make in a frame, since it notices when the pages have been dropped.
 */
#include "engine/draw/Font.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/Utf8.h"
#include "engine/draw/FontFile.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

namespace {

// Scripts whose characters change with their neighbours.
struct Script {
    char32_t first, last;
    const char* tag;
    const char* file;
    bool rightToLeft = false;
    bool clusters = false;               // written without blanks: each Letter is one character with the vowels and marks around it
};
constexpr Script scripts[] = {
    {0x0590, 0x05FF, "Hebr", "NotoSansHebrew-Bold", true},   {0x0600, 0x06FF, "Arab", "NotoSansArabic-Bold", true},
    {0x0700, 0x074F, "Syrc", "NotoSansSyriac-Regular", true}, {0x0750, 0x077F, "Arab", "NotoSansArabic-Bold", true},
    {0x0780, 0x07BF, "Thaa", "NotoSansThaana-Bold", true},   {0x07C0, 0x07FF, "Nkoo", "NotoSansNKo-Regular", true},
    {0x08A0, 0x08FF, "Arab", "NotoSansArabic-Bold", true},   {0x0900, 0x097F, "Deva", "NotoSansDevanagari-Bold"},
    {0x0980, 0x09FF, "Beng", "NotoSansBengali-Bold"},        {0x0A00, 0x0A7F, "Guru", "NotoSansGurmukhi-Bold"},
    {0x0A80, 0x0AFF, "Gujr", "NotoSansGujarati-Bold"},       {0x0B00, 0x0B7F, "Orya", "NotoSansOriya-Bold"},
    {0x0B80, 0x0BFF, "Taml", "NotoSansTamil-Bold"},          {0x0C00, 0x0C7F, "Telu", "NotoSansTelugu-Bold"},
    {0x0C80, 0x0CFF, "Knda", "NotoSansKannada-Bold"},        {0x0D00, 0x0D7F, "Mlym", "NotoSansMalayalam-Bold"},
    {0x0D80, 0x0DFF, "Sinh", "NotoSansSinhala-Bold"},        {0x0E00, 0x0E7F, "Thai", "NotoSansThai-Bold", false, true},
    {0x0E80, 0x0EFF, "Laoo", "NotoSansLao-Bold", false, true}, {0x0F00, 0x0FFF, "Tibt", "NotoSerifTibetan-Bold"},
    {0x1000, 0x109F, "Mymr", "NotoSansMyanmar-Bold"},        {0x1780, 0x17FF, "Khmr", "NotoSansKhmer-Bold"},
    {0xFB1D, 0xFB4F, "Hebr", "NotoSansHebrew-Bold", true},   {0xFB50, 0xFDFF, "Arab", "NotoSansArabic-Bold", true},
    {0xFE70, 0xFEFC, "Arab", "NotoSansArabic-Bold", true},
};

// The fonts that are searched for all other characters, and for those that a script's own font lacks, in this order.
constexpr const char* general[] = {"Quicksand-Bold", "NotoSans-Bold", "NotoSansCJK-Bold", "NotoColorEmoji", "NotoSansSymbols2-Regular",
                                   "NotoSansSymbols-Bold", "NotoSansMath-Regular", "NotoSansArmenian-Bold", "NotoSansGeorgian-Bold",
                                   "NotoSansEthiopic-Bold", "DroidSansFallbackFull", "DejaVuSans-Bold"};

constexpr bool Within(char32_t c, char32_t first, char32_t last) { return c >= first && c <= last; }
bool OneOf(char32_t c, std::u32string_view set) { return set.find(c) != set.npos; }

const Script* ScriptOf(char32_t c) {
    // Latin and Chinese characters leave here without a search. The bounds follow the table: a
    // script added between 0x1800 and 0xFB1C would not be found unless they change too.
    if (c < scripts[0].first || Within(c, 0x1800, 0xFB1C) || c > 0xFEFC) return nullptr;
    for (const Script& script : scripts)
        if (Within(c, script.first, script.last)) return &script;
    return nullptr;
}

bool IsMark(char32_t c) {
    return Within(c, 0x0300, 0x036F) || Within(c, 0x1AB0, 0x1AFF) || Within(c, 0x20D0, 0x20FF) || Within(c, 0xFE20, 0xFE2F);
}
bool IsJoiner(char32_t c) { return c == 0x200C || c == 0x200D; }
bool IsThaiMark(char32_t c) {   // Lao has them in the same order, 128 further
    c &= ~0x80U;
    return Within(c, 0x0E31, 0x0E3A) || Within(c, 0x0E47, 0x0E4E);
}
bool IsThaiLead(char32_t c) { return Within(c & ~0x80U, 0x0E40, 0x0E44); }
bool IsDigit(char32_t c) { return Within(c, '0', '9') || Within(c, 0x0660, 0x0669) || Within(c, 0x06F0, 0x06F9); }

uint16_t TraitsOf(char32_t c) {
    // The first match decides, so small sets stand before wide ranges: 、 also lies within 0x2E80
    // to 0x9FFF, but must not get BreakBefore.
    if (c == '\n' || c == 0x2028 || c == 0x2029) return Font::NewLine;
    if (c == ' ' || c == '\t' || c == 0x3000 || Within(c, 0x2000, 0x200B)) return Font::Blank | Font::BreakAfter;
    // A hyphen may end a line. The minus sign that Printed puts in its place gets no BreakAfter,
    // so no break is offered between it and its number.
    if (IsDigit(c) || OneOf(c, U"%+-−#$€£¥°")) return static_cast<uint16_t>(Font::Number | (c == '-' ? Font::BreakAfter : 0));
    if (OneOf(c, U"。，、．！？：；）］｝」』】》〉〕…・ーゝ々ぁぃぅぇぉっゃゅょァィゥェォッャュョ"))
        return Font::BreakAfter | Font::KeepBefore;
    if (OneOf(c, U"（［｛「『【《〈〔")) return Font::BreakBefore | Font::KeepAfter;
    if (OneOf(c, U".,!?:;)]}%»”")) return Font::KeepBefore;
    if (OneOf(c, U"([{«“‘")) return Font::KeepAfter;
    if (OneOf(c, U"‐–—/")) return Font::BreakAfter;
    if (Within(c, 0x2E80, 0x9FFF) || Within(c, 0xF900, 0xFAFF) || c >= 0x1F000)
        return Font::BreakBefore | Font::BreakAfter | Font::LeftToRight;
    bool sign = c < 0xC0 || c == 0xD7 || c == 0xF7 || Within(c, 0x2000, 0x2BFF) || Within(c, 0x3000, 0x303F);
    // `c | 32` turns ASCII capitals into small letters. Other signs that are left, such as § or a
    // no-break space, get no direction and no place to break.
    return Within(c | 32, 'a', 'z') || !sign ? Font::LeftToRight : 0;
}

// The sign to print for one that was typed: keyboards have only straight apostrophes, and hyphens in place of minus signs.
char32_t Printed(char32_t c, std::string_view before, std::string_view after) {
    if (c == '\'') return U'’';
    if (c == U'〜') return U'～';   // Japanese keyboards write either, and some fonts have the first upside down, or not at all
    // "5-3" keeps its hyphen, while " -3" gets a minus sign. Just the first byte of `after` is
    // looked at, so the digit has to be an ASCII one.
    bool first = before.empty() || before.back() == ' ' || before.back() == '\n';
    return c == '-' && first && !after.empty() && IsDigit(static_cast<uint8_t>(after.front())) ? U'−' : c;
}

// Moves `at` past what belongs to the character before it: accents, parts of an emoji. Returns false if there is nothing.
bool Continue(std::string_view text, size_t& at, char32_t first, bool& emoji) {
    size_t begin = at;
    auto flag = [](char32_t c) { return Within(c, 0x1F1E6, 0x1F1FF); };
    // 0xCC begins the UTF-8 form of 0x0300, the first mark. Smaller bytes can't continue a
    // character, so plain text stops here without being decoded.
    while (at < text.size() && static_cast<uint8_t>(text[at]) >= 0xCC) {
        size_t next = at;
        char32_t c = NextCharacter(text, next);
        bool part = c == 0xFE0F || c == 0x20E3 || Within(c, 0x1F3FB, 0x1F3FF) || Within(c, 0xE0020, 0xE007F);
        // Only the character right after the first can complete a flag, so four of them in a row
        // become two flags.
        part |= at == begin && flag(first) && flag(c);
        // A joiner takes the next character along, whatever it is. One at the end of the text
        // joins nothing and is left for the next letter.
        if (c == 0x200D && next < text.size()) {
            NextCharacter(text, next);
            part = true;
        }
        if (!part && !IsMark(c)) break;
        emoji |= part;
        at = next;
    }
    return at > begin;
}

// The pages that letters are put on, in rows.
class GlyphPages {
public:
    static constexpr int size = 1024, gap = 2;
    static constexpr size_t most = 8;

    Page* Put(const Pixels& pixels, Rect& area) {
        int width = pixels.width + gap, height = pixels.height + gap;
        Row* row = RowFor(width, height);
        int x = row->used, y = row->y;
        row->used += width;
        Page& page = *pages.back();
        page.Write(x, y, pixels);
        // Includes the empty pixels around it, so that its edges are smooth even when it is rotated.
        auto across = [&](int at) { return static_cast<float>(at) / static_cast<float>(page.Width()); };
        auto down = [&](int at) { return static_cast<float>(at) / static_cast<float>(page.Height()); };
        // A picture 10 wide at x = 2 puts the next one at 14. This area covers 1 to 13 and the
        // next begins at 13, so with a gap of 2 each has its own border.
        area = {{across(x - 1), down(y - 1)}, {across(x + pixels.width + 1), down(y + pixels.height + 1)}};
        return &page;
    }

    // If there are too many pages, all are dropped, and letters still in use are drawn again. Never within a frame, whose quads need them.
    uint32_t Generation() {
        int64_t frame = Clock::Instance().Frame();
        // Only the first call in a frame can drop pages, as `lastFrame` is set on each call. Page
        // pointers from Put must not be used afterwards; each font learns of it from the new
        // number in PicturesFor.
        if (pages.size() > most && frame != lastFrame) {
            pages.clear();
            rows.clear();
            ++generation;
        }
        lastFrame = frame;
        return generation;
    }

private:
    struct Row {
        int y, height, used;
    };

    Row* RowFor(int width, int height) {
        Row* best = nullptr;
        for (Row& row : rows) {
            // A row may be higher than needed by a quarter and 2 pixels, and the lowest that fits
            // is taken: a height of 20 goes into rows of 20 to 27. So low letters don't use up the
            // rows of high ones.
            bool fits = row.height >= height && row.height <= height + height / 4 + 2 && row.used + width <= pages.back()->Width();
            if (fits && (!best || row.height < best->height)) best = &row;
        }
        if (best) return best;
        int y = rows.empty() ? gap : rows.back().y + rows.back().height;
        // New rows go on the last page, so room left on earlier ones stays empty. A picture too
        // big for 1024 gets a page that is enlarged to hold it with a gap on both sides.
        if (pages.empty() || y + height > pages.back()->Height() || gap + width > pages.back()->Width()) {
            // Transparent white: what is mixed into the edges of letters must not darken them.
            Pixels empty(std::max(size, width + gap), std::max(size, height + gap));
            for (size_t i = 0; i < empty.rgba.size(); ++i) empty.rgba[i] = i % 4 == 3 ? 0 : 255;
            pages.push_back(std::make_shared<Page>(std::move(empty)));
            rows.clear();
            y = gap;
        }
        rows.push_back({y, height, gap});
        return &rows.back();
    }

    std::vector<std::shared_ptr<Page>> pages;    // new letters are put on the last one
    std::vector<Row> rows;                       // of the last page
    uint32_t generation = 1;
    int64_t lastFrame = -1;
};

}  // namespace

// All typefaces of the run, the files behind them and their pages.
class Font::Library : public Service<Font::Library> {
public:
    Font* Find(const std::string& name) {
        // A name without a file keeps its null entry in the map, so a missing font is looked for
        // once.
        auto [found, fresh] = fonts.try_emplace(name);
        if (!fresh) return found->second.get();
        FontFile* file = File(name);
        if (file) found->second.reset(new Font(*file));
        return found->second.get();
    }

    Font& Standard() {
        if (standard) return *standard;
        for (const char* name : general)
            if ((standard = Find(name))) return *standard;
        nothing.reset(new Font(empty));
        return *(standard = nothing.get());
    }

    FontFile* File(const std::string& name, const Script* script = nullptr) {
        // Only the first call for a name opens the file, so the script given then fixes tag and
        // direction for later calls as well. A failed one stays null and is logged once.
        auto [found, fresh] = files.try_emplace(name);
        if (!fresh) return found->second.get();
        found->second = FontFile::Open(name, script ? script->tag : nullptr, script && script->rightToLeft);
        if (!found->second) Log::Warning("This machine has no font {}", name);
        return found->second.get();
    }

    // The first installed file that has the character; `first` if there is none.
    FontFile& FileFor(char32_t c, FontFile& first) {
        if (first.Has(c)) return first;
        if (const Script* script = ScriptOf(c))
            if (FontFile* file = File(script->file, script); file && file->Has(c)) return *file;
        for (const char* name : general)
            if (FontFile* file = File(name); file && file->Has(c)) return *file;
        return first;
    }

    // The first one that has a letter with all its accents, or at least the letter: a missing accent would be a box behind it.
    FontFile& FileFor(std::string_view accented, FontFile& first) {
        auto hasAll = [accented](const FontFile& file) {
            for (size_t at = 0; at < accented.size();)
                if (!file.Has(NextCharacter(accented, at))) return false;
            return true;
        };
        if (hasAll(first)) return first;
        for (const char* name : general)
            if (FontFile* file = File(name); file && hasAll(*file)) return *file;
        // No file searched has the whole, so the first character alone decides, now with its
        // script's own file in the search too.
        size_t letter = 0;
        return FileFor(NextCharacter(accented, letter), first);
    }

    GlyphPages pages;

private:
    std::unordered_map<std::string, std::unique_ptr<FontFile>> files;
    std::unordered_map<std::string, std::unique_ptr<Font>> fonts;
    FontFile empty;
    std::unique_ptr<Font> nothing;
    Font* standard = nullptr;
};

Font* Font::Find(const std::string& name) { return Library::Instance().Find(name); }
Font& Font::Standard() { return Library::Instance().Standard(); }

static constexpr size_t kerned = 256;   // only a font's first glyphs are kerned; in any language these include the common letters
static constexpr int16_t unknown = INT16_MIN;

// `common` is indexed by the character itself, for those below 0x500. The kerning table takes 256
// * 256 * 2 bytes, which is 128 KB for each font.
Font::Font(FontFile& file)
    : first(file), capHeight(file.CapHeight()), lineHeight(file.LineHeight()), common(0x500), kerning(kerned * kerned, unknown) {}
Font::~Font() = default;

// ---- Letters

uint16_t Font::Add(std::string text, FontFile& file, uint16_t traits) {
    // Glyph numbers end at 65534, so that Single can store number + 1 in 16 bits. A full font
    // gives glyph 0 for further text.
    if (glyphs.size() >= UINT16_MAX) return 0;
    bool unseen = traits & NewLine;
    float advance = unseen ? 0 : file.Width(text);
    glyphs.push_back({std::move(text), &file, advance, traits});
    return static_cast<uint16_t>(glyphs.size() - 1);
}

uint16_t Font::Single(char32_t c) {
    bool direct = c < common.size();
    // The table holds number + 1, since 0 means that the character hasn't been added yet.
    if (direct && common[c]) return static_cast<uint16_t>(common[c] - 1);
    if (!direct)
        if (auto found = others.find(c); found != others.end()) return found->second;
    std::string text;
    // Control characters such as a tab get the text of a blank, but their traits come from `c`
    // itself.
    AppendCharacter(text, c < ' ' ? U' ' : c);
    FontFile& file = Library::Instance().FileFor(c, first);
    uint16_t glyph = Add(std::move(text), file, TraitsOf(c));
    // All digits are as wide as a zero, so that nothing moves while a number counts.
    if (Within(c, '0', '9')) glyphs[glyph].advance = file.Width("0");
    if (direct) common[c] = static_cast<uint16_t>(glyph + 1);
    else others[c] = glyph;
    return glyph;
}

uint16_t Font::Joined(std::string_view text, FontFile& file, uint16_t traits) {
    auto [found, fresh] = joined.try_emplace(std::string(text));
    if (fresh) found->second = Add(found->first, file, traits);
    return found->second;
}

float Font::Kerning(uint16_t left, uint16_t right) {
    if (left >= kerned || right >= kerned) return 0;
    int16_t& pair = kerning[left * kerned + right];
    if (pair == unknown) {
        const Glyph &a = glyphs[left], &b = glyphs[right];
        // Digits are left out because their advance is that of a zero, which would spoil the
        // difference below.
        bool meet = a.file == b.file && !a.file->Colored() && !((a.traits | b.traits) & (Blank | NewLine | Number));
        // Stored in thousandths of the font size: advances of 0.6 and 0.5 and a pair 1.05 wide
        // give -50, so the two move together by 0.05.
        pair = meet ? static_cast<int16_t>(std::lround((a.file->Width(a.text + b.text) - a.advance - b.advance) * 1000)) : int16_t{0};
    }
    return static_cast<float>(pair) / 1000;
}

void Font::Shape(std::string_view text, std::vector<Letter>& letters, uint16_t style) {
    Library& fonts = Library::Instance();
    // Starts as false, so a letter that an earlier call left at the end of `letters` isn't
    // touched.
    bool single = false;   // whether the letter before can be kerned
    for (size_t at = 0; at < text.size();) {
        size_t begin = at;
        char32_t c = NextCharacter(text, at);
        // These make no letter and are missing from `characters`, so the counts can add up to less
        // than the characters in the text.
        if (c == '\r' || c == 0xFEFF) continue;

        uint16_t glyph = 0, characters = 1;
        const Script* script = c < 0x590 || IsDigit(c) ? nullptr : ScriptOf(c);
        bool emoji = false, alone = false;
        if (script) {
            // The rest of the word, or of the cluster.
            char32_t last = c;
            while (at < text.size()) {
                size_t next = at;
                char32_t more = NextCharacter(text, next);
                const Script* other = IsDigit(more) ? nullptr : ScriptOf(more);
                bool same = IsJoiner(more) || IsMark(more) || (other && std::string_view(other->tag) == script->tag);
                // A cluster goes on with a mark, or after a leading vowel: 0x0E40, 0x0E01, 0x0E48
                // become one Letter of 3 characters, and a further 0x0E01 starts the next.
                if (!same || (script->clusters && !IsThaiMark(more) && !IsThaiLead(last))) break;
                last = more;
                at = next;
                ++characters;
            }
            uint16_t traits = script->rightToLeft ? RightToLeft : LeftToRight;
            if (!script->clusters) traits |= Word;
            if (script->clusters && IsThaiLead(c)) traits |= BreakBefore;
            glyph = Joined(text.substr(begin, at - begin), fonts.FileFor(c, first), traits);
        } else if (at < text.size() && static_cast<uint8_t>(text[at]) >= 0xCC && Continue(text, at, c, emoji)) {
            // Continue moves only the byte position, so the characters are counted here: a flag
            // has 2.
            characters = 0;
            for (size_t i = begin; i < at; ++characters) NextCharacter(text, i);
            std::string_view whole = text.substr(begin, at - begin);
            FontFile* colors = emoji ? fonts.File("NotoColorEmoji") : nullptr;
            uint16_t traits = emoji ? BreakBefore | BreakAfter | LeftToRight : TraitsOf(c);
            glyph = Joined(whole, colors ? *colors : emoji ? fonts.FileFor(c, first) : fonts.FileFor(whole, first), traits);
        } else {
            glyph = Single(Printed(c, text.substr(0, begin), text.substr(at)));
            alone = true;
        }
        if (alone && single) letters.back().advance += Kerning(letters.back().glyph, glyph);
        letters.push_back({glyph, glyphs[glyph].traits, characters, style, glyphs[glyph].advance});
        single = alone;
    }
}

uint16_t Font::MirrorOf(uint16_t glyph) {
    static constexpr std::string_view pairs[] = {"()", "[]", "{}", "<>", "«»"};
    const std::string& text = glyphs[glyph].text;
    for (std::string_view pair : pairs) {
        size_t half = pair.size() / 2, at = 0;
        if (text == pair.substr(0, half)) return Single(NextCharacter(pair, at = half));
        if (text == pair.substr(half)) return Single(NextCharacter(pair, at = 0));
    }
    return glyph;
}

// ---- Pictures

Font::Pictures& Font::PicturesFor(float pixelSize) {
    uint32_t generation = Library::Instance().pages.Generation();
    // The pictures point to pages that are gone, so they are forgotten in all sizes. A reference
    // from an earlier call is void then.
    if (std::exchange(pagesSeen, generation) != generation) sizes.clear();
    for (auto& size : sizes)
        if (size->pixelSize == pixelSize) return *size;
    // The software renderer doesn't blend neighbouring pixels, so letters are placed on whole ones.
    int steps = Renderer::Get().software || pixelSize > 80 ? 1 : pixelSize > 40 ? 2 : 4;
    // Without the software renderer, size 24 gets 4 columns to a pixel, 60 gets 2 and 100 gets 1.
    // Each set is allocated by itself, so references to earlier ones stay valid when `sizes`
    // grows.
    sizes.push_back(std::make_unique<Pictures>(Pictures{pixelSize, steps, {}}));
    return *sizes.back();
}

const Font::Picture& Font::Make(Pictures& pictures, uint16_t number) {
    if (number >= pictures.all.size()) pictures.all.resize(glyphs.size());
    Picture& picture = pictures.all[number];
    const Glyph& glyph = glyphs[number];
    // Set before the early returns: blanks and empty drawings are left without a page, but count
    // as made.
    picture.made = true;
    picture.colored = glyph.file->Colored();
    if (glyph.traits & (Blank | NewLine)) return picture;
    int steps = picture.colored ? 1 : pictures.steps;
    FontFile::Drawing drawing = glyph.file->Draw(glyph.text, pictures.pixelSize, steps);
    if (drawing.pixels.Empty()) return picture;
    picture.page = Library::Instance().pages.Put(drawing.pixels, picture.area);
    float column = 1 / static_cast<float>(steps);
    // One column and one row further out, to match the empty border that Put includes in the area.
    picture.box.low = drawing.place - Vec2{column, 1};
    if (IsDigit(static_cast<uint8_t>(glyph.text[0]))) {   // stands in the middle of its room
        float room = glyph.advance - glyph.file->Width(glyph.text);
        // The shift is rounded to whole columns: an advance of 0.6, a width of 0.4 and size 24
        // give 2.4 pixels, which is 9.6 columns of a quarter pixel, so it becomes 10 columns or
        // 2.5 pixels.
        picture.box.low.x += std::round(room / 2 * pictures.pixelSize / column) * column;
    }
    // Columns can be narrower than pixels, rows can't: 40 columns at 4 steps give (40 + 2) / 4 =
    // 10.5 pixels.
    Vec2 size{static_cast<float>(drawing.pixels.width + 2) * column, static_cast<float>(drawing.pixels.height + 2)};
    picture.box.high = picture.box.low + size;
    return picture;
}
