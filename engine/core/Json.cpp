/*
 * Parses JSON text into a tree, gives out light views of its values and writes JSON text again.
 * The values of a document live in one arena, and a Json is a pointer into it, null for a missing
 * value. Getters answer a missing value or one of another type with the caller's fallback, so
 * look-ups can be chained without checks. Views, and the texts they return, are valid only while a
 * document keeps the tree alive. Json::Write and JsonWriter share the AppendJson functions at the
 * end.
 */
#include "engine/core/Json.h"

#include "engine/core/Ascii.h"

#include <boost/json.hpp>
#include <fmt/format.h>

#include <charconv>
#include <cmath>

namespace json = boost::json;

namespace {

const json::value* In(const void* value) { return static_cast<const json::value*>(value); }

int HexEscape(std::string_view text, size_t at) {   // the value of \uXXXX at this place, or -1
    unsigned value = 0;
    if (at + 6 > text.size() || text[at] != '\\' || text[at + 1] != 'u') return -1;
    auto end = text.data() + at + 6;
    return std::from_chars(text.data() + at + 2, end, value, 16).ptr == end ? static_cast<int>(value) : -1;
}

// Half of a surrogate pair isn't a valid character, but other programs write such texts.
std::string WithoutLoneSurrogates(std::string_view text) {
    std::string out(text);
    for (size_t i = 0; i + 1 < out.size(); ++i) {
        if (out[i] != '\\') continue;
        int code = HexEscape(out, i);
        if (code >= 0xD800 && code < 0xDC00) {
            int low = HexEscape(out, i + 6);
            if (low >= 0xDC00 && low < 0xE000) {
                i += 11;
                continue;
            }
        }
        // A half without its partner becomes U+FFFD, the replacement character. The length stays
        // the same, so error positions still fit the original text.
        if (code >= 0xD800 && code < 0xE000) out.replace(i + 2, 4, "FFFD");
        i += code < 0 ? 1 : 5;
    }
    return out;
}

std::string Place(std::string_view text, size_t offset) {
    std::string_view before = text.substr(0, offset);
    auto lines = std::count(before.begin(), before.end(), '\n');
    size_t lineStart = before.rfind('\n') + 1;   // 0 when there is none
    return fmt::format("line {}, column {}", lines + 1, offset - lineStart + 1);
}

// The order matters: members are destroyed from last to first, so the value goes before the memory
// that it lies in.
struct Tree {
    json::monotonic_resource memory;
    json::value value;
};

}  // namespace

// Tries the text as it stands, and only after a failure once more with lone surrogates replaced,
// so that valid texts aren't copied. If there is nothing to replace, or the second try fails too,
// the result is empty and `problem`, unless null, says where and why. The tree has its own copies
// of all texts, so `text` needn't outlive the call.
std::optional<JsonDocument> JsonDocument::Parse(std::string_view text, std::string* problem) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    json::parse_options options;
    // Deeper nesting is a parse error, which also bounds the recursion in Write.
    options.max_depth = 64;
    options.allow_invalid_utf8 = true;
    std::string mended;
    for (int attempt = 0;; ++attempt) {
        auto tree = std::make_shared<Tree>();
        json::parser parser(json::storage_ptr(), options);
        parser.reset(&tree->memory);
        boost::system::error_code error;
        // This stops after the first complete value, so what follows is checked here: white space
        // may, anything else is an error. For "{} x", `read` ends at 3, the place of the x.
        size_t read = parser.write_some(text.data(), text.size(), error);
        while (!error && read < text.size() && std::isspace(static_cast<unsigned char>(text[read]))) ++read;
        if (!error && read < text.size()) error = json::error::extra_data;
        if (!error) {
            new (&tree->value) json::value(parser.release());   // in place: an assignment would copy it out of `memory`
            JsonDocument document;
            document.tree = tree;
            return document;
        }
        if (attempt == 0 && (mended = WithoutLoneSurrogates(text)) != text) {
            text = mended;
            continue;
        }
        if (problem) *problem = Place(text, read) + ": " + error.message();
        return {};
    }
}

Json JsonDocument::Root() const { return Json(&static_cast<const Tree*>(tree.get())->value); }

// A missing value has no type at all, not even null, so these tell an absent member from one that
// is null.
bool Json::IsNull() const { return value && In(value)->is_null(); }
bool Json::IsBool() const { return value && In(value)->is_bool(); }
bool Json::IsNumber() const { return value && In(value)->is_number(); }
bool Json::IsText() const { return value && In(value)->is_string(); }
bool Json::IsList() const { return value && In(value)->is_array(); }
bool Json::IsObject() const { return value && In(value)->is_object(); }

Json Json::operator[](std::string_view name) const {
    if (!IsObject()) return {};
    return Json(In(value)->get_object().if_contains({name.data(), name.size()}));
}

Json Json::FindIgnoringCase(std::string_view name) const {
    // The exact name wins; only without one does the first member that differs just in case count.
    if (Json exact = (*this)[name]) return exact;
    if (IsObject())
        for (auto& member : In(value)->get_object())
            if (EqualIgnoringCase({member.key().data(), member.key().size()}, name)) return Json(&member.value());
    return {};
}

Json Json::operator[](size_t index) const {
    if (index >= Size()) return {};
    // On an object, the index picks the value of the member at that position.
    return IsList() ? Json(&In(value)->get_array()[index]) : At(index).value;
}

size_t Json::Size() const {
    return IsList() ? In(value)->get_array().size() : IsObject() ? In(value)->get_object().size() : 0;
}

