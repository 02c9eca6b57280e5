// A character, and what it wears. The player's own is in the save (StorageRole); friends, outfits on sale and what is
// only tried on are plain records like this one, so nothing of them reaches the save.
#pragma once

#include "engine/core/Columns.h"

enum class Gender { None = -1, Male = 1, Female };

struct OwnedParts {
    int partType = 0;
    std::vector<int> parts;
    ColumnList Columns() const;
};

struct RoleData {
    std::string playerId;
    int gender = 0;
    std::string skin, defaultSuit;
    OrderedMap<int, int> parts;                      // by part type: the part worn
    OrderedMap<int, int> colors;                     // by type of colour: 1 skin, 2 hair
    OrderedMap<int, OwnedParts> ownedParts;          // by part type
    std::vector<int> ownedSuit;
    int useShopSuit = 0;                             // the suit put on last
    int64_t createdTime = 0;                         // milliseconds
    std::string roleName;
    ColumnList Columns() const;

    static RoleData New(Gender gender);              // in the default clothes
    // The text in which games send their player's character. Returns none if it describes nobody.
    static std::optional<RoleData> Read(std::string_view json);
    std::string Write() const;

    // -- Changing clothes. What is not for this gender is ignored
    void SetPart(int partId);                        // takes off what doesn't go with it, and fills the gap
    void SetSuit(int suitId);                        // replaces all clothes; face and hair stay, unless they belong to the suit

    bool Wears(int partId) const;
    bool WearsSuit(int suitId) const;                // it was put on, and none of it has come off since
    bool LooksLike(const RoleData& other) const;

    // -- What this character has
    bool Owns(int partId) const;                     // everybody owns what costs nothing
    bool OwnsSuit(int suitId) const;                 // the suit, or all of its parts
    void SetOwned(int partId);
};
