// How preferences lie on the disk: an index of all keys, and a file of its own for each long text.
//
// A new text gets a new file, and the index is replaced last, so every moment shows the old state or the new one, and a long
// text is not written again with every other change. What cannot be read, perhaps only for a moment, is put aside and never
// deleted.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

struct FileResult;

class PreferenceFiles {
public:
    struct Text {
        std::string content;
        std::string file;             // where it lies, once written; belongs to whoever writes
    };
    struct Value {
        std::shared_ptr<Text> text;   // none: a number
        double number = 0;
    };
    using Values = std::map<std::string, Value>;

    explicit PreferenceFiles(std::string folder) : folder(std::move(folder)) {}

    // On one thread at a time.
    Values Read();
    FileResult Write(const Values& values);

private:
    bool ReadIndex(Values& values);         // false when it is not to be trusted
    bool ReadText(const std::string& file, Values& values) const;
    std::string folder;
    // After damage: what could be read all the same. The first writing puts everything else aside.
    std::optional<std::set<std::string>> rescued;
};
