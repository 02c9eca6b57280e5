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
    bool Check(std::string_view text) const;                        // true if the text has no banned word
    std::string Format(std::string_view text, char mask = '*') const;   // replaces each character of a banned word

    static std::u32string Lowered(std::string_view text);           // in lower case, in any script

private:
    // Length of the shortest or longest banned word at the start of `text`, or 0.
    size_t Match(std::u32string_view text, bool longest) const;

    std::unordered_map<std::u32string, bool> wordDict;              // words: true; beginnings of words: false
};
