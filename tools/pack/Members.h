// The members of a JSON file, or of all JSON files in a folder as if they were one object. A name used twice is a fault. A member
// {"from":"Export/…/food.json:cheese"} is the same as that member of the other file.
#pragma once

#include "engine/core/Json.h"
#include "tools/pack/Faults.h"

#include <unordered_map>

struct Member {
    std::string name;
    Json value;
    Place place;
};

class Members {
public:
    // `path`, relative to `root`, is a JSON file or a folder of them. A member "about" is a note for readers and is left out.
    static Members Read(const std::string& root, const std::string& path, Faults& faults);

    std::vector<Member>::const_iterator begin() const { return members.begin(); }
    std::vector<Member>::const_iterator end() const { return members.end(); }
    const Member* Find(const std::string& name) const;
    std::string Write() const;   // all as one object

private:
    void Add(const std::string& root, const std::string& file, Faults& faults);
    Json Follow(const std::string& root, const Place& place, Json value, Faults& faults);

    std::vector<JsonDocument> documents;   // own the members' values
    std::vector<Member> members;
    std::unordered_map<std::string, size_t> byName;
};
