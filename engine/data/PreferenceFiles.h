// How preferences lie on the disk: an index of all keys, and a file of its own for each long text.
//
// A new text gets a new file, and the index is replaced last, so every moment shows the old state or the new one, and a long
// text is not written again with every other change.
#pragma once

#include <map>
#include <memory>
#include <string>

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

    Values Read() const;
    bool Write(const Values& values) const;   // on one thread at a time

private:
    bool ReadIndex(Values& values) const;   // false when it is not to be trusted
    bool ReadText(const std::string& file, Values& values) const;
    std::string folder;
};
