// Finds banned words in what players write, in any case and inside other words.
#pragma once

#include "engine/core/Manager.h"

#include <string>
#include <string_view>
#include <unordered_map>

class MaskWord : public Manager<MaskWord> {
public:
    void SetWords(std::string_view lines);                          // one word a line
    void SetWord(std::string_view word);
    bool Check(std::string_view text) const;                        // true when the text may be used
    std::string Format(std::string_view text, char mask = '*') const;   // one mask for each character of a word

    static std::u32string Lowered(std::string_view text);           // in small letters, of any script

private:
    // Length of the shortest or the longest word that begins there; 0 for none.
    size_t Match(std::u32string_view text, bool longest) const;

    std::unordered_map<std::u32string, bool> wordDict;              // words: true; beginnings of words: false
};
