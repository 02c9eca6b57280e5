// A file that belongs to an activity or a sale, as the server names it: "ui_battlepass_7_<md5>.ab" is version 7 of ui/battlepass.ab.
// A note beside it, the file "battlepass.ab.<md5>", says which content was downloaded: if the digest differs, it is downloaded again.
#pragma once

#include <string>

struct ActivityFile {
    explicit ActivityFile(std::string_view entry);   // `name` is empty if the entry is invalid or would lead out of the folder

    bool IsDownloaded() const;
    void MarkDownloaded(int64_t until) const;        // notes that this version was downloaded, and until when it is needed
    static void DeleteOld(int64_t now);              // those that are no longer needed

    std::string name, md5;                           // "ui/battlepass.ab"
};
