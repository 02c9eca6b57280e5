// A file that belongs to an activity or a sale, as the server names it: "ui_battlepass_7_<md5>.ab" is ui/battlepass.ab in its
// version 7. That it has come is noted beside it, in a file "battlepass.ab.<md5>": what has another content must come again.
#pragma once

#include <string>

struct ActivityFile {
    explicit ActivityFile(std::string_view entry);   // without a name when it is none, or would lead elsewhere

    bool IsHere() const;
    void Mark(int64_t until) const;                  // it has come, taken the place of other versions, and is needed until then
    static void DeleteOld(int64_t now);              // those that are not needed any more

    std::string name, md5;                           // "ui/battlepass.ab"
};
