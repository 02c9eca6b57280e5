// How preferences are stored: an index with all keys and short values, and a separate file for each long text.
//
// A changed long text gets a new file, and the index is replaced last. So the disk always holds the old state or the new one, and
// other changes don't write long texts again. Files that can't be read, perhaps only for a moment, are renamed and never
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
        std::string file;             // name of its file, once written; only the thread that writes uses it
    };
    struct Value {
        std::shared_ptr<Text> text;   // null if the value is a number
        double number = 0;
    };
    using Values = std::map<std::string, Value>;

    explicit PreferenceFiles(std::string folder) : folder(std::move(folder)) {}

    // Only one thread at a time may call these.
    Values Read();
    FileResult Write(const Values& values);

private:
    bool ReadIndex(Values& values);         // false if the index is damaged
    bool ReadText(const std::string& file, Values& values) const;
    std::string folder;
    // After damage: the files that could still be read. The next Write puts all others aside.
    std::optional<std::set<std::string>> rescued;
};
