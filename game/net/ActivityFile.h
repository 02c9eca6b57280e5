// A file that belongs to an activity or a sale, as the server names it: "ui_battlepass_7_<md5>.ab" is ui/battlepass.ab in its
// version 7. That it has come is noted beside it, in an empty file "battlepass.ab.7".
#pragma once

#include <string>

struct ActivityFile {
    explicit ActivityFile(std::string_view entry);   // without a name when it is none, or would lead elsewhere

    bool IsHere() const;
    void Mark() const;                               // it has come, and taken the place of other versions

    std::string name, version, md5;                  // "ui/battlepass.ab", "7"
};
