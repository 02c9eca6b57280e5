// What many hands add to is a folder: its JSON files are read as one object, and a name that two of them use is a fault.
#pragma once

#include "engine/data/Json.h"
#include "tools/pack/Faults.h"

#include <unordered_map>

struct Member {
    std::string name;
    Json value;
    Place place;
};

class Members {
public:
    // `path`, below `root`, is a JSON file or a folder of them; a member "about" is a note to the reader and left out.
    static Members Read(const std::string& root, const std::string& path, Faults& faults);

    std::vector<Member>::const_iterator begin() const { return members.begin(); }
    std::vector<Member>::const_iterator end() const { return members.end(); }
    const Member* Find(const std::string& name) const;
    std::string Write() const;   // all as one object

private:
    void Add(const std::string& root, const std::string& file, Faults& faults);

    std::vector<JsonDocument> documents;   // the members' values lie in them
    std::vector<Member> members;
    std::unordered_map<std::string, size_t> byName;
};
