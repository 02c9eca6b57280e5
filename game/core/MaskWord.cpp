#include "game/core/MaskWord.h"

#include "engine/data/Utf8.h"
#include "game/core/TextUtils.h"

#include <clocale>
#include <cwctype>

// By fixed rules: in some languages "I" would not match "i".
std::u32string MaskWord::Lowered(std::string_view text) {
    static const locale_t rules = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::u32string lower;
    for (size_t at = 0; at < text.size();) {
        char32_t character = NextCharacter(text, at);
        lower += rules ? static_cast<char32_t>(towlower_l(static_cast<wint_t>(character), rules)) : character;
    }
    return lower;
}

void MaskWord::SetWords(std::string_view lines) {
    for (std::string_view line : Split(lines, '\n')) SetWord(Trimmed(line));
}

void MaskWord::SetWord(std::string_view word) {
    std::u32string lower = Lowered(word);
    if (lower.empty()) return;
    for (size_t length = 1; length < lower.size(); ++length) wordDict.emplace(lower.substr(0, length), false);
    wordDict[lower] = true;
}

size_t MaskWord::Match(std::u32string_view text, bool longest) const {
    size_t found = 0;
    std::u32string piece;
    for (char32_t character : text) {
        piece += character;
        auto known = wordDict.find(piece);
        if (known == wordDict.end()) break;
        if (!known->second) continue;
        found = piece.size();
        if (!longest) break;
    }
    return found;
}

bool MaskWord::Check(std::string_view text) const {
    std::u32string lower = Lowered(text);
    for (size_t start = 0; start < lower.size(); ++start)
        if (Match(std::u32string_view(lower).substr(start), false)) return false;
    return true;
}

std::string MaskWord::Format(std::string_view text, char mask) const {
    std::u32string lower = Lowered(text);
    std::string out;
    size_t masked = 0;   // characters still to be hidden
    for (size_t start = 0, at = 0; at < text.size(); ++start) {
        if (!masked) masked = Match(std::u32string_view(lower).substr(start), true);
        size_t begin = at;
        NextCharacter(text, at);
        if (masked) {
            out += mask;
            --masked;
        } else {
            out += text.substr(begin, at - begin);
        }
    }
    return out;
}
