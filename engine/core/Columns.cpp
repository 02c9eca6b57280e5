/*
 * Reads records from JSON and writes them back, member by member, as their column lists say.
 * ReadColumns looks up each column's value and calls the read function of its type, which leads to
 * one of the readers here or, for a nested record, to ReadColumns again. A reader that fails
 * returns false through Fail, and the lists, maps and records around it put their names in front,
 * so the context ends up with the whole path. Its `lenient` flag decides which other forms of a
 * value are accepted.
 */
#include "engine/core/Columns.h"

#include "engine/core/Ascii.h"
#include "engine/core/Color.h"
#include "engine/core/Geometry.h"

#include <fmt/ranges.h>

#include <charconv>
#include <cmath>

// The calls named below end in "shop[3] Price is not a number": no blank goes before a "[".
bool ReadContext::Fail(std::string_view what) {
    // Called from the inside out: first with "is not a number", then with "Price", "[3]" and "shop", each put in front.
    problem = problem.empty() ? std::string(what) : std::string(what) + (problem.starts_with("[") ? "" : " ") + problem;
    return false;
}

// Most members are floats. With an infinite one, loops that count up to it or halve it would never end.
static bool FitsFloat(double number) { return std::isfinite(static_cast<float>(number)); }

// from_chars takes neither leading blanks nor a plus sign, so both are removed first. It must use
// up the whole text: "5x" stops at the x and fails. It does read "inf" and "nan", which FitsFloat
// then refuses.
static bool FromText(double& number, std::string_view text) {
    text = Trimmed(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    auto end = text.data() + text.size();
    return !text.empty() && std::from_chars(text.data(), end, number).ptr == end && FitsFloat(number);
}

bool ReadNumber(double& out, Json value, ReadContext& context) {
    if (value.IsNumber()) {
        if (!FitsFloat(value.Number())) return context.Fail("is out of range");
        out = value.Number();
        return true;
    }
    if (context.lenient && value.IsText() && FromText(out, value.Text())) return true;
    if (context.lenient && value.IsBool()) {
        out = value.Bool();
        return true;
    }
    return context.Fail("is not a number");
}

// The limits are those of the member's type, so 300 for a uint8_t fails instead of wrapping round.
// In a lenient context the text "5.7" gives 5 and a note in `unknown`.
bool ReadInteger(int64_t& out, Json value, ReadContext& context, int64_t least, int64_t most) {
    int64_t whole = 0;
    double number = value.Number();
    if (value.IsNumber()) {
        whole = value.Int();
        // Asking with two defaults tells a number that really equals one of them from a number
        // that doesn't fit.
        if (value.Int(1) != whole) return context.Fail("is out of range");   // what doesn't fit gives the default
    } else {
        if (!ReadNumber(number, value, context)) return false;
        // Up to 2^53, about 9.007e15, a double holds each whole number exactly, so the cast loses
        // nothing but a fraction.
        if (std::abs(number) > 9e15) return context.Fail("is out of range");
        whole = static_cast<int64_t>(number);
    }
    if (whole < least || whole > most) return context.Fail("is out of range");
    // A fraction is lost like a member without a column, and reported as one.
    if (context.lenient && context.unknown.empty() && number != static_cast<double>(whole)) context.unknown = "for the fraction of " + value.Write();
    out = whole;
    return true;
}

// The position of the word is the value: with the words "Left" and "Right", "Right" gives 1. Case
// matters here.
bool ReadWord(int64_t& out, Json value, ReadContext& context, std::span<const std::string_view> words) {
    auto found = std::find(words.begin(), words.end(), value.Text());
    if (!value.IsText() || found == words.end()) {
        if (ReadInteger(out, value, context, INT32_MIN, INT32_MAX)) return true;
        // Replaces the message of ReadInteger, as the list of words helps more than "is not a
        // number".
        if (!words.empty()) context.problem = fmt::format("is not one of: {}", fmt::join(words, " "));
        return false;
    }
    out = found - words.begin();
    return true;
}

// Only these two lower-case words are known. Other text must be a number, so in a lenient context
// "0" gives false, "2" gives true and "yes" fails.
bool ReadBool(bool& out, Json value, ReadContext& context) {
    if (value.IsBool()) {
        out = value.Bool();
        return true;
    }
    if (!context.lenient) return context.Fail("is neither true nor false");
    if (value.Text() == "true" || value.Text() == "false") {
        out = value.Text() == "true";
        return true;
    }
    double number = 0;
    if (!ReadNumber(number, value, context)) return false;
    out = number != 0;
    return true;
}

// Writes straight into `out`, so the numbers before a fault stay there even if this returns false.
bool ReadNumbers(std::string_view text, float* out, int count) {
    const char *at = text.data(), *end = at + text.size();
    for (int i = 0; i < count; ++i) {
        while (at < end && *at == ' ') ++at;
        auto [next, error] = std::from_chars(at, end, out[i]);
        if (error != std::errc()) return false;
        at = next;
    }
    while (at < end && *at == ' ') ++at;
    return at == end;
}

// ReadColumns skips null members, so they keep their text. A null entry of a list or map does get
// here, and gives empty text if lenient.
bool ColumnValue<std::string>::Read(std::string& out, Json value, ReadContext& context) {
    if (value.IsText()) out = value.Text();
    else if (context.lenient && (value.IsNumber() || value.IsBool())) out = value.Write();
    else if (context.lenient && value.IsNull()) out.clear();
    else return context.Fail("is not text");
    return true;
}

// Reads into x and y first, so that a fault in the second number leaves `out` whole.
bool ColumnValue<Vec2>::Read(Vec2& out, Json value, ReadContext& context) {
    double x = 0, y = 0;
    if (value.IsList() && value.Size() == 2) {
        if (!ReadNumber(x, value[0], context) || !ReadNumber(y, value[1], context)) return false;
    } else if (size_t blank = value.Text().find(' '); blank != std::string_view::npos) {
        // "12 -5" is split into "12" and " -5"; FromText trims the blank that the second part
        // keeps.
        if (!FromText(x, value.Text().substr(0, blank)) || !FromText(y, value.Text().substr(blank))) return context.Fail("is not a pair of numbers");
    } else {
        if (!ReadNumber(x, value, context)) return false;
        y = x;
    }
    out = {static_cast<float>(x), static_cast<float>(y)};
    return true;
}

void ColumnValue<Vec2>::Write(const Vec2& member, std::string& out) {
    out += '[';
    AppendJson(out, member.x);
    out += ',';
    AppendJson(out, member.y);
    out += ']';
}

bool ColumnValue<Color>::Read(Color& out, Json value, ReadContext& context) {
    // FromHex gives channels from 0 to 1, so a red of -1 can only mean that it failed.
    Color none{-1, 0, 0, 0};
    Color read = Color::FromHex(value.Text(), none);
    if (read == none) return context.Fail("is not a colour like #ff8800");
    out = read;
    return true;
}

void ColumnValue<Color>::Write(const Color& member, std::string& out) {
    // 0.5 gives 127.5, which is rounded to 128, or 80 in hex. Without the clamp, a channel of 2
    // would become 1fe, and FromHex refuses a text of nine digits.
    auto part = [](float value) { return static_cast<int>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); };
    fmt::format_to(std::back_inserter(out), "\"#{:02x}{:02x}{:02x}{:02x}\"", part(member.r), part(member.g), part(member.b), part(member.a));
}

