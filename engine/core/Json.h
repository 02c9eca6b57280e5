// JSON texts: read through a light view, written by appending.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// One value of a document, which must outlive it. Looking up what is missing gives an absent value, and absent values, or those of
// another type, return the given default. So paths need no checks: json["a"]["b"].Int(5).
class Json {
public:
    struct Member;

    Json() = default;

    explicit operator bool() const { return value != nullptr; }
    bool IsNull() const;
    bool IsBool() const;
    bool IsNumber() const;
    bool IsText() const;
    bool IsList() const;
    bool IsObject() const;

    Json operator[](std::string_view name) const;     // member of an object
    Json FindIgnoringCase(std::string_view name) const;   // of ASCII letters
    Json operator[](size_t index) const;              // element of a list, or value of the object's n-th member
    Json operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }
    Json operator[](const char* name) const { return (*this)[std::string_view(name)]; }
    size_t Size() const;                              // of a list or an object
    Member At(size_t index) const;                    // the object's n-th member, in the order of the text

    bool Bool(bool otherwise = false) const;
    // Also of a number with a fraction, which is cut off. One that doesn't fit gives the default.
    int64_t Int(int64_t otherwise = 0) const;
    uint64_t Unsigned(uint64_t otherwise = 0) const;
    double Number(double otherwise = 0) const;
    std::string_view Text(std::string_view otherwise = {}) const;
    std::string AsPlainText() const;                  // a text without quotes, anything else as JSON; empty if absent

    std::string Write() const;                        // compact, members in order

    // for (Json each : list)
    class Iterator;
    Iterator begin() const;
    Iterator end() const;

private:
    friend class JsonDocument;
    explicit Json(const void* value) : value(value) {}
    const void* value = nullptr;
};

struct Json::Member {
    std::string_view name;
    Json value;
};

class Json::Iterator {
public:
    Iterator(Json list, size_t index) : list(list), index(index) {}
    Json operator*() const { return list[index]; }
    Iterator& operator++() { ++index; return *this; }
    bool operator!=(const Iterator& other) const { return index != other.index; }

private:
    Json list;
    size_t index;
};

inline Json::Iterator Json::begin() const { return {*this, 0}; }
inline Json::Iterator Json::end() const { return {*this, Size()}; }

// A parsed text. Copies share it; it may be made and read on any thread.
class JsonDocument {
public:
    // Nullopt if the text isn't valid JSON; `problem` then says what is wrong, and in which line and column.
    static std::optional<JsonDocument> Parse(std::string_view text, std::string* problem = nullptr);

    Json Root() const;
    Json operator[](std::string_view name) const { return Root()[name]; }

private:
    std::shared_ptr<const void> tree;
};

// Numbers are written so that they read back equal, whatever the locale; NaN and infinity become 0.
void AppendJson(std::string& out, bool value);
void AppendJson(std::string& out, int value);
void AppendJson(std::string& out, int64_t value);
void AppendJson(std::string& out, uint64_t value);
void AppendJson(std::string& out, uint32_t value);
void AppendJson(std::string& out, float value);
void AppendJson(std::string& out, double value);
void AppendJson(std::string& out, std::string_view text);
inline void AppendJson(std::string& out, const char* text) { AppendJson(out, std::string_view(text)); }
inline void AppendJson(std::string& out, const std::string& text) { AppendJson(out, std::string_view(text)); }

// Appends compact JSON: writer.Object().Key("a").Value(1).Key("b").List().Value("x").End().End()
class JsonWriter {
public:
    JsonWriter& Object() { return Open('{', '}'); }
    JsonWriter& List() { return Open('[', ']'); }
    JsonWriter& End();
    JsonWriter& Key(std::string_view name);
    template <class T>
    JsonWriter& Value(const T& value) {
        Comma();
        AppendJson(text, value);
        return *this;
    }
    JsonWriter& Raw(std::string_view json) { Comma(); text += json; return *this; }

    const std::string& Text() const { return text; }
    std::string Take() { return std::move(text); }

private:
    JsonWriter& Open(char open, char close);
    void Comma();
    std::string text, closing;
    bool comma = false;
};