Json::Member Json::At(size_t index) const {
    if (!IsObject() || index >= Size()) return {};
    auto& member = In(value)->get_object().begin()[static_cast<std::ptrdiff_t>(index)];
    return {{member.key().data(), member.key().size()}, Json(&member.value())};
}

bool Json::Bool(bool otherwise) const { return IsBool() ? In(value)->get_bool() : otherwise; }

int64_t Json::Int(int64_t otherwise) const {
    if (!IsNumber()) return otherwise;
    const json::value& number = *In(value);
    if (number.is_int64()) return number.get_int64();
    if (number.is_uint64()) return otherwise;   // too large for int64_t
    double whole = number.get_double();
    // Fractions are cut off towards 0: 2.9 gives 2 and -2.9 gives -2. The limit lies just below
    // 2^63, about 9.22e18, since converting a larger double would be undefined.
    return std::abs(whole) < 9.2e18 ? static_cast<int64_t>(whole) : otherwise;
}

uint64_t Json::Unsigned(uint64_t otherwise) const {
    if (IsNumber() && In(value)->is_uint64()) return In(value)->get_uint64();
    // Here -1 stands for "no usable number", so negative numbers get the fallback. -0.5 is cut to
    // 0 first and gives 0.
    int64_t whole = Int(-1);
    return whole < 0 ? otherwise : static_cast<uint64_t>(whole);
}

double Json::Number(double otherwise) const { return IsNumber() ? In(value)->to_number<double>() : otherwise; }

std::string_view Json::Text(std::string_view otherwise) const {
    if (!IsText()) return otherwise;
    const json::string& text = In(value)->get_string();
    return {text.data(), text.size()};
}

// Text comes without quotes or escapes, a missing value as an empty string and null as "null".
std::string Json::AsPlainText() const { return IsText() ? std::string(Text()) : value ? Write() : ""; }

std::string Json::Write() const {
    if (!value) return "null";
    std::string out;
    // Numbers keep the kind they were parsed as. Those above the range of int64_t need their own
    // branch, as Int would give its fallback for them.
    if (IsBool()) AppendJson(out, Bool());
    else if (IsText()) AppendJson(out, Text());
    else if (IsNumber() && In(value)->is_double()) AppendJson(out, Number());
    else if (IsNumber() && In(value)->is_uint64()) AppendJson(out, Unsigned());
    else if (IsNumber()) AppendJson(out, Int());
    else if (IsNull()) out = "null";
    else {
        bool object = IsObject();
        out += object ? '{' : '[';
        for (size_t i = 0; i < Size(); ++i) {
            if (i) out += ',';
            if (object) {
                AppendJson(out, At(i).name);
                out += ':';
            }
            out += (*this)[i].Write();
        }
        out += object ? '}' : ']';
    }
    return out;
}

// ---- Writing

JsonWriter& JsonWriter::Open(char open, char close) {
    Comma();
    text += open;
    // A stack of the brackets still to be closed, innermost last, from which End takes the right
    // one.
    closing += close;
    comma = false;
    return *this;
}

JsonWriter& JsonWriter::End() {
    // Needs a list or object that is still open.
    text += closing.back();
    closing.pop_back();
    comma = true;
    return *this;
}

JsonWriter& JsonWriter::Key(std::string_view name) {
    Comma();
    AppendJson(text, name);
    text += ':';
    // The value after a key takes no comma; the next key does, as in {"a":1,"b":2}.
    comma = false;
    return *this;
}

void JsonWriter::Comma() {
    // `comma` tells whether something already stands before the next item at this level. Open
    // clears it for the first item, and End sets it for whatever follows the closed bracket.
    if (comma) text += ',';
    comma = true;
}

void AppendJson(std::string& out, bool value) { out += value ? "true" : "false"; }

template <class T>
static void AppendNumber(std::string& out, T value) {
    char digits[40];
    // to_chars ignores the locale and writes the shortest digits that read back as the same value,
    // so 40 places are enough. A whole double such as 3.0 becomes "3".
    out.append(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
}
void AppendJson(std::string& out, int value) { AppendNumber(out, value); }
void AppendJson(std::string& out, int64_t value) { AppendNumber(out, value); }
void AppendJson(std::string& out, uint64_t value) { AppendNumber(out, value); }
void AppendJson(std::string& out, uint32_t value) { AppendNumber(out, value); }
// Kept apart from double, since 0.1f would otherwise be written as 0.10000000149011612. JSON has
// no infinity or NaN, so these become 0.
void AppendJson(std::string& out, float value) { AppendNumber(out, std::isfinite(value) ? value : 0); }
void AppendJson(std::string& out, double value) { AppendNumber(out, std::isfinite(value) ? value : 0); }

void AppendJson(std::string& out, std::string_view text) {
    out += '"';
    size_t from = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        auto c = static_cast<unsigned char>(text[i]);
        // Letters that need no escape, including all bytes of UTF-8 beyond ASCII, are left for the
        // next append, which copies the whole stretch since `from` at once. For a"b that is a,
        // then the escaped quote, then b after the loop.
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        out.append(text, from, i - from);
        from = i + 1;
        switch (c) {
        case '"': out += "\\\""; break;
        case '\\': out += "\\\\"; break;
        case '\n': out += "\\n"; break;
        case '\r': out += "\\r"; break;
        case '\t': out += "\\t"; break;
        default: fmt::format_to(std::back_inserter(out), "\\u{:04x}", c);
        }
    }
    // If the last letter was escaped, `from` equals the size, and this adds nothing.
    out.append(text, from);
    out += '"';
}