bool ReadKey(std::string& key, std::string_view name) {
    key = name;
    return true;
}

// Ignores case as the lenient lookup does. The result can be empty: with both "id" and "ID" in the
// object, ReadColumns counts one known member of two, yet both names have a column.
static std::string FirstUnknown(ColumnList columns, Json record) {
    for (size_t i = 0; i < record.Size(); ++i) {
        std::string_view name = record.At(i).name;
        auto named = [name](const Column& column) { return EqualIgnoringCase(column.name, name); };
        if (std::ranges::none_of(columns, named)) return std::string(name);
    }
    return "";
}

bool ReadColumns(ColumnList columns, void* record, Json value, ReadContext& context) {
    if (!value.IsObject()) return context.Fail("is not an object");
    size_t known = 0;
    // The columns set the order, not the JSON, and members read before a fault keep their new
    // values.
    for (const Column& column : columns) {
        Json member = context.lenient ? value.FindIgnoringCase(column.name) : value[column.name];
        // Counted before the test for null, or a null member could be taken for one without a
        // column.
        if (member) ++known;
        if (!member || member.IsNull()) continue;
        if (!column.type->read(column.In(record), member, context)) return context.Fail(column.name);
    }
    if (context.lenient && known < value.Size() && context.unknown.empty()) context.unknown = FirstUnknown(columns, value);
    return true;
}

void WriteColumns(ColumnList columns, const void* record, std::string& out) {
    out += '{';
    bool comma = false;
    for (const Column& column : columns) {
        // exchange returns false for the first column only, so commas stand just between members.
        if (std::exchange(comma, true)) out += ',';
        AppendJson(out, column.name);
        out += ':';
        column.type->write(column.In(record), out);
    }
    out += '}';
}

// The results point into `names`, which must outlive them; COLUMNS passes a string literal.
std::vector<std::string_view> ColumnNames(std::string_view names) {
    std::vector<std::string_view> each;
    while (!names.empty()) {
        names.remove_prefix(std::min(names.find_first_not_of(' '), names.size()));
        bool stored = names.starts_with("StoredAs(");
        // StoredAs(LotteryCount, "LottryCount") has a comma of its own, so the search for the one
        // that ends the entry starts at its ")". What is kept is the text between the quotes.
        size_t end = std::min(names.find(',', stored ? names.find(')') : 0), names.size());
        std::string_view name = names.substr(0, end);
        if (stored) {
            name.remove_prefix(name.find('"') + 1);
            each.push_back(name.substr(0, name.find('"')));
        } else {
            each.push_back(name.substr(0, name.find(' ')));
        }
        // The last entry has no comma after it, so end + 1 would lie past the end.
        names.remove_prefix(std::min(end + 1, names.size()));
    }
    return each;
}
